/*
 * Sends the gift house's requests and books their results locally: premium currency is added or
 * removed, the event is logged and listeners are told. GiftHouseOverview is replaced whole by
 * GetOverview, which Finish calls after an action so that progress and waits come from the server
 * again. Watched videos enter through CheckAdRewardProgress and friends' gifts through a
 * notification. Failed calls end in OnFail.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Attractions.Gifts;

/// <summary>Posts the gift house's calls and books what they bring, and the gifts that friends send.</summary>
public sealed class SubModule_GiftHouse : SubModule<SubModule_GiftHouse>
{
    public event Action? OnOverviewSuccess;

    /// <summary>A gift was sent to the player of this name.</summary>
    public event Action<string>? OnSendSuccess;

    public event Action? OnSendRefreshSuccess;
    public event Action? OnLoginCollectSuccess;
    public event Action? OnReferralCollectSuccess;

    /// <summary>A video was watched; true if it completed a set.</summary>
    public event Action<bool>? OnAdRewardSuccess;

    public event Action<PremiumBuyResponseData>? OnRedeemSuccess;
    public event Action<string>? OnFail;

    /// <summary>The answer to a code held no goods.</summary>
    public event Action? OnException;

    /// <summary>
    /// Starts as an empty overview and not null, so the screen can read it before the first answer.
    /// </summary>
    public GiftHouseOverview GiftHouseOverview { get; private set; } = new();

    private static FernConfigData Config => ConfigManager.Config;

    public void GetOverview() => Post(
        ApiCalls_GiftHouse.Overview,
        answer =>
        {
            GiftHouseOverview = answer;
            OnOverviewSuccess?.Invoke();
        },
        Fail);

    /// <summary>
    /// A missing name becomes an empty string, because the event's listeners expect text.
    /// </summary>
    public void SendGift(string partnerId) =>
        Post(ApiCalls_GiftHouse.Send, new(partnerId), answer => Finish(() => OnSendSuccess?.Invoke(answer.Username ?? "")), Fail);

    public void SendRefresh() => Post(
        ApiCalls_GiftHouse.SendRefresh,
        _ =>
        {
            // Taken only once the server has agreed, so a failed call costs the player nothing
            // here.
            Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, Config.GifthouseSendResetPrice);
            Report("SendHCCooldown", Config.GifthouseSendResetPrice);
            Finish(OnSendRefreshSuccess);
        },
        Fail);

    public void LoginCollect() => Post(
        ApiCalls_GiftHouse.LoginCollect,
        _ =>
        {
            Earn(Config.GifthouseLoginCoins);
            Report("Login", Config.GifthouseLoginCoins);
            // Cleared at once, because the fresh overview takes a while. Until then the screen
            // would go on offering the reward just collected.
            GiftHouseOverview.LoginProgress = 0;
            Finish(OnLoginCollectSuccess);
        },
        Fail);

    public void ReferralCollect() => Post(
        ApiCalls_GiftHouse.ReferralCollect,
        _ =>
        {
            Earn(Config.GifthouseReferralCoins);
            Report("ReferFriend", Config.GifthouseReferralCoins);
            Finish(OnReferralCollectSuccess);
        },
        Fail);

    public void RedeemCode(string code, Action? refused = null) => Post(
        ApiCalls_GiftHouse.RedeemCode,
        new(code),
        answer =>
        {
            // The call succeeded but brought nothing, so OnException is raised alone: neither
            // OnFail nor the refused callback runs.
            if (answer.Content is not { } goods)
            {
                OnException?.Invoke();
                return;
            }

            PaymentManager.Instance.AddPremiumOfferReward(goods);
            Report("ReedemCode", item: code.Trim());
            // Raised directly and not through Finish, so redeeming a code does not fetch the
            // overview again.
            OnRedeemSuccess?.Invoke(goods);
        },
        error =>
        {
            // Runs before Fail, so the caller has undone its own step by the time the listeners of
            // OnFail hear of it.
            refused?.Invoke();
            Fail(error);
        });

    /// <summary>Mirrors a video that the server has counted.</summary>
    public void CheckAdRewardProgress()
    {
        // The overview does not include the video just watched, hence the 1. With 5 videos to a
        // set, a progress of 4 earns the coins and a progress of 3 does not.
        var isRewarded = GiftHouseOverview.VideoProgress + 1 >= Config.GifthouseVideoAmount;
        if (isRewarded)
        {
            Earn(Config.GifthouseVideoCoins);
        }

        Report("Video", item: $"{isRewarded}");
        Finish(() => OnAdRewardSuccess?.Invoke(isRewarded));
    }

    protected override void OnRegister()
    {
        FeatureManager.WhenUnlocked(FeatureType.GiftHouse, () =>
        {
            GetOverview();

            // Asking is what counts a day, and a window may stay open for many.
            Backend.OnNewDay += GetOverview;
        });
        // Stands outside the unlock callback, so gifts are credited even while the house is
        // locked. The id joins the notification batch after the amount has been booked.
        SubModule_Notification.Instance.OnGiftHouseNotification += gift =>
        {
            Earn(gift.Amount);
            SubModule_Notification.Instance.AddNotificationToBatch(gift.Id);
        };
        Initialized = true;
    }

    /// <summary>
    /// The amount is logged without a sign, for a price as for a reward, so the target has to tell
    /// them apart. An amount of 0 is logged with currency 0.
    /// </summary>
    private static void Report(string target, int premium = 0, string item = "Default") =>
        GameManager.GameStats.LoggingHandler.Log(1, premium, premium == 0 ? 0 : CurrencyIds.Premium, "Gifthouse", target, item);

    private void Earn(int amount) => Backend.SubModulePlayer.AddCurrency(CurrencyIds.Premium, amount);

    private void Finish(Action? announce)
    {
        // Listeners run against the old overview, as the new one arrives later and is announced by
        // OnOverviewSuccess.
        announce?.Invoke();
        GetOverview();
    }

    private void Fail(string error) => OnFail?.Invoke(error);
}
