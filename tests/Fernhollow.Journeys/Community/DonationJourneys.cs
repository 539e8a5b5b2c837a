/*
 * Drives the donation of goods for the town's buildings through the game's screens and checks the
 * outcome in the client and on the server. Each test starts past the tutorial with the player that
 * Stocked prepares, then reaches the donation screen by the lesson, by a visit to the building or
 * by the offer made for a single product. The expected amounts rest on two numbers that the tests
 * bear out together: the market's first level needs 180 points, and a tomato gives four.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Community.Config;
using Fernhollow.Server.Core;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Community;

public sealed class DonationJourneys
{
    /// <summary>
    /// Product ids, which Pick compares with the id behind a picker cell.
    /// </summary>
    private const int Carrot = 1, Tomato = 5;

    [Theory]
    [BothLayouts]
    public void The_lesson_leads_to_a_donation_and_a_full_bar_opens_the_market(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                Stocked(player);
                player.StandAt(6, 3006);
                player.Stock.Entry(Carrot).Amount = 0;
                player.KnowAllLessons(but: [TutorialStep.Donation]);
            },
            landscape);
        var market = game.EnterTown().Building(FeatureType.Market);
        Assert.True(market.Highlight);

        // Whoever leaves in the middle hears the lesson again.
        var screen = game.Visit<UIDonation>(FeatureType.Market);
        game.HearDialog("Tutorial_Donation_14_01");
        game.CloseDialog(screen);
        game.Visit(FeatureType.Market);
        game.HearDialog("Tutorial_Donation_14_01");
        game.FollowFinger();

        // Of the carrots there is nothing to give, so the lesson asks for another choice.
        Pick(game, Carrot);
        game.FollowFinger();
        Pick(game, Tomato);
        game.FollowFinger();
        game.HearDialog("Tutorial_Donation_14_02");
        Assert.False(market.Highlight);

        game.Click(screen.DonateButton);
        game.Settle();
        Assert.False(screen.DonateButton.Interactable);
        game.AssertShows("20 / 180", screen);
        game.AssertShows($"{game.Stock(Tomato)}", screen);
        // The button is already off right after the lesson's donation, so without this wait the
        // next check could pass before the screen is ready for input.
        game.WaitUntil(() => screen.InputField.IsUsable);
        Assert.False(screen.DonateButton.IsUsable, "there is no amount to donate yet");
        game.ClickText("AmountButtons_AddAll", screen);
        // The button fills in what the bar still needs, not the 95 tomatoes in stock: 180 - 20
        // leaves 160 points, which is 40 tomatoes.
        Assert.Equal("40", screen.InputField.Text);
        game.Wait(1);
        game.AssertShows("Your quests want 24 of these.", screen);
        game.Snapshot(nameof(UIDonation), game.Find<UICity>().Map);
        game.Click(screen.DonateButton);
        game.AssertShows("Unlock_Feature_Congratulations_Header".Translate());
        game.WaitUntilClosed<UIDonation>();
        // The lesson took 5 tomatoes for its 20 points and this donation 40, so 55 of the 100 are
        // left.
        Assert.Equal((55, true, false), (game.Stock(Tomato), FeatureManager.IsUnlocked(FeatureType.Market), market.DonationSign.Active));
        // The line above reads the client's state; the server has to have recorded the same
        // building.
        Assert.True(game.OnServer(player => player.HasEarned(FeatureType.Market)));
    }

    /// <summary>
    /// The first level costs 15 and the added second one 7, while the third waits for level 40 and
    /// so takes the button away. The second opens at 6, exactly the level that Stocked gives, so
    /// the limit itself is enough.
    /// </summary>
    [Fact]
    public void A_further_level_shows_its_own_price_and_its_own_lock()
    {
        using var game = Play.AfterTutorial(Stocked, data: data => data.With("community/DonationLevels", rows =>
        {
            ((JArray)rows).Add(Level(2, unlockLevel: 6));
            ((JArray)rows).Add(Level(3, unlockLevel: 40));
        }));
        var screen = game.Visit<UIDonation>(FeatureType.Market);
        var gems = game.Premium;
        game.Click(screen.DonateCompleteButton);
        // Waiting for the new price keeps the second click from falling on the button while it
        // still stands for the first level.
        game.WaitUntil(() => screen.DonateCompleteButton is { IsUsable: true, Text: "7" });
        game.Click(screen.DonateCompleteButton);
        game.WaitUntil(() => game.Shows("level 40", screen));
        Assert.Equal((gems - 15 - 7, false), (game.Premium, screen.DonateCompleteButton.ActiveInScene));
        game.Click(screen.NextButton);
        game.AssertShows("level 8", screen);
        game.Snapshot("UIDonation-locked", game.Find<UICity>().Map);

        static JObject Level(int level, int unlockLevel) => JObject.FromObject(new DataDonationLevel
        {
            Id = 100 + level,
            Type = 2,
            Level = level,
            UnlockLevel = unlockLevel,
            NeededScore = 500,
            Biome = 1,
            PriceHc = 7,
            CurrencyHc = CurrencyIds.Premium,
        });
    }

    [Theory]
    [BothLayouts]
    public void What_is_to_be_thrown_away_is_first_asked_for_as_a_donation(bool landscape)
    {
        using var game = Play.AfterTutorial(Stocked, landscape);
        DonationManager.OpenDonation(Tomato);
        var offer = game.Screen<UIProductDonationInfo>();
        game.Snapshot(nameof(UIProductDonationInfo));
        game.Click(offer.DeleteButton);
        // Closing this dialog must throw nothing away; a loss would show in the stock at the end.
        game.CloseDialog(game.Screen<UIDeleteProducts>());

        game.Click(Game.Ui.Hud.MainUI.Instance.StorageButton);
        game.Screen<UIProductSelection>();
        DonationManager.OpenDonation(Tomato);
        game.Click(game.Screen<UIProductDonationInfo>().ToCityButton);
        var screen = game.Screen<UIDonation>();
        game.Type(screen.InputField, "3");
        game.AssertShows("12", screen);
        // Far more than the stock or the bar allows: only 180 / 4 = 45 tomatoes are taken, which
        // leaves 55.
        game.Type(screen.InputField, "999");
        game.Click(screen.DonateButton);
        game.WaitUntilClosed<UIDonation>();
        Assert.Equal(55, game.Stock(Tomato));
    }

    /// <summary>
    /// The level decides which locks are open, and the stock assertions count down from these 100
    /// tomatoes.
    /// </summary>
    private static void Stocked(Player player)
    {
        player.User.Level = 6;
        player.Stock.Add(Tomato, 100);
        player.Wallet.Add(CurrencyIds.Premium, 50);
    }

    /// <summary>
    /// Needs the picker to be open already. Cells without a product yield null and are passed over,
    /// and the wait for closing lets the next step act on the screen beneath.
    /// </summary>
    private static void Pick(Play game, int productId)
    {
        var picker = game.Screen<UIProductSelection>();
        game.Click(game.ScrollUntil<ProductCell>(picker.CurrentList, cell => cell.GetProductInformation()?.Id == productId));
        game.WaitUntilClosed<UIProductSelection>();
    }
}
