/*
 * Checks that the garden's carpet follows the customer buff from an offer: it waits for open
 * screens to close before it appears, and it goes when the buff's time is up.
 */
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Journeys.Premium;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Premium;

namespace Fernhollow.Journeys.Garden;

public sealed class CarpetJourneys
{
    [Theory, BothLayouts]
    public void The_carpet_is_rolled_out_when_the_screens_have_closed_and_rolled_up_when_the_market_days_end(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.User.Level = 10, landscape);
        var (carpet, offer) = (GardenStage.Instance.Carpet, OfferVerbs.OfferNamed("BusyMarket"));
        GardenManager.Instance.OpenGardenSelection(GardenType.Normal);
        var list = game.Screen<UIGardenSelection>();
        // No purchase is made here, so the rewards are given to the server's player and to the
        // client separately to keep the two in step.
        game.OnServer(player => player.Grant(offer.Rewards()));
        PaymentManager.Instance.AddPremiumOfferRewards(offer);
        game.Wait(4);
        Assert.False(carpet.IsShown);

        game.Click("Close", list);
        game.Wait(4);
        game.Snapshot("garden-carpet");
        Assert.True(carpet.IsShown);

        GardenManager.Instance.OpenGardenSelection(GardenType.Normal);
        game.Click("Buff customers", game.Screen<UIGardenSelection>());
        game.Screen<UIPremiumShop>();

        // Jumps the clock to the end of the buff. The shop is still open, so rolling up, unlike
        // rolling out, must not wait for it to close.
        game.Step(SubModule_Customer.Instance.NoCooldownUntil - game.Clock.GetUtcNow().UtcDateTime);
        game.WaitUntil(() => !carpet.Active, 5);
    }
}
