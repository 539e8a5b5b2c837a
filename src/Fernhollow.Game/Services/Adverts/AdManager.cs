using Fernhollow.Foundation.Adverts.Ads;
using Fernhollow.Game.Core;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Park.Contests;

namespace Fernhollow.Game.Services.Adverts;

/// <summary>The game's one way to a rewarded video. The server has credited it before the success callback.</summary>
public sealed class AdManager : Manager<AdManager>
{
    /// <summary>The name under which the server parameter goes to the advertising network.</summary>
    public const string ParameterName = "data";

    private Request? _request;
    private bool _paused;

    /// <summary>The game's id at the advertising network, with which every server parameter begins.</summary>
    public string GameId { get; } = GameSettings.Current.AdGameId;

    /// <summary>Shows a video and calls exactly one of the callbacks, unless a later request takes this one's place.</summary>
    public void AdButtonClicked(Action? successMethod, Action? failMethod, VideoAdData videoAdData, string? serverParam = null)
    {
        var request = _request = new Request(successMethod, failMethod);
        if (UserOptToWatchAd(serverParam ?? videoAdData.ServerParam) is { } ad)
        {
            // Failed, declined or closed early: whatever ends without a reward must unlock the caller's screen.
            ad.OnReward((_, _) => HandleReward(request)).OnEnded(_ => HandleEnd(request));
        }
        else
        {
            HandleEnd(request);
        }
    }

    protected override void OnApplicationPause(bool paused)
    {
        _paused = paused;
        PassOnReward();
    }

    private static RewardedVideoAd? UserOptToWatchAd(string serverParam)
    {
        GameManager.SaveModule.SendFieldBulks();
        var parameters = GameManager.AdService.Mediation.RewardedVideoServerParams;
        parameters.Clear();
        parameters[ParameterName] = serverParam;
        return GameManager.AdService.RewardedVideoAdHandler?.Show();
    }

    private static void ResetFieldBulkChecks()
    {
        SubModule_Garden.Instance.ResetFieldBulkCheck();
        SubModule_Contest.Instance.ResetFieldBulkCheck();
        Submodule_DwarfHealer.Instance.ResetFieldBulkCheck();
    }

    private void HandleReward(Request request)
    {
        ResetFieldBulkChecks();
        request.IsRewarded = true;
        PassOnReward();
    }

    private void PassOnReward()
    {
        if (!_paused && _request is { IsRewarded: true } request)
        {
            _request = null;
            request.Success?.Invoke();
        }
    }

    private void HandleEnd(Request request)
    {
        if (request == _request && !request.IsRewarded)
        {
            _request = null;
            request.Failure?.Invoke();
            ResetFieldBulkChecks();
        }
    }

    private sealed class Request(Action? success, Action? failure)
    {
        public Action? Success => success;

        public Action? Failure => failure;

        public bool IsRewarded { get; set; }
    }
}
