/*
 * Pays out premium currency and goods, and keeps what each player has done in their
 * GiftHouseState. Every route goes through Enter first, so whichever request comes first on a new
 * day counts the login and clears the day's videos. The waits for sending and for referrals are
 * worked out from times stored as Unix seconds in Progress. Give hands over a gift both for the
 * Send route and for GivingHabit, and leaves it to them to limit how often. The amounts of gifts,
 * the daily videos and the codes come from GiftHousePlan.
 */
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Services;
using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Content;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Attractions;

/// <summary>The gift house: premium currency for logins, videos, invitations and from friends, and goods for codes.</summary>
internal sealed class GiftHouseFeature : ServerFeature
{
    private const string TooSoon = "gifthouse_too_soon", Notice = "gifthouse";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_GiftHouse.Overview, player => Enter(player).Progress);
        routes.Map(ApiCalls_GiftHouse.Send, (player, request) => Send(player, player.Contact(request.PartnerId)));
        routes.Map(ApiCalls_GiftHouse.SendRefresh, EndCooldown);
        routes.Map(ApiCalls_GiftHouse.LoginCollect, CollectLogins);
        routes.Map(ApiCalls_GiftHouse.ReferralCollect, CollectReferral);
        routes.Map(ApiCalls_GiftHouse.RedeemCode, Redeem);
        routes.MapVideo(VideoAdType.gifthouseVideo, (player, _) => CountVideo(player));
    }

    public override void OnPlayerLoading(Player player) => player.NoteLoaded(Notice);

    /// <summary>Hands over a gift, which costs its sender nothing.</summary>
    public static void Give(Player sender, Player receiver)
    {
        // No wait is checked or noted here: Send does that before it calls, and GivingHabit takes
        // a turn of seven days. The amount comes from the sender's side, and the same number goes
        // into the wallet, the notification and the message.
        var amount = GiftHousePlan.Of(sender).GiftAmount;
        receiver.Wallet.Add(CurrencyIds.Premium, amount);
        receiver.Notify(Notice, new GiftHouseNotification(amount));
        sender.SendMessage(receiver, "gifthouse_coins_received", new ConversationAttachments { Gifthouse_coins = amount });
    }

    /// <summary>
    /// Whole seconds since the Unix epoch. The fraction is cut off, and a time beyond the range of
    /// an int becomes the nearest bound instead of wrapping round.
    /// </summary>
    private static int Seconds(DateTime time) => int.CreateSaturating((time - DateTime.UnixEpoch).TotalSeconds);

    /// <summary>The player's state, with today counted as a day of logging in.</summary>
    private static GiftHouseState Enter(Player player)
    {
        player.Require(FeatureType.GiftHouse);
        var state = player.State<GiftHouseState>();
        // LastLogin is set to the start of the day, so the block runs once a day. The days need
        // not follow one another: a missed day adds nothing but takes nothing away. At
        // GifthouseLoginDays the count stands still until CollectLogins empties it.
        if (DateTime.UnixEpoch.AddSeconds(state.Progress.LastLogin).Date != player.Today)
        {
            state.Progress.LastLogin = Seconds(player.Today);
            state.Progress.LoginProgress = Math.Min(state.Progress.LoginProgress + 1, player.Config.GifthouseLoginDays);
            state.VideosToday = 0;
        }

        // A clock that was put right must not leave them in the future.
        state.Progress.LastHCSend = Math.Min(state.Progress.LastHCSend, Seconds(player.Now));
        state.Progress.LastReferral = Math.Min(state.Progress.LastReferral, Seconds(player.Now));
        return state;
    }

    private static GiftHouseSendResponse Send(Player player, Player receiver)
    {
        var progress = Enter(player).Progress;
        // SendWait gives a span of time, which is added to now because MustWaitFor takes a moment.
        // LastHCSend then starts the next wait.
        Refuse.If(player.MustWaitFor(player.Now + progress.SendWait(player.Config, player.Now)), TooSoon);
        progress.LastHCSend = Seconds(player.Now);
        Give(player, receiver);
        return new(receiver.User.UserName);
    }

    private static void EndCooldown(Player player)
    {
        var progress = Enter(player).Progress;
        // Without a wait there is nothing to buy off, so the request is refused before any
        // payment. The 0 puts the last gift at the Unix epoch.
        Refuse.Unless(progress.SendWait(player.Config, player.Now) > TimeSpan.Zero, "gifthouse_no_cooldown");
        player.Wallet.Pay(CurrencyIds.Premium, player.Config.GifthouseSendResetPrice);
        progress.LastHCSend = 0;
    }

    private static void CollectLogins(Player player)
    {
        var progress = Enter(player).Progress;
        Refuse.If(progress.LoginProgress < player.Config.GifthouseLoginDays, TooSoon);
        // Enter has already counted today, so the new count gets its first day tomorrow at the
        // earliest.
        progress.LoginProgress = 0;
        player.Wallet.Add(CurrencyIds.Premium, player.Config.GifthouseLoginCoins);
    }

    private static void CollectReferral(Player player)
    {
        var progress = Enter(player).Progress;
        Refuse.If(player.MustWaitFor(player.Now + progress.ReferralWait(player.Config, player.Now)), TooSoon);
        progress.LastReferral = Seconds(player.Now);
        player.Wallet.Add(CurrencyIds.Premium, player.Config.GifthouseReferralCoins);
    }

    private static void CountVideo(Player player)
    {
        var state = Enter(player);
        // The count goes up before it is compared: with 3 videos a day the third makes 3 and
        // passes, and the fourth makes 4 and is refused.
        Refuse.If(++state.VideosToday > GiftHousePlan.Of(player).VideosPerDay, "gifthouse_no_videos");
        // VideoProgress carries over from day to day, unlike VideosToday. With 3 videos a day and
        // a GifthouseVideoAmount of 5, the coins come with the second video of the second day.
        if (++state.Progress.VideoProgress >= player.Config.GifthouseVideoAmount)
        {
            state.Progress.VideoProgress = 0;
            player.Wallet.Add(CurrencyIds.Premium, player.Config.GifthouseVideoCoins);
        }
    }

    private static GiftHouseCodeRedeemResponse Redeem(Player player, GiftHouseRedeemCodeData request)
    {
        var state = Enter(player);
        // Trimmed and put in capitals to match the keys of the plan, and to make one code of all
        // its spellings in RedeemedCodes.
        var code = request.Code.Trim().ToUpperInvariant();
        var goods = GiftHousePlan.Of(player).Codes.GetValueOrDefault(code);
        Refuse.If(goods is null, "gifthouse_unknown_code");
        // Add returns false for a code that is already in the set, so this both checks and marks
        // it. Unknown codes are refused before, and so are not stored.
        Refuse.Unless(state.RedeemedCodes.Add(code), "gifthouse_used_code");
        player.Grant(goods.Rewards());
        return new(goods);
    }
}

/// <summary>A neighbour who is a friend sends a gift once a week.</summary>
internal sealed class GivingHabit : NeighbourHabit
{
    public override void Act(Neighbourhood neighbours, Player person)
    {
        // The order matters: TakeTurn is asked last, so a person without the gift house or without
        // a friend among the neighbours does not get that far. The friend is the sender, and the
        // person receives.
        if (person.HasEarned(FeatureType.GiftHouse) && neighbours.FirstOrDefault(person.IsFriendOf) is { } friend
            && Neighbourhood.TakeTurn(person, "gift", TimeSpan.FromDays(7)))
        {
            GiftHouseFeature.Give(friend, person);
        }
    }
}

/// <summary>What only the server knows of the gift house. Codes are written in capitals.</summary>
[ServerFile(FileName)]
internal sealed record GiftHousePlan(int GiftAmount, int VideosPerDay, Dictionary<string, PremiumBuyResponseData> Codes)
{
    private const string FileName = "GiftHouse";

    public static GiftHousePlan Of(Player player) => player.Data.Read<GiftHousePlan>(FileName);
}

/// <summary>A player's progress in the gift house, and what they have had already.</summary>
public sealed class GiftHouseState : IPlayerState
{
    public static string Key => "gifthouse";

    public GiftHouseOverview Progress { get; init; } = new();
    public int VideosToday { get; set; }
    public HashSet<string> RedeemedCodes { get; init; } = [];
}
