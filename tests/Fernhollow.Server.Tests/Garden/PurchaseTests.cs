/*
 * Checks what purchases cost and when they are refused, along with discarded goods and the dwarfs'
 * daily pay. Tests bring Ada's account into a state, call the server as a client would, and
 * compare the error text or the change in money and stock. Storm prices are taken from the balance
 * before and after, not from the answer.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Server.Tests.Garden;

public sealed class PurchaseTests : GardenTest
{
    [Theory]
    [InlineData(Home, Coins, "garden_already_owned")]
    [InlineData(2002, Coins, "not_available")]
    [InlineData(2101, Coins, "biome_locked")]
    [InlineData(2001, CurrencyIds.RainbowCoins, "invalid_request")]
    public void Only_gardens_on_sale_can_be_bought(int garden, int currency, string error) =>
        Assert.Equal(error, Ada.Refused(ApiCalls_Garden.GardenBuy, new(garden, currency)));

    /// <summary>
    /// Three storms are free, then two starting prices follow and each later one is the sum of the
    /// two before it: 1, 2, 3, 5, 8. The gem price levels off at 20.
    /// </summary>
    [Theory]
    [InlineData(CurrencyIds.RainbowCoins, new[] { 0, 0, 0, 1, 2, 3, 5, 8 })]
    [InlineData(Gems, new[] { 0, 0, 0, 2, 3, 5, 8, 13, 20, 20 })]
    public void Storms_are_free_at_first_then_dearer_with_each_one_of_the_day(int currency, int[] prices)
    {
        Assert.Equal(prices, prices.Select(_ => Buy()).ToArray());
        Wait(TimeSpan.FromDays(1).TotalSeconds);
        Assert.Empty(Ada.Call(ApiCalls_Garden.GardenAll).UsedSummerstorms ?? []);
        // The day's count is gone but the free storms do not come back: the next one costs the
        // first paid price, 1 or 2.
        Assert.Equal(prices[3], Buy());

        int Buy()
        {
            var before = Spent(currency);
            Ada.Call(ApiCalls_Garden.GardenSummerStorm, new(Home, currency));
            return (int)(Spent(currency) - before);
        }
    }

    /// <summary>
    /// The terms run 10, 20, 30, 50. With a cap of 35 the price is 50, the first term to reach the
    /// cap, and not 35 itself. In the second row the sum must stop at int.MaxValue instead of
    /// overflowing.
    /// </summary>
    [Theory]
    [InlineData(35, 4, 50)]
    [InlineData(int.MaxValue, 500, int.MaxValue)]
    public void The_storm_price_stops_at_the_term_that_reaches_its_cap(int cap, int paidToday, int price) =>
        Assert.Equal(price, GardenRules.StormPrice(10, 20, paidToday, cap));

    [Fact]
    public void An_upgrade_costs_the_present_levels_row_and_raises_only_that_stock()
    {
        const int Honey = 2;
        Ada.Arrange(player => player.Stock.AddDrops(Carrot, 5, Honey));
        Ada.Call(ApiCalls_Product.UpgradeStorage, new(Tomato, Coins));
        Ada.Call(ApiCalls_Product.UpgradeStorage, new(Tomato, Gems));
        Ada.Call(ApiCalls_Product.UpgradeStorage, new(Carrot, Coins, Honey));

        // The two coin upgrades, tomatoes and honey carrots, come to 200 together.
        Assert.Equal((200, 4), (Spent(Coins), Spent(Gems)));
        Assert.Equal((3, 1, 2),
            (Ada.User.Products[Tomato].Level, Ada.User.Products[Carrot].Level, Ada.User.DropInventory[Honey].StoredDrops[Carrot].Level));
        Assert.Equal("product_not_unlocked", Ada.Refused(ApiCalls_Product.UpgradeStorage, new(3, Coins)));
        Ada.Arrange(player => player.Stock.Entry(Tomato).Level = 12);
        Assert.Equal("max_level_reached", Ada.Refused(ApiCalls_Product.UpgradeStorage, new(Tomato, Coins)));
    }

    /// <summary>
    /// Ada holds ten tomatoes: eleven are more than she has, and all ten would leave none to plant.
    /// </summary>
    [Theory]
    [InlineData(11, "not_enough_products")]
    [InlineData(-1, "invalid_amount")]
    [InlineData(10, "last_seeds")]
    public void Only_what_can_be_spared_can_be_discarded(int amount, string error) =>
        Assert.Equal(error, Ada.Refused(ApiCalls_Product.DeleteProducts, new(Tomato, amount)));

    [Fact]
    public void A_developers_account_keeps_the_goods_that_it_spends_but_not_those_that_it_offers()
    {
        const int Honey = 2;
        Ada.Arrange(player =>
        {
            player.User.DevMode = true;
            player.Stock.AddDrops(Carrot, 5, Honey);
            player.Stock.TakeDrops(Carrot, 5, Honey);
            // With DevMode on this take changes nothing, so ten remain; reserving three still
            // moves them to Locked and leaves 7.
            player.Stock.Take(Tomato, 4);
            player.Stock.Reserve(Tomato, 3);
        });
        Assert.Equal((7, 3, 5),
            (Ada.User.Products[Tomato].Amount, Ada.User.Products[Tomato].Locked, Ada.User.DropInventory[Honey].StoredDrops[Carrot].Amount));
    }

    [Fact]
    public void The_wandering_dwarfs_pay_up_to_a_daily_limit()
    {
        var before = Ada.User.Money.GetValueOrDefault(Config.MiniGameCurrency);
        // Puts the count at its limit and the first collection at this moment, so a full day must
        // pass before the next one is paid.
        Ada.Arrange(player => (player.User.MinigameCollected, player.User.MinigameFirstCollect) = (Config.MiniGameMaxCollect, Now));
        Assert.Equal("not_available", Ada.Refused(ApiCalls_Garden.MinigameCollect, None.Value));

        Wait(TimeSpan.FromDays(1).TotalSeconds);
        Ada.Call(ApiCalls_Garden.MinigameCollect);
        Assert.Equal(before + Config.MiniGameCurrencyAmount, Ada.User.Money[Config.MiniGameCurrency]);
    }
}
