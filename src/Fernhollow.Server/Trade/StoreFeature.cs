using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Trade;

/// <summary>The store, which has the same number of every product for each player and each day.</summary>
internal sealed class StoreFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Shop.ShopAvailable, Available);
        routes.Map(ApiCalls_Shop.ShopBuy, Buy);
    }

    // The game keeps this answer all day, so it lists what is still locked too, and is given before the store opens.
    private static ShopAvailableData Available(Player player) => new(
        player.Config.Products.Values.Where(product => player.IsReleased(product.ReleaseFeature))
            .ToDictionary(product => product.Id, product => Left(player, product.Id)));

    private static void Buy(Player player, ShopBuyData request)
    {
        player.Require(FeatureType.Shop);
        var product = player.Config.Products.Known(request.ProductId);
        var amount = request.Amount;
        var bought = player.User.BoughtItems;
        Refuse.If(amount < 1, Errors.InvalidAmount);
        Refuse.Unless(request.Currency == CurrencyIds.Money, Errors.InvalidRequest);
        player.Stock.Unlocked(product.Id);
        Refuse.If(player.User.LacksLicence(product), Errors.NotAvailable);
        Refuse.If(amount > Left(player, product.Id), "store_sold_out");
        Refuse.If(amount > player.Stock.Room(product.Id), "store_no_room");

        player.Wallet.Pay(CurrencyIds.Money, bought.GetPrice(product, amount));
        player.Stock.Add(product.Id, amount);
        bought.Note(product.Id, amount);
        player.State<Sales>().Note(player.Today, product.Id, amount);
    }

    private static int Left(Player player, int productId) =>
        Math.Max(0, player.Config.MaxProducts - player.State<Sales>().On(player.Today, productId));

    /// <summary>What the player bought on the day of their last purchase.</summary>
    private sealed class Sales : IPlayerState
    {
        public static string Key => "store";

        public DateTime Day { get; set; }

        public Dictionary<int, int> Units { get; set; } = [];

        public int On(DateTime day, int productId) => Day == day ? Units.GetValueOrDefault(productId) : 0;

        public void Note(DateTime day, int productId, int amount)
        {
            if (Day != day)
            {
                Day = day;
                Units = [];
            }

            Units[productId] = Units.GetValueOrDefault(productId) + amount;
        }
    }
}
