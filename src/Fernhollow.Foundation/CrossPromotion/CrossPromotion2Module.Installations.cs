/*
 * Follows an installation from the tap on the page to its registration with the server, and counts
 * how often games were shown. InstallApp notes the start; CheckForNewInstallations, run by timer,
 * on resume and by the other half of the class, looks for noted games now on the device and sends
 * them as a batch; Settle then drops or keeps each one. Both lists are saved after changes and
 * reloaded before each request for the app list.
 */
using Newtonsoft.Json;

namespace Fernhollow.Foundation.CrossPromotion;

// What the device remembers: how often each game was shown, and the installations that are still to be registered.
public sealed partial class CrossPromotion2Module
{
    private const string InstallsKey = "CrosspromoInstalls", NewAppsKey = "CrosspromoNewApps";
    private const int MaxAppSeenCount = 5, MostTries = 3, CheckSeconds = 10;

    private List<CrossPromotionInstallation> _installations = [];
    private List<App> _seenApps = [];
    /// <summary>
    /// True while a batch is under way, so that the timer cannot send the same installations twice.
    /// </summary>
    private bool _tryToRegister;

    protected override void OnStart() => StartRoutine(KeepChecking());

    protected override void OnApplicationPause(bool paused)
    {
        if (!paused)
        {
            CheckForNewInstallations();
        }
    }

    private IEnumerator<Wait> KeepChecking()
    {
        while (true)
        {
            yield return Wait.Seconds(CheckSeconds);
            CheckForNewInstallations();
        }
    }

    private App? Seen(App app) => _seenApps.Find(seen => seen.Identifier == app.Identifier);

    /// <summary>
    /// An unknown app is new, and so is one with a count of 4; at 5 it no longer is.
    /// </summary>
    private bool IsNewApp(App app) => Seen(app) is not { SeenCount: >= MaxAppSeenCount };

    private void SetSeenApps(List<App> apps)
    {
        // Judged before the merge, while unknown apps are still missing from the list.
        var anyNew = apps.Exists(IsNewApp);
        _seenApps.AddRange(apps.DistinctBy(app => app.Identifier).Where(app => Seen(app) is null).ToList());
        SavePlayerPrefsData();
        if (anyNew)
        {
            EventNewAppAvailable?.Invoke();
        }
    }

    private void GetApps(string promotedPackages)
    {
        var apps = Read<List<App>>(PageText.Unpack(promotedPackages)) ?? [];
        foreach (var app in apps)
        {
            // A 1 that came with the list stands even if the device does not find the app.
            app.IsInstalled = app.IsInstalled == 1 || device.IsAppInstalled(app.Identifier) ? 1 : 0;
            // Read before the count rises: at 4 the page is still told "new", then the count
            // becomes 5 and the next request gets false.
            app.IsNew = IsNewApp(app);
            if (Seen(app) is { } seen)
            {
                seen.SeenCount = Math.Min(seen.SeenCount + 1, MaxAppSeenCount);
            }
        }

        SavePlayerPrefsData();
        view.SetInstalledAppsBase64(PageText.Pack(JsonConvert.SerializeObject(new Apps(apps))));
    }

    private void InstallApp(int targetGameId, string packageName, string url)
    {
        if (GameData is { } game)
        {
            var hash = game.HashOf(targetGameId, secret);
            // The hash covers player, game and target, so a second tap on the same game adds no
            // second entry.
            if (!_installations.Exists(known => known.Hash == hash))
            {
                _installations.Add(new(game.GameId, game.Lang, packageName, targetGameId, game.UserId, hash));
                SavePlayerPrefsData();
            }
        }

        // Opened even without game data, in which case the installation is not tracked.
        Application.OpenUrl(url);
    }

    private void CheckForNewInstallations()
    {
        if (!_wasEverOpened || _tryToRegister || GameData is not { } game || Api is not { } api)
        {
            return;
        }

        // The hash is computed again for the present player, so an installation begun under
        // another user id is passed over and stays in the list.
        var found = _installations.FindAll(
            begun => device.IsAppInstalled(begun.PackageName) && begun.Hash == game.HashOf(begun.TargetGameId, secret));
        if (found.Count > 0)
        {
            _tryToRegister = true;
            StartRoutine(RegisterInstallations(api, found));
        }
    }

    private IEnumerator<Wait> RegisterInstallations(APIEndpoint api, List<CrossPromotionInstallation> found)
    {
        var batch = Uri.EscapeDataString(JsonConvert.SerializeObject(new CrossPromotionInstallations(found)));
        using var request = Get($"{api.Endpoint}?mode=registerinstallbatch&batch={batch}&{Version}");
        yield return request.Send();
        // Released whatever the outcome. After a failed request nothing is settled, so the next
        // check finds the same installations and sends them again.
        _tryToRegister = false;
        // The answer may be a bare array or an object that wraps the list; the first character
        // decides.
        var answered = request.Text.StartsWith('[')
            ? Read<List<CrossPromotionInstallation>>(request)
            : Read<CrossPromotionInstallations>(request)?.Data;
        answered?.ForEach(Settle);
        SavePlayerPrefsData();
    }

    private void Settle(CrossPromotionInstallation answer)
    {
        bool IsOfTarget(CrossPromotionInstallation begun) => begun.TargetGameId == answer.TargetGameId;
        // The count in the server's answer decides: a refusal with 3 keeps the entry for another
        // try, one with 4 drops it.
        if (!answer.Status && answer.TriesToRegister <= MostTries)
        {
            _installations.Find(IsOfTarget)?.TriesToRegister += 1;
            return;
        }

        _installations.RemoveAll(IsOfTarget);
        if (answer.Status)
        {
            // The page hears of it only while open, the event's listeners in either case.
            if (_isOpened)
            {
                view.OnInstallRegistered(answer.TargetGameId);
            }

            EventInstallationRegistered?.Invoke(answer.TargetGameId);
        }
    }

    private void LoadPlayerPrefsData()
    {
        // If nothing readable is stored, the list in memory stays.
        _installations = Read<CrossPromotionInstallations>(Application.Settings.GetString(InstallsKey))?.Data ?? _installations;
        _seenApps = Read<Apps>(Application.Settings.GetString(NewAppsKey))?.Data ?? _seenApps;
    }

    private void SavePlayerPrefsData()
    {
        Application.Settings.Set(InstallsKey, JsonConvert.SerializeObject(new CrossPromotionInstallations(_installations)));
        Application.Settings.Set(NewAppsKey, JsonConvert.SerializeObject(new Apps(_seenApps)));
    }
}
