/*
 * Checks when the client offer of the payment manager appears, returns, expires and pauses. Time
 * and stored player data are changed by restarts, and the outcome is read from the manager's state
 * and events. Event handlers are attached to the manager of the running game, so they go on after
 * the restart they belong to and before the event they count.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Model.Premium;
using static Fernhollow.Journeys.Premium.OfferVerbs;

namespace Fernhollow.Journeys.Premium;

public sealed class ClientOfferJourneys
{
    private static PaymentManager Manager => PaymentManager.Instance;

    [Fact]
    public void A_visitor_who_is_sent_away_returns_and_a_purchase_starts_the_pause()
    {
        using var game = Play.AfterTutorial(Shopper(level: 6, gems: 50));
        var offer = Assert.IsType<ClientOffer>(Manager.ClientOffer);
        Manager.HandleDismiss($"{offer.ClientOfferId}");

        // A visitor who was sent away is due again after 60 minutes. Returning 15 seconds early
        // leaves time to attach the handlers, and the wait of up to 20 seconds covers the rest.
        game.Restart(away: TimeSpan.FromMinutes(60) - TimeSpan.FromSeconds(15));
        var (visits, sales) = (0, 0);
        Manager.EventClientOfferActive += _ => visits++;
        Manager.EventPremiumOffer += (_, _) => sales++;
        Assert.Equal(offer, Manager.ClientOffer);
        game.WaitUntil(() => visits == 1, seconds: 20);

        Manager.BuyPremiumOffer(offer.PremiumOfferId, CurrencyIds.Premium, 1);
        game.Settle();
        // The pause after a purchase lasts 240 minutes. It must still hold after 239, and one more
        // minute ends it. Level 7 is set now so that the next offer is the SeedBundle.
        game.Restart(player => player.User.Level = 7, away: TimeSpan.FromMinutes(239));
        Assert.Equal((1, false, true), (sales, Manager.ClientOfferActive, Manager.ClientOfferCooldownActive));

        game.Restart(away: TimeSpan.FromMinutes(1));
        Assert.Equal((true, OfferNamed("SeedBundle").Id), (Manager.ClientOfferActive, Manager.ClientOffer?.PremiumOfferId));
    }

    [Fact]
    public void Another_offer_bought_with_money_sends_the_visitor_home()
    {
        using var game = Play.AfterTutorial(Shopper(level: 6, gems: 0));
        var ended = new List<int>();
        Manager.EventClientOfferExpired += ended.Add;
        game.OpenShop(UIPremiumShop.PassTab);

        game.Click(game.Entry("HarvestPass").BuyButton);
        game.PayInStore();
        game.SitThroughReward();

        // Exactly one expiry may be reported, and it must name the offer that the manager still
        // holds although it is no longer active.
        Assert.Equal((Manager.ClientOffer?.ClientOfferId, false), (Assert.Single(ended), Manager.ClientOfferActive));
    }

    [Theory]
    [InlineData(false, OfferIds.SupportOfferId)]
    [InlineData(true, OfferIds.VipOffer)]
    public void The_last_offer_runs_a_week_and_is_followed_by_a_special_one(bool bought, string next)
    {
        using var game = Play.AfterTutorial(Shopper(level: 40, gems: 0));
        // The 2 is a number of decimals, so the remaining time may differ from seven days by about
        // 0.005 days, or seven minutes.
        Assert.Equal(7, (Assert.IsType<ClientOffer>(Manager.ClientOffer).EndDate - FernDateTime.UtcNow).TotalDays, 2);
        var package = PaymentManager.GetPaymentPackageName(OfferNamed("WateringPot").PaymentPackage);

        game.Restart(
            player =>
            {
                // The stored purchase count decides the follow-up: 0 leads to the support offer, 1
                // to the VIP offer.
                player.User.BoughtPackages[package] = bought ? 1 : 0;
                if (bought)
                {
                    player.Blobs.Remove("PaymentSaveData");
                }
            },
            away: TimeSpan.FromDays(7));
        game.Restart();

        Assert.Equal((true, next), (Manager.ClientOfferActive, Manager.ClientOffer?.PremiumOfferId));
    }
}
