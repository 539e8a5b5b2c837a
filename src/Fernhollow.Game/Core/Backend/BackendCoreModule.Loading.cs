using Fernhollow.Foundation.Portal;
using Fernhollow.Foundation.Services;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend;

// Creating or loading the player.
public sealed partial class BackendCoreModule
{
    private static readonly TimeSpan MostClockError = TimeSpan.FromSeconds(180);

    private JsonGenerator? _generator;
    private bool _hasAskedTwice;

    public event Action? OnSaveLoaded;

    /// <summary>Follows <see cref="OnSaveLoaded"/> once the record has an id.</summary>
    public event Action? OnIdReceived;

    /// <summary>The player's book. Loading replaces the object, so don't keep it from before.</summary>
    public User ActualUser { get; private set; } = new();

    /// <summary>Whether the save game has loaded and <see cref="OnSaveLoaded"/> has been heard.</summary>
    public bool IsLoaded { get; private set; }

    public JsonGenerator JsonGenerator => _generator ?? throw new InvalidOperationException("No player is known yet to sign a call.");

    /// <summary>Whether the device has no player yet. One whose id was lost is none: a new one would replace their passphrase.</summary>
    public bool IsNewUser() => Credentials.PlayerId.Length == 0 && !Credentials.AreIncomplete;

    public string GetUserIdFromPlayerPrefs() => Credentials.PlayerId;

    public void StartLoading()
    {
        _queue.Offline = !Application.IsReachable;
        if (Offline)
        {
            RaiseCriticalError(BackendErrors.Offline);
        }
        else if (IsNewUser())
        {
            AddGetRequest(BaseUrl + ApiCalls.CreateUser, CreateNewUser, null);
        }
        else
        {
            // With stored portal credentials the portal decides who is loaded, and calls LoadUser whatever its answer.
            LoadPlayerData();
            if (PortalService.IsPortalLoginPossible() && ServiceManager.Find<PortalService>() is { } portal)
            {
                portal.StartPortalLoginWithExistingData();
            }
            else
            {
                LoadBackendSave();
            }
        }
    }

    /// <summary>Loads the player whose credentials are stored.</summary>
    public void LoadUser()
    {
        LoadPlayerData();
        LoadBackendSave();
    }

    public void LoadPlayerData()
    {
        ActualUser = new User
        {
            Id = Credentials.PlayerId,
            Passphrase = Credentials.Passphrase,
            SupportKey = Credentials.SupportKey,
            PaymentUserId = Credentials.PaymentId,
        };
        _generator = new JsonGenerator(ActualUser.Id, ActualUser.Passphrase, Compressor);
    }

    public void LoadBackendSave() => PostForText(ApiCalls.Load, None.Value, LoadSaveGame, null);

    private void CreateNewUser(string json)
    {
        var created = Wire.Read<NewUserData>(json);
        if (!Credentials.TryStore(created.Id, created.Passphrase))
        {
            RaiseCriticalError(BackendErrors.ParsingError);
            return;
        }

        Credentials.SupportKey = created.SupportKey ?? "";
        if (GameManager.HasInstance)
        {
            GameManager.Instance.FirstStart = true;
        }

        LoadUser();
    }

    private void LoadSaveGame(string json)
    {
        KeepCredentialsTogether();
        var user = Wire.Read<User>(json);
        user.Passphrase = ActualUser.Passphrase;
        ActualUser = user;
        Credentials.SupportKey = user.SupportKey;
        FernDateTime.Offset = Wire.Read<BaseResponse>(json).UtcTime - Time.UtcNow;
        if (FernDateTime.Offset.Duration() > MostClockError)
        {
            Log.Warning("WRONG TIME");
            if (_hasAskedTwice)
            {
                RaiseNeedReload(BackendErrors.WrongTime);
                return;
            }

            // The computer may have slept while the answer was on its way.
            _hasAskedTwice = true;
            LoadBackendSave();
            return;
        }

        user.LastLoad = FernDateTime.UtcNow;
        OnSaveLoaded?.Invoke();
        StartRoutine(AnnounceId());
        Credentials.PaymentId = user.PaymentUserId;
        StartRoutine(CountSeconds());
        IsLoaded = true;
    }

    // They fit, and an older version may have kept them apart. Where no file can be written, that is no reason not to play.
    private void KeepCredentialsTogether()
    {
        try
        {
            Credentials.TryStore(ActualUser.Id, ActualUser.Passphrase);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The player's id could not be stored beside the passphrase: {error.Message}");
        }
    }

    private IEnumerator<Wait> AnnounceId()
    {
        yield return Wait.Until(() => ActualUser.Id.Length > 0);
        OnIdReceived?.Invoke();
    }
}
