using Fernhollow.Model.Core;
using Fernhollow.Model.Park;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Core;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Park;

/// <summary>Visits to friends' parks. Once a day the visitor finds rainbow coins there, and the host gets as many.</summary>
internal sealed class ParkVisitFeature : ServerFeature
{
    private const string OwnersBlob = "ParkManagerSave";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Park.Visit, Visit);
        routes.Map(ApiCalls_Park.VisitCollect, Collect);
        routes.Map(ApiCalls_Park.VisitCollectAll, CollectAll);
    }

    // The game adds a notification's coins to its book, so they are paid as it is sent and not before.
    public override void OnNotificationPoll(Player player)
    {
        var waiting = player.State<ParkVisits>().Unpaid;
        foreach (var (friendId, amount) in waiting)
        {
            player.Wallet.Add(CurrencyIds.RainbowCoins, amount);
            player.Notify(
                ParkRules.VisitNotification,
                new ShowcaseBaseNotification(amount, CurrencyIds.RainbowCoins, friendId) { Name = ParkRules.CollectedCoins });
        }

        waiting.Clear();
    }

    // Those that were sent but never acknowledged are part of the book that is now being loaded.
    public override void OnPlayerLoading(Player player)
    {
        foreach (var entry in player.Inbox.Where(entry => $"{entry[nameof(BaseNotification.Type)]}" == ParkRules.VisitNotification))
        {
            entry[nameof(BaseNotification.Runtime)] = true;
        }
    }

    private static ParkVisitResponseData Visit(Player player, ParkVisitRequestData request)
    {
        var friend = Friend(player, request.VisitUserId);
        var level = friend.Parks.Well.Level;
        return new(friend.Parks.Describe(ShownPark(friend)), friend.User.UserName, player.CanCollectAt(friend.Id)) { WishingWellLevel = level };
    }

    private static ParkVisitCollectResponseData Collect(Player player, ParkVisitCollectRequestData request)
    {
        player.CollectAt(Friend(player, request.VisitUserId), request.Amount);
        return new(request.Amount, CurrencyIds.RainbowCoins);
    }

    private static ParkVisitCollectResponseData CollectAll(Player player)
    {
        player.Require(FeatureType.Park);
        var (config, hosts) = (player.Config, FriendIds(player).Where(id => player.CanCollectAt(id)).ToList());
        player.Wallet.Pay(config.VisitParkCollectAllCurrency, hosts is [] ? 0 : config.VisitParkCollectAllAmount);
        hosts.ForEach(id => player.CollectAt(player.Session.Players.Known(id), config.VisitParkCollectCurrencyLimit));
        return new(hosts.Count * config.VisitParkCollectCurrencyLimit, CurrencyIds.RainbowCoins);
    }

    // TODO(community): the player's confirmed friends.
    private static IEnumerable<string> FriendIds(Player player) => [];

    private static Player Friend(Player player, string id)
    {
        player.Require(FeatureType.Park);
        Refuse.Unless(FriendIds(player).Contains(id), "park_not_a_friend");
        return player.Session.Players.Known(id);
    }

    /// <summary>The most popular of the parks that the owner has marked for friends, or of all if none is marked.</summary>
    private static int ShownPark(Player owner)
    {
        var notes = owner.Blobs.GetValueOrDefault(OwnersBlob)?["ParkSaveDatas"] as JObject;
        return owner.Parks.State.Parks.MaxBy(park => (IsMarked(park.Key), owner.Parks.PopularityOf(park.Value))).Key;

        bool IsMarked(int parkId) => (notes?[$"{parkId}"] as JObject)?["ShowFriend"] is JValue { Value: true };
    }
}
