/*
 * Walks through the premium shop and the inventory as a player would, and checks prices, limits,
 * waiting times and stock. Most journeys begin with a Shopper of a chosen level and purse, open a
 * tab, press an entry's button and compare the gems and goods with known numbers. Restarts with
 * time away show that limits and waits outlive the session, and OnServer reads or changes the
 * server's player where the client's view alone would not do. The last two journeys buy nothing
 * and look only at how offers are presented.
 */
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Garden;
using static Fernhollow.Journeys.Premium.OfferVerbs;

namespace Fernhollow.Journeys.Premium;

public sealed class ShopJourneys
{
    /// <summary>
    /// Reads the client's count for research entry 1 and gives 0 while there is no overview, so
    /// that it can be compared before and after a gift.
    /// </summary>
    private static int CarrotSeeds => SubModule_Research.Instance.GetOverview()?[1].Seeds ?? 0;

    [Theory, BothLayouts]
    public void A_discounted_offer_shows_its_goods_takes_the_shown_price_and_sells_out(bool landscape)
    {
        using var game = Play.AfterTutorial(Shopper(level: 8, gems: 100), landscape);
        var coins = game.Coins;
        game.OpenShop(UIPremiumShop.GeneralTab);
        game.Snapshot(nameof(UIPremiumShop));

        game.Click(game.Entry("StarterBasket").InfoButton);
        var preview = game.Screen<UIPremiumOfferPreview>();
        game.Wait(1);
        game.Snapshot(nameof(UIPremiumOfferPreview));
        game.Click("Close", preview);
        game.WaitUntilClosed<UIPremiumOfferPreview>();

        // The price is read from the button before buying, and the gems must then fall by just
        // that much: 100 - 15 = 85.
        Assert.Equal("15", game.Entry("StarterBasket").BuyButton.Text);
        game.Click(game.Entry("StarterBasket").BuyButton);
        game.Click(game.Screen<UISimplePopup>().AcceptButton);
        game.WaitUntilClosed<UISimplePopup>();
        Assert.Equal((85, coins + 1500, 1), (game.Premium, game.Coins, game.User.BoostFields));
        // The starter basket is the special entry here, and once bought it must leave the shop
        // altogether.
        Assert.Empty(game.FindAll<OfferEntrySpecial>());

        game.Click(game.Entry("RainPouch").BuyButton);
        game.Click(game.Screen<UISimplePopup>().AcceptButton);
        game.WaitUntilClosed<UISimplePopup>();
        // Unlike the basket, this offer stays listed after the purchase, but its button turns into
        // a locked 12 hour countdown.
        Assert.Equal(("Ready in 12h", false), (game.Entry("RainPouch").BuyButton.Text, game.Entry("RainPouch").BuyButton.Interactable));
        game.Snapshot("shop-scrolled");
    }

    [Fact]
    public void A_refusal_and_an_empty_purse_cost_nothing_and_leave_the_shop_usable()
    {
        using var game = Play.AfterTutorial(Shopper(level: 8, gems: 20));
        game.OpenShop(UIPremiumShop.GeneralTab);
        // The purchase is counted on the server alone. The client still shows the offer as open,
        // so the press below reaches the server and is refused there.
        game.OnServer(player => player.User.CountPurchase(OfferNamed("StarterBasket").Id));

        game.Click(game.Entry("StarterBasket").BuyButton);
        game.Screen<UIError>();
        game.AssertShows("offer_sold_out".Translate());
        game.DismissError();

        game.Click("Close", game.Screen<UIPremiumShop>());
        game.Click(game.Find<OfferEntry>("Artichoke", game.Visit<UIStore>(FeatureType.Shop)).BuyButton);
        game.Click(game.Screen<UINotEnoughMoney>().AcceptButton);
        // Accepting the prompt about missing money must lead to where gems are sold, which shows
        // in at least one payment entry.
        game.WaitUntil(() => game.FindAll<OfferEntryPayment>() is not []);
        Assert.Equal(20, game.Premium);
        // The client's list stays empty although the server counted a purchase above, since
        // neither the refusal nor the empty purse may be booked as one.
        Assert.Empty(game.User.BoughtProducts);
    }

    [Fact]
    public void A_limited_offer_runs_once_from_its_first_showing_across_restarts()
    {
        using var game = Play.AfterTutorial(Shopper(level: 8, gems: 0));
        // This first showing starts the offer's time, so it has to come before the restart that
        // uses the time up.
        game.OpenShop(UIPremiumShop.GeneralTab);
        var duration = TimeSpan.FromMinutes(OfferNamed("StarterBasket").DurationMinutes ?? 0);

        // Coming back 20 seconds before the end must find the offer still running. Had the restart
        // begun its time anew, it would not vanish within the 25 seconds allowed below.
        game.Restart(away: duration - TimeSpan.FromSeconds(20));
        game.OpenShop(UIPremiumShop.GeneralTab);

        Assert.Single(game.FindAll<OfferEntrySpecial>());
        game.WaitUntil(() => game.FindAll<OfferEntrySpecial>() is [], seconds: 25);
    }

    [Theory, BothLayouts]
    public void The_free_booster_is_announced_taken_and_then_counts_down(bool landscape)
    {
        using var game = Play.AfterTutorial(Shopper(level: 5, gems: 0), landscape);
        var seeds = CarrotSeeds;
        Assert.True(MainUI.Instance.PremiumNotificationMarker.Active);
        game.OpenShop(UIPremiumShop.GeneralTab);
        game.ClickText("ShopCategory_Boosters");
        game.Snapshot("shop-boosters");

        game.Click(game.Entry("FreeBooster").BuyButton);
        game.Settle();

        // The size of the gift may vary, so a gain from 3 to 18 seeds is accepted here, and the
        // next line holds the client to the server's exact number.
        Assert.InRange(CarrotSeeds, seeds + 3, seeds + 18);
        Assert.Equal(game.OnServer(player => player.Research(1).Seeds), CarrotSeeds);
        // Returning 20 seconds short of eight hours shows the button still locked, and leaves a
        // wait that can be played out in full.
        game.Restart(away: TimeSpan.FromHours(8) - TimeSpan.FromSeconds(20));
        Assert.False(MainUI.Instance.PremiumNotificationMarker.Active);
        game.OpenShop(UIPremiumShop.BoosterTab);
        var button = game.Entry("FreeBooster").BuyButton;
        Assert.False(button.Interactable);
        game.Snapshot("shop-boosters-waiting");
        // The button found earlier is watched without reopening the shop, so the entry has to
        // unlock itself and light the marker while it is on view.
        game.WaitUntil(() => button.Interactable && MainUI.Instance.PremiumNotificationMarker.Active, seconds: 35);
    }

    [Theory, BothLayouts]
    public void Protection_is_kept_in_the_inventory_and_used_by_the_day(bool landscape)
    {
        using var game = Play.AfterTutorial(Shopper(level: 13, gems: 100), landscape);
        var offer = OfferNamed("WeedProtection");
        game.OpenShop(UIPremiumShop.GeneralTab);

        // Tier names repeat from one protection to the next, so the entry two levels above the
        // button has to carry the offer's name as well.
        game.Click("Buy", game.Find<OfferEntryProtectionButton>(tier => tier.Name == "Tier 7" && tier.Parent?.Parent?.Name == offer.Name));
        game.Screen<UIBoughtSelection>();
        game.Snapshot(nameof(UIBoughtSelection));
        game.ClickText("Button_Inventory_BoughtSelection");
        game.WaitUntilClosed<UIBoughtSelection>();
        // Seven days cost 16 of the 100 gems. The purchase is counted in days, hence 7 in the
        // inventory and 7 bought, not 1.
        Assert.Equal((84, 7, 7), (game.Premium, game.Held(offer.Name), game.User.BoughtProducts[offer.Id].Count));

        game.Restart();
        game.Open<UIInventoryItem>(new InventoryItemPopupData(offer.Id, EndTime: default));
        // Only 7 days are held, so adding 10 must stop at 7. The reset is needed before adding 5,
        // as the amount would otherwise stay at the limit.
        game.Click("+ 10");
        game.AssertShows("7 days");
        game.ClickText("AmountButtons_Reset");
        game.Click("+ 5");
        game.Snapshot(nameof(UIInventoryItem));
        game.ClickText("Button_Inventory_Use");
        game.WaitUntilClosed<UIInventoryItem>();

        Assert.Equal(2, game.Held(offer.Name));
        // Both sides are rounded to two decimals of a day, which forgives the few minutes of game
        // time that may pass between use and check.
        Assert.Equal(5, game.OnServer(player => player.Gardens.Protections[FieldBlockedState.BlockedWeed] - player.Now).TotalDays, 2);
    }

    [Fact]
    public void Buying_more_from_the_inventory_returns_there_and_a_purchase_can_be_used_at_once()
    {
        using var game = Play.AfterTutorial(Shopper(level: 13, gems: 100));
        // The item is opened with none in stock, which is the case where the player has to go
        // through the shop to get any.
        var item = game.Open<UIInventoryItem>(new InventoryItemPopupData(OfferNamed("WeedProtection").Id, EndTime: default));

        game.ClickText("Button_Inventory_Buy");
        game.Click(game.Entry("WeedProtection").FindAll<OfferEntryProtectionButton>()[0].Button);
        // The shop closes by itself after the purchase and uncovers the item's screen, where
        // adding all now gives the single day just bought.
        game.WaitUntilClosed<UIPremiumShop>();
        game.ClickText("AmountButtons_AddAll");
        game.AssertShows("1 day");
        game.Click("Close", item);
        game.WaitUntilClosed<UIInventoryItem>();

        game.OpenShop(UIPremiumShop.GeneralTab);
        game.Click(game.Entry("MoleProtection").FindAll<OfferEntryProtectionButton>()[1].Button);
        game.Screen<UIBoughtSelection>();
        game.ClickText("Button_Use_BoughtSelection");
        game.WaitUntilClosed<UIBoughtSelection>();
        // The weed protection was closed without being used and remains at 1, while the mole
        // protection was used straight from the purchase screen and leaves nothing behind.
        Assert.Equal((1, 0), (game.Held("WeedProtection"), game.Held("MoleProtection")));
    }

    [Theory, BothLayouts]
    public void The_product_information_lists_what_an_offer_holds(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);

        game.Open<UIProductInformation>(new ProductInformationPopupData(OfferNamed("Vip")));
        game.AssertShows("x 300");
        game.Snapshot(nameof(UIProductInformation));
    }

    [Fact]
    public void Every_offer_has_its_texts_and_pictures()
    {
        using var game = Play.AfterTutorial();
        // One tile is reused for each product in turn, so it must cope with being set again after
        // a product of another type.
        var tile = game.Add(new RewardEntry());

        foreach (var offer in SubModule_Premium.Instance.Offers.Values.SelectMany(offers => offers))
        {
            Assert.NotNull(offer.IconSprite);
            // Daily login offers are checked by the amount text of their first product, the others
            // by their translated name.
            Assert.NotEmpty(
                offer.IsIn(ShopCategory.DailyLoginBonus) ? DailyLoginEntry.AmountText(offer.Products[0]) : offer.TranslatedName);

            // What goes to the guild mates is never shown as a tile.
            foreach (var product in offer.Products.Where(product => product.Type != PremiumProductType.GuildMemberCurrencies))
            {
                // Setting the tile is a check in itself, for a product that it cannot show would
                // throw and fail the journey.
                tile.SetToPremiumProduct(product, 0, 1);
                Assert.NotEmpty($"PremiumOffer_{product.Name}".Translate() + $"PremiumOffer_Description_{product.Type}".Translate());
            }
        }
    }
}
