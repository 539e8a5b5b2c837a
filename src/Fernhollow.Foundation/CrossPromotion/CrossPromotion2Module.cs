/*
 * Fetches the list of promoted games, shows it on a page and carries out what the page asks for.
 * SetGameData, Open and Close start CheckAvailability, which finds the API endpoint if none is
 * known, requests the list and hands it to TakeApps; Open adds OpenWebView as the last step.
 * Messages from the page arrive in OnWebViewMessage, which calls the matching method. Game data
 * must be set first, or there is no request for the list and no page.
 */
using System.Globalization;
using Fernhollow.Foundation.Helpers;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.Modules;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.CrossPromotion;

/// <inheritdoc cref="ICrossPromotion2Module"/>
/// <param name="host">The base address of the cross-promotion server, ending in a slash.</param>
/// <param name="secret">Keys the hash of an installation.</param>
public sealed partial class CrossPromotion2Module(string host, string secret, IPromotionView view, IInstalledApps device)
    : Component, ICrossPromotion2Module
{
    private const string Version = "moduleVersion=1.0.4", UserAgent = "Fernhollow";

    private static readonly PerHost<Dictionary<string, APIEndpoint>> s_endpoints = new();

    /// <summary>
    /// The last list received, without this game itself; a failed request leaves it as it was.
    /// </summary>
    private List<App> _apps = [];
    /// <summary>
    /// _isError makes the next Close skip its refresh. _wasEverOpened is never reset, and no
    /// installation is looked for before it is set.
    /// </summary>
    private bool _isOpened, _isError, _wasEverOpened;

    public event Action<bool>? EventIsCrosspromotionActive;
    public event Action? EventClose;
    public event Action<string>? EventError;
    public event Action? EventOpen;
    public event Action? EventInstallationAvailable;
    public event Action<int>? EventInstallationRegistered;
    public event Action? EventNewAppAvailable;
    public event Action<CrossPromotionPage>? EventPageChanged;

    public CrosspromotionGameData? GameData { get; set; }

    /// <summary>Whether cross-promotion runs for this game.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Asked for once in a run of the program, and outlives a reload.</summary>
    private APIEndpoint? Api => s_endpoints.Value.GetValueOrDefault(host);

    /// <summary>
    /// The invariant culture keeps the text the same on every device, which matters because the id
    /// goes into the installation hash.
    /// </summary>
    public void SetGameData(long userId, int gameId, int currencySystem) =>
        SetGameData(userId.ToString(CultureInfo.InvariantCulture), gameId, currencySystem);

    public void SetGameData(string userId, int gameId, int currencySystem)
    {
        var language = TolvanLanguageHelper.GetSystemLanguageCode().ToLowerInvariant();
        GameData = new(gameId, userId, currencySystem, language, OsAndStoreHelper.OS, OsAndStoreHelper.AppStore.Name);
        StartRoutine(CheckAvailability());
    }

    /// <summary>
    /// The page opens after the check has ended, even if it failed; it then shows the last list
    /// received.
    /// </summary>
    public void Open() => StartRoutine(CheckAvailability(then: OpenWebView));

    public void Close()
    {
        view.Hide();
        // After an error the refresh is left out.
        if (!_isError)
        {
            CheckForNewInstallations();
            StartRoutine(CheckAvailability());
        }

        // The error counts for one Close only.
        _isError = _isOpened = false;
        EventClose?.Invoke();
    }

    void IModule.OnRegister() { }

    void IModule.OnGameInitialized() { }

    void IDisposable.Dispose() { }

    protected override void OnCreate() => view.MessageReceived += OnWebViewMessage;

    private static WebRequest Get(string address)
    {
        var request = WebRequest.Get(address);
        request.Headers["User-Agent"] = UserAgent;
        return request;
    }

    private IEnumerator<Wait> CheckAvailability(Action? then = null)
    {
        // A known endpoint is reused, except in developer mode, which asks again each time. If
        // that request fails, the earlier endpoint remains in use.
        if (Api is null || ModuleManager.IsDevMode)
        {
            using var request = Get($"{host}api/crosspromo/endpoint?{Version}");
            yield return request.Send();
            if (Read<APIEndpoint>(request, "API Endpoint is empty!") is { Endpoint.Length: > 0 } api)
            {
                s_endpoints.Value[host] = api;
            }
        }

        if (Api is null || GameData is not { } game)
        {
            OnError(Api is null ? "No API Endpoint available!" : "No game data defined!");
        }
        else
        {
            // Must come before TakeApps, which merges into the seen list and saves it; otherwise
            // the lists in memory would overwrite the stored ones.
            LoadPlayerPrefsData();
            // The user id is sent in quotes and then escaped, so 42 becomes %2242%22. The clock
            // ticks make each address differ, which keeps caches from answering.
            using var request = Get(
                $"{Api.Endpoint}?ziro_zivo={game.GameId}&lang={game.Lang}&os={game.OS}&store={game.Store}"
                + $"&userId={Uri.EscapeDataString($"\"{game.UserId}\"")}&show_all=1&no-cache={Time.Clock.GetLocalNow().Ticks}&{Version}");
            yield return request.Send();
            TakeApps(Read<List<App>>(request), game);
        }

        // Runs after errors as well.
        then?.Invoke();
    }

    private void TakeApps(List<App>? apps, CrosspromotionGameData game)
    {
        // The game's own entry tells whether promotion runs. Without a list, or without that
        // entry, this becomes false, and without a list no event follows.
        IsActive = apps?.Find(app => app.Id == game.GameId) is { IsActive: true };
        if (apps is null)
        {
            return;
        }

        _apps = apps.FindAll(app => app.Id != game.GameId);
        // One active game that is not yet installed is enough.
        if (_apps.Exists(app => app is { IsActive: true, IsInstalled: 0 }))
        {
            EventInstallationAvailable?.Invoke();
        }

        SetSeenApps(apps);
        CheckForNewInstallations();
        EventIsCrosspromotionActive?.Invoke(IsActive);
    }

    /// <summary>
    /// Reports a failed or empty answer through OnError, which also sets the error flag. Text that
    /// is not valid JSON is only logged by the overload below. Callers get null either way.
    /// </summary>
    private T? Read<T>(WebRequest request, string whenEmpty = "") where T : class
    {
        if (!request.Succeeded || request.Text.Length == 0)
        {
            OnError(request.Error ?? whenEmpty);
            return null;
        }

        return Read<T>(request.Text);
    }

    private static T? Read<T>(string json) where T : class
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(json);
        }
        catch (JsonException fault)
        {
            Log.Error($"Unable to read json string '{json}' with exception '{fault.Message}'.");
            return null;
        }
    }

    private void OpenWebView()
    {
        // Opening twice has no effect on a page that is already showing.
        if (GameData is not null && !_isOpened)
        {
            // Set before the check below, which returns at once while _wasEverOpened is false.
            _isOpened = _wasEverOpened = true;
            view.Show(_apps);
            EventOpen?.Invoke();
            CheckForNewInstallations();
        }
    }

    private void OnWebViewMessage(string raw)
    {
        // Sorted out before parsing, so that these two texts do not fill the log with JSON errors.
        if (raw is "" or "undefined" || Read<WebViewMessage>(raw) is not { } message)
        {
            return;
        }

        var url = Uri.UnescapeDataString(message.Url ?? "");
        // Names must match exactly, including case; an action without a branch is ignored.
        switch (message.Action)
        {
            case nameof(CrossPromotionAction.Close):
                Close();
                break;
            case nameof(CrossPromotionAction.GetInstalledApps):
                GetApps(message.PromotedPackages);
                break;
            case nameof(CrossPromotionAction.InstallApp):
                InstallApp(message.TargetGameId, message.PackageName, url);
                break;
            // The guard fails if the game is not installed, and the next branch then opens the
            // address instead.
            case nameof(CrossPromotionAction.LaunchApp) when device.IsAppInstalled(message.PackageName):
                device.LaunchApp(message.PackageName);
                break;
            case nameof(CrossPromotionAction.LaunchApp) or nameof(CrossPromotionAction.NavigateToURL):
                Application.OpenUrl(url);
                break;
            case nameof(CrossPromotionAction.Log):
                Log.Info($"CrossPromotionAction.Log : {message.Log}");
                break;
            // An unknown page name raises no event.
            case nameof(CrossPromotionAction.PageChanged) when Enum.TryParse<CrossPromotionPage>(message.Page, out var page):
                EventPageChanged?.Invoke(page);
                break;
        }
    }

    private void OnError(string message)
    {
        Log.Info($"OnError {message}");
        // Set before the event, so that a listener that calls Close already skips the refresh.
        _isError = true;
        EventError?.Invoke(message);
    }
}
