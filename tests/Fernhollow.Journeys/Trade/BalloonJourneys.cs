/*
 * Follows the balloon customer of the town through a sale, a return paid with gems, a dismissal
 * and a departure when the time runs out. The tests drive the town and the UIMajorCustomer screen,
 * and check them against MajorCustomer and MajorCustomerCooldown in SubModule_Customer. Trader
 * stocks the player beforehand so that the order can be filled.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Trade.Balloon;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Trade;

public sealed class BalloonJourneys
{
    private const int Carrot = 1;

    private static SubModule_Customer House => SubModule_Customer.Instance;

    [Theory, BothLayouts]
    public void The_balloon_leaves_after_a_sale_and_lands_again_when_it_is_paid_for(bool landscape)
    {
        using var game = Play.AfterTutorial(Trader, landscape);
        var city = game.EnterTown();
        game.WaitUntil(() => city.Balloon.IsAtHouse);
        game.Snapshot("UICity-balloon");
        var (screen, gems, coins) = (game.Visit<UIMajorCustomer>(FeatureType.BalloonHouse), game.Premium, game.Coins);
        // The stock expected after the sale is worked out now, while the order is still there to
        // be read.
        var left = game.Stock(Carrot) - House.MajorCustomer?.RequiredProducts[Carrot];
        game.Snapshot(nameof(UIMajorCustomer));

        var pay = CurrencyHelper.GetAmountFormated(House.MajorCustomer!.RewardCurrencies[CurrencyIds.Money]);
        game.Click(screen.SellButton);
        game.WaitUntil(() => game.Shows($"+ {pay}"));
        game.Wait(0.6);
        game.Snapshot("UICity-balloon-sold");
        game.WaitUntil(() => !city.Balloon.IsAtHouse);
        Assert.Equal((left, true), (game.Stock(Carrot), game.Coins > coins));

        // The screen returned here is not kept: the clicks below go through the first one, so they
        // rely on the same instance being shown again.
        game.Visit<UIMajorCustomer>(FeatureType.BalloonHouse);
        game.Snapshot("UIMajorCustomer-away");
        game.Click(screen.BuyButton);
        game.WaitUntil(() => city.Balloon.IsAtHouse && screen.SellButton.ActiveInScene);
        Assert.Equal(gems - 10, game.Premium);
        game.Click(screen.SkipButton);
        game.WaitUntil(() => !city.Balloon.IsAtHouse && House.MajorCustomer is null);
    }

    [Fact]
    public void A_customer_leaves_when_the_time_is_up_and_the_next_comes_when_the_wait_is_over()
    {
        using var game = Play.AfterTutorial(Trader);
        var (city, screen) = VisitJustInTime();
        game.WaitUntil(() => !screen.Active && !city.BalloonIsLanded && House.MajorCustomer is null);

        (city, screen) = VisitJustInTime();
        Assert.True(screen.BuyButton.ActiveInScene);
        game.WaitUntil(() => game.CanClick(screen.SellButton) && city.Balloon.IsAtHouse);

        (UICity, UIMajorCustomer) VisitJustInTime()
        {
            // Skips to 15 seconds before the cooldown ends: with two hours left, the game is away
            // for 1:59:45. The cooldown marks the end of the customer's stay on the first call and
            // the end of the wait on the second.
            game.Restart(away: House.MajorCustomerCooldown - game.Clock.GetUtcNow().UtcDateTime - TimeSpan.FromSeconds(15));
            return (game.EnterTown(), game.Visit<UIMajorCustomer>(FeatureType.BalloonHouse));
        }
    }

    private static void Trader(Player player)
    {
        player.User.Level = 17;
        foreach (var productId in (int[])[Carrot, 2, 3])
        {
            player.Stock.Add(productId, 500);
        }
    }
}
