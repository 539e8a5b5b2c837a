using Fernhollow.Foundation.Portal;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend;

// The calls that belong to no single feature.
public sealed partial class BackendCoreModule
{
    public event Action<List<SearchedUser>>? OnSearchedUserReceived;
    public event Action<string>? OnSearchedUserFailed;

    /// <summary>A look-up ended: the player, whether it succeeded, and the error key if not.</summary>
    public event Action<SearchedUser?, bool, string>? OnSearchUser;

    public event Action<string>? OnTransferCodeReceived;
    public event Action<string>? OnTransferCodeReceivedFail;
    public event Action? OnReportContent;
    public event Action<string>? OnReportContentFail;
    public event Action? OnAdMobCheat;
    public event Action<string>? OnAdMobCheatFail;

    public static bool CheckForRegex(string text) => PlayerNames.HasOnlyNameCharacters(text);

    public void SearchUser(string searchPhrase, string? searchType)
    {
        if (PlayerNames.CheckSearch(searchPhrase) is { } refusal)
        {
            OnSearchedUserFailed?.Invoke(refusal);
            RaiseError(refusal);
            return;
        }

        Post(ApiCalls.SearchUser, new(searchPhrase, searchType),
            found => OnSearchedUserReceived?.Invoke(found.Users),
            error => OnSearchedUserFailed?.Invoke(error));
    }

    public void StartGetUserInfo(string userId) => UpdateData(ApiCalls.UserInfo, new(userId),
        user => OnSearchUser?.Invoke(user, true, ""),
        error => OnSearchUser?.Invoke(null, false, error));

    public void StartGetSpecificBlobFromUser(string userId, string blobIdentifier) =>
        UpdateData(ApiCalls.UserInfo, new(userId, blobIdentifier));

    public void GetTransferCode() => Post(ApiCalls.GetTransferCode, None.Value,
        answer => OnTransferCodeReceived?.Invoke(answer.TransferCode),
        error =>
        {
            Log.Error($"Error: {error}");
            OnTransferCodeReceivedFail?.Invoke(error);
        });

    /// <summary>Continues on this device with the account that the code was issued for.</summary>
    public void TransferAccount(string transferCode, string username)
    {
        if (!IsPending(ApiCalls.TransferUser))
        {
            Post(
                ApiCalls.TransferUser, new(transferCode.Trim().ToLowerInvariant(), username),
                SwitchAccount,
                error => Log.Warning($"Transfer failed: {error}"));
        }
    }

    public void ReportContent(string contentType, string contentId, string language) => Post(
        ApiCalls.ReportContent, new(contentType, contentId, language),
        answer =>
        {
            Application.OpenUrl(answer.Link);
            OnReportContent?.Invoke();
        },
        error =>
        {
            OnReportContentFail?.Invoke(error);
            RaiseError(error);
        });

    /// <summary>Tells the server that the tutorial's quest lesson is over.</summary>
    public void Tutorial() => Post(ApiCalls.Tutorial, None.Value);

    /// <summary>Claims the reward of a substitute video.</summary>
    public void AdmobCheat(string customData)
    {
        SendFieldBulks();
        var timestamp = (int)(FernDateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds;
        Post(ApiCalls.AdmobCheat, new(0, null, null, timestamp, customData),
            _ => OnAdMobCheat?.Invoke(),
            error => OnAdMobCheatFail?.Invoke(error));
    }

    /// <summary>Sends the field actions that are still being collected, before a call whose result depends on them.</summary>
    public void SendFieldBulks()
    {
        if (SubModule_Garden.HasInstance)
        {
            GardenManager.Instance.SendFieldBulks();
        }
    }

    private void SwitchAccount(TransferAccountResponseData account)
    {
        if (Credentials.TryStore(account.UserId, account.Passphrase))
        {
            // They belong to the account that is left, and would fetch it back at the reload.
            PortalCredentials.PortalDataRemoveFromPlayerPrefs();
            GameManager.Instance.ReloadScene(false);
        }
        else
        {
            Log.Warning("Transfer failed: the answer names no account");
            RaiseError(BackendErrors.ParsingError);
        }
    }
}
