/*
 * Lists the offers, sells them for the game's currencies and hands out what was kept for later.
 * Both kinds of purchase go through Pay, which checks the offer, takes its prices and tells the
 * owners. Buy then gives the goods at once, while BuyToInventory only adds units, whose goods are
 * rolled when Use is called. Tents paid for with money are booked elsewhere and only confirmed
 * here.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Park.Contests;

namespace Fernhollow.Server.Premium;

/// <summary>The catalogue, purchases with the game's currencies, and the inventory that keeps some of them for later.</summary>
internal sealed class ShopFeature : ServerFeature, IOwner
{
    /// <summary>
    /// Claimed without an action of their own, for their goods come from Give alone. Pay asks the
    /// owners whether an offer is sold at all.
    /// </summary>
    private static readonly ShopCategory[] ForSale =
    [
        ShopCategory.DailyOffers, ShopCategory.ResearchBooster, ShopCategory.Customer, ShopCategory.PremiumPlants,
        ShopCategory.NewBooster, ShopCategory.GeneralShop,
    ];

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Premium.PremiumOverview, (player, _) => new([.. player.Data.Offers.Keys.Select(id => player.Offers[id])]));
        routes.Map(ApiCalls_Premium.PremiumBuy, Buy);
        routes.Map(ApiCalls_Premium.PremiumBuyToInventory, BuyToInventory);
        routes.Map(ApiCalls_Premium.BlockerPayment, ConfirmPaidTent);
        routes.Map(ApiCalls_Premium.BoosterLog, player => new BoosterLogResponseData([.. player.State<BoosterLog>().Boosters]));
        routes.Map(ApiCalls_Inventory.Overview, player => new InventoryResponseData(Inventory(player)));
        routes.Map(ApiCalls_Inventory.Use, Use);
    }

    public void Claim(Owners owners)
    {
        Array.ForEach(ForSale, category => owners.Category(category));
        // Buying a tent offer must also take away the tent that the request names.
        owners.Category(ShopCategory.PremiumBlockerOffer, ClearTent);

        // The client uses it at once.
        owners.Reward(RewardType.Offer, (player, reward) => player.Offers.AddToInventory(reward.OfferId ?? "", 1));

        // A pass is held by having bought its offer.
        owners.Reward(RewardType.SpecialPasses, (_, _) => { }, config => config.SpecialPass.Keys);
    }

    /// <summary>
    /// A missing field becomes -1. No plot of an ordinary garden has that index, so no removal is
    /// found and the purchase is refused.
    /// </summary>
    private static void ClearTent(Player player, PremiumBuyData request) => Refuse.Unless(
        Tents.TryClear(player, request.OfferId, new(request.GardenId ?? -1, request.FieldId ?? -1, request.IsMonsterGarden)),
        Errors.NotAvailable);

    /// <summary>
    /// BookPaid notes a tent offer when it could clear no tent. Each noted offer now clears the
    /// first tent that fits, and one that finds none stays noted for the next loading.
    /// </summary>
    public override void OnPlayerLoading(Player player) => Tents.ClearUnnamed(player);

    /// <summary>
    /// Use looks an offer up in the catalogue to give its goods, so units of an unknown offer could
    /// not be used.
    /// </summary>
    public override void Repair(Player player) => player.State<PremiumState>().Inventory.KeepKnown(player.Data.Offers);

    private static PremiumBuyResponse Buy(Player player, PremiumBuyData request)
    {
        var offer = Pay(player, request, toInventory: false);
        // A request counts as one purchase whatever its amount, while BuyToInventory counts the
        // units: ten units are one purchase here and ten there.
        player.Offers.NotePurchase(offer.Id);
        return new(player.Offers.Give(offer.Id, request.Amount));
    }

    private static void BuyToInventory(Player player, PremiumBuyData request)
    {
        var offer = Pay(player, request, toInventory: true);
        player.Offers.NotePurchase(offer.Id, request.Amount);
        player.Offers.AddToInventory(offer.Id, request.Amount);
    }

    // Each offer has its own levels, and no more: tents, customers and a lack of gems lead to offers before the shop opens.
    private static PremiumOffer Pay(Player player, PremiumBuyData request, bool toInventory)
    {
        var offer = player.Offers[request.OfferId];
        // An offer with a payment package is sold for money only, and one meant for the inventory
        // cannot be bought for immediate use, nor the reverse.
        Refuse.Unless(offer.PaymentPackage is null && offer.ToInventory == toInventory && Owners.All.Sells(offer), Errors.NotAvailable);
        // Prices are kept by amount, so only a listed amount can be bought. With prices for 1 and
        // 10, a request for 5 finds nothing and is refused, as is a currency that the amount's
        // prices do not name.
        Refuse.Unless(offer.Prices.GetValueOrDefault(request.Amount)?.ContainsKey(request.Currency) ?? false, Errors.InvalidAmount);
        if (player.Offers.Obstacle(offer.Id) is { } obstacle)
        {
            throw new Refusal(obstacle);
        }

        foreach (var price in offer.Charges(request.Amount))
        {
            player.Wallet.Pay(price.Currency, price.Due);
        }

        Owners.All.Bought(player, offer, request);
        player.ScoreActions(ParkContestType.booster, player.Config.BoostersIn(offer));
        return offer;
    }

    /// <summary>
    /// Books nothing. It is refused while the tent still stands, and otherwise tells the client
    /// that the field is empty.
    /// </summary>
    private static BlockerPaymentResponse ConfirmPaidTent(Player player, BlockerPaymentData request)
    {
        var place = new TentPlace(request.GardenId ?? -1, request.FieldId ?? -1);
        Tents.ConfirmPaid(player, request.OfferId, place);
        return new([new(place.FieldId, (int)FieldState.Empty)]);
    }

    private static InventoryResponseData Use(Player player, InventoryUseRequestData request)
    {
        var held = player.State<PremiumState>().Inventory;
        // A negative amount would pass the test of what is held and then add units: 2 held less -3
        // would make 5.
        Refuse.If(request.Amount < 1, Errors.InvalidAmount);
        Refuse.If(request.Type != InventoryUseRequestData.OfferType, Errors.InvalidRequest);
        Refuse.If(held.GetValueOrDefault(request.ItemId) < request.Amount, "item_not_usable");

        // The test above has shown that the entry exists, since an item not held counts as 0 and
        // the amount is at least 1.
        held[request.ItemId] -= request.Amount;
        // An entry at zero is removed, so that the answer does not list an item of which nothing
        // is left.
        if (held[request.ItemId] == 0)
        {
            held.Remove(request.ItemId);
        }

        var goods = player.Offers.Give(request.ItemId, request.Amount);
        return new(Inventory(player), goods);
    }

    private static InventoryItem[] Inventory(Player player) =>
        [.. player.State<PremiumState>().Inventory.Select(item => new InventoryItem(item.Key, item.Value))];
}
