/*
 * Checks the store, which sells a daily stock of each product at the server's price, with some
 * free units. The constructor raises Ada to level 4 and gives her 500 coins; the last test uses a
 * new player without this, for whom the store is closed.
 */
using Fernhollow.Model.Trade;
using static Fernhollow.Model.Trade.ApiCalls_Shop;

namespace Fernhollow.Server.Tests.Trade;

public sealed class StoreTests : IDisposable
{
    private const int Carrot = 1, Lettuce = 2, Tomato = 5, Artichoke = 13, Coins = CurrencyIds.Money;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public StoreTests()
    {
        _ada = _test.NewPlayer();
        _ada.Arrange(player =>
        {
            (player.User.Level, player.User.Money[Coins]) = (4, 500);
            // Lettuce becomes known with none in stock, so it can be bought.
            player.Stock.Add(Lettuce, 0);
            player.Stock.Add(Artichoke, 1);
        });
    }

    public void Dispose() => _test.Dispose();

    [Fact]
    public void The_price_is_the_servers_own_and_a_new_day_restocks_without_new_free_units()
    {
        // The price of 0 and the 999 free units sent along are ignored. Of 12 lettuces 10 are free
        // and 2 cost 12 each, so 24 coins go and 88 of 100 remain.
        _ada.Call(ShopBuy, new(Lettuce, 12, Coins, PricePerProduct: 0, FreeAmount: 999));
        Assert.Equal((500 - (2 * 12), 88), (_ada.User.Money[Coins], _ada.Call(ShopAvailable).Products[Lettuce]));
        Assert.Equal("store_sold_out", _ada.Refused(ShopBuy, new(Lettuce, 89, Coins, 12, 10)));

        _test.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(100, _ada.Call(ShopAvailable).Products[Lettuce]);
        // The stock is full again but the free units are used up, so this one costs 12.
        _ada.Call(ShopBuy, new(Lettuce, 1, Coins, 12, 10));
        Assert.Equal((500 - (3 * 12), 99), (_ada.User.Money[Coins], _ada.Call(ShopAvailable).Products[Lettuce]));
    }

    /// <summary>
    /// Artichoke is held yet not for sale. In the last row 90 lettuces leave 80 to pay after the
    /// free ones, 960 coins against her 500.
    /// </summary>
    [Theory]
    [InlineData(Lettuce, 0, Coins, "invalid_amount")]
    [InlineData(Lettuce, 1, CurrencyIds.Premium, "invalid_request")]
    [InlineData(Tomato, 1, Coins, "product_not_unlocked")]
    [InlineData(Artichoke, 1, Coins, "not_available")]
    [InlineData(Carrot, 100, Coins, "store_no_room")]
    [InlineData(Lettuce, 90, Coins, "not_enough_money")]
    public void A_bad_purchase_is_refused(int product, int amount, int currency, string error) =>
        Assert.Equal(error, _ada.Refused(ShopBuy, new ShopBuyData(product, amount, currency, 1, 0)));

    [Fact]
    public void A_closed_store_tells_its_stock_but_sells_nothing()
    {
        var ben = _test.NewPlayer();
        Assert.Equal(100, ben.Call(ShopAvailable).Products[Tomato]);
        Assert.Equal("not_available", ben.Refused(ShopBuy, new(Carrot, 1, Coins, 8, 10)));
    }
}
