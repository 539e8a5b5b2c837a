using Fernhollow.Model.Park;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Park.Contests;
using Fernhollow.Server.Storage;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Park;

/// <summary>Visits to friends' parks. Once a day the visitor finds rainbow coins there, and the host gets as many.</summary>
internal sealed class ParkVisitFeature : ServerFeature
{
    private const string OwnersBlob = "ParkManagerSave";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Park.Visit, Visit);
        routes.Map(ApiCalls_Park.VisitCollect, (player, request) => Collect(player, Friend(player, request.VisitUserId), request.Amount));
        routes.Map(ApiCalls_Park.VisitCollectAll, CollectAll);
    }

    // The game adds a notification's coins to its book, so they are paid as it is sent and not before.
    public override void OnNotificationPoll(Player player)
    {
        var waiting = player.State<Unpaid>().ByVisitor;
        foreach (var (friendId, amount) in waiting)
        {
            player.Wallet.Add(CurrencyIds.RainbowCoins, amount);
            Tell(player, ParkRules.CollectedCoins, amount, friendId);
        }

        waiting.Clear();
    }

    // Those that were sent but never acknowledged are part of the book that is now being loaded.
    public override void OnPlayerLoading(Player player) =>
        player.Retract(ParkRules.VisitNotification, ParkRules.CollectedCoins);

    /// <summary>Picks up coins in a friend's park, which ends the visitor's collecting there for the day.</summary>
    internal static ParkVisitCollectResponseData Collect(Player visitor, Player host, int amount)
    {
        PickUp(visitor, host, amount);
        var waiting = host.State<Unpaid>().ByVisitor;
        waiting[visitor.Id] = waiting.GetValueOrDefault(visitor.Id) + amount;
        return new(amount, CurrencyIds.RainbowCoins);
    }

    private static ParkVisitResponseData Visit(Player player, ParkVisitRequestData request)
    {
        var friend = Friend(player, request.VisitUserId);
        var well = friend.Parks.Well;
        var park = friend.Parks.Describe(ShownPark(friend));
        return new(park, friend.User.UserName, player.CanCollectAt(friend)) { WishingWellLevel = well.Level };
    }

    // Nobody has really been there, so the hosts find their share when they next look at their friends.
    private static ParkVisitCollectResponseData CollectAll(Player player)
    {
        player.Require(FeatureType.Park);
        var config = player.Config;
        var hosts = player.Friends.FindAll(friend => player.CanCollectAt(friend));
        var coins = config.VisitParkCollectCurrencyLimit;
        if (hosts is not [])
        {
            Refuse.Unless(player.CanVisitAll, Errors.AlreadyRewarded);
            player.Wallet.Pay(config.VisitParkCollectAllCurrency, config.VisitParkCollectAllAmount);
            player.MarkVisitedAll();
        }

        foreach (var host in hosts)
        {
            PickUp(player, host, coins);
            host.HoldVisitEarnings(CurrencyIds.RainbowCoins, coins);
            Tell(host, ParkRules.PendingEarnings, coins, player.Id);
        }

        return new(hosts.Count * coins, CurrencyIds.RainbowCoins);
    }

    private static void PickUp(Player visitor, Player host, int amount)
    {
        Refuse.If(amount < 1 || amount > visitor.Config.VisitParkCollectCurrencyLimit, Errors.InvalidAmount);
        Refuse.Unless(visitor.CanCollectAt(host), "park_already_collected");
        visitor.MarkCollectedAt(host);
        visitor.Wallet.Add(CurrencyIds.RainbowCoins, amount);
        visitor.Count(Deed.ParkVisits);
        visitor.ScoreActions(ParkContestType.friendship, amount);
    }

    private static void Tell(Player host, string name, int amount, string visitorId) =>
        host.Notify(ParkRules.VisitNotification, new ShowcaseBaseNotification(amount, CurrencyIds.RainbowCoins, visitorId) { Name = name });

    private static Player Friend(Player player, string id)
    {
        player.Require(FeatureType.Park);
        var friend = player.Session.Players.Known(id);
        Refuse.Unless(player.IsFriendOf(friend), "park_not_a_friend");
        return friend;
    }

    /// <summary>The most popular of the parks that the owner has marked for friends, or of all if none is marked.</summary>
    private static int ShownPark(Player owner)
    {
        var notes = owner.Blobs.GetValueOrDefault(OwnersBlob)?["ParkSaveDatas"] as JObject;
        return owner.Parks.State.Parks.MaxBy(park => (IsMarked(park.Key), owner.Parks.PopularityOf(park.Value))).Key;

        bool IsMarked(int parkId) => (notes?[$"{parkId}"] as JObject)?["ShowFriend"] is JValue { Value: true };
    }

    /// <summary>The coins that wait for the host's next poll.</summary>
    private sealed class Unpaid : IPlayerState
    {
        public static string Key => "park-visits";

        public Dictionary<string, int> ByVisitor { get; init; } = [];
    }
}
