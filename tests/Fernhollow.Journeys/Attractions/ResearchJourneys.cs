/*
 * Plays research from the guided lesson to the faster harvest, along with the ways to pay, to run
 * short of seeds and to be refused. Scholar prepares a player with level, coins and lettuce, and
 * each test then decides whether the Research lesson is still to come. That matters for the steps:
 * with the lesson open, HearDialog and FollowFinger lead the way, and without it Choose picks the
 * product. The screen is followed through its views, from empty to chosen, running and complete.
 */
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Attractions;

public class ResearchJourneys
{
    private const int Carrot = 1, Lettuce = 2;

    [Theory, BothLayouts]
    public void The_lesson_starts_a_research_that_outlasts_a_restart_and_makes_carrots_ripen_sooner(bool landscape)
    {
        using var game = Play.AfterTutorial(player => Scholar(player).KnowAllLessons(but: [TutorialStep.Research]), landscape);
        var screen = game.Visit<UIResearch>(FeatureType.Research);
        game.HearDialog("Tutorial_Research_06_01");
        // Leaving is tried in the middle of the lesson. The steps below go on in the same screen,
        // so it must stay open.
        screen.OnClickClose();
        game.FollowFinger();
        game.Click(screen.InactiveView.BackButton);
        // The back button must not lead out of the lesson either; the finger still ends on the
        // coin button, and paying with gems stays barred.
        game.WaitUntil(() => game.Pointed == screen.InactiveView.CoinButton);
        Assert.False(game.CanClick(screen.InactiveView.PremiumButton));
        game.Snapshot("UIResearch-chosen");
        game.FollowFinger();
        game.HearDialog("Tutorial_Research_06_02");
        game.WaitUntilClosed<UIResearch>();

        game.Restart(away: TimeSpan.FromSeconds(60));
        screen = game.Visit<UIResearch>(FeatureType.Research);
        game.Snapshot("UIResearch-running");
        game.ClickText("Button_ResearchSelection", screen);
        game.Snapshot("UIResearch-selection");
        // Another product is tried while carrots are being researched, and must be turned down.
        game.Click(screen.Entries[1]);
        game.AssertShows("research_already_active".Translate());
        // With the 60 seconds away, this leaves at most a short rest of the research, for which
        // the next line waits.
        game.Minimise(TimeSpan.FromSeconds(50));
        game.WaitUntil(() => screen.CompleteView.ActiveInScene, 10);
        game.Snapshot("UIResearch-complete");
        var gems = game.Premium;
        game.Click(screen.CompleteView.CompleteButton);
        game.WaitUntil(() => screen.EmptyView.ActiveInScene);
        game.Snapshot("UIResearch-empty");

        // Collecting a research that has run its full time costs no gems.
        Assert.Equal(gems, game.Premium);

        game.CloseDialog(screen);
        game.LeaveTown();
        var field = game.Fields[0];
        var carrots = game.Stock(Carrot);
        game.Work(field);
        // The full time is now 24 seconds, as the server confirms below; the range allows for the
        // moment that passes between sowing and reading.
        Assert.InRange(field.GetRemainingProductionTime(), 22, 24);
        game.WaitUntilRipe();
        game.Work(field);
        // Sends the field work to the server before its stock is read; otherwise the two carrots
        // might be missing there.
        game.SendBatch();
        Assert.Equal((carrots + 2, 24), game.OnServer(player => (player.Stock[Carrot], player.ResearchInfo(Carrot).Duration)));
    }

    [Fact]
    public void Gems_finish_a_research_at_once_or_skip_the_rest_of_one()
    {
        // Thirteen seeds have to last for both researches of this test.
        using var game = Play.AfterTutorial(player => Scholar(player).Research(Lettuce).Seeds = 13);
        var screen = game.Visit<UIResearch>(FeatureType.Research);
        var gems = game.Premium;
        Choose(game, screen, Lettuce);
        game.Click(screen.InactiveView.PremiumButton);
        game.AssertShows("research_complete_finished".Translate(), screen);
        // Here closing only leaves the finished view: Choose goes on with the same screen and
        // waits for its empty view.
        screen.OnClickClose();
        game.Snapshot("UIResearch-finished");
        Assert.Equal(gems - 3, game.Premium);

        Choose(game, screen, Lettuce);
        game.Click(screen.InactiveView.CoinButton);
        game.WaitUntil(() => screen.ActiveView.ActiveInScene);
        game.Click(screen.ActiveView.SkipButton);
        game.WaitUntil(() => screen.EmptyView.ActiveInScene);
        // The first research cost 3 gems at once. The second was begun with coins and its rest
        // skipped for 2, so 5 are gone, and two steps have brought the lettuce to level 3.
        Assert.Equal((gems - 5, 3), (game.Premium, new ResearchSubject(Lettuce).Record.Level));
    }

    [Theory, BothLayouts]
    public void Without_seeds_the_lesson_waits_and_the_way_leads_to_the_research_booster(bool landscape)
    {
        using var game = Play.AfterTutorial(Seedless, landscape);
        var screen = game.Visit<UIResearch>(FeatureType.Research);
        game.Click(screen.Entries[0]);
        // With no lesson under way the back button works, and the product can be chosen again.
        game.Click(screen.InactiveView.BackButton);
        game.Click(screen.Entries[0]);
        game.Snapshot("UIResearch-no-seeds");
        // The lesson is still unlearnt, but it must not begin while there are too few seeds to
        // finish it.
        Assert.False(TutorialManager.IsUnderWay(TutorialStep.Research));
        game.Click(screen.InactiveView.BoosterButton);

        var shop = game.Screen<UIPremiumShop>();
        game.Click(game.Find<OfferEntryPremiumOffer>(entry => entry.PremiumOffer.Name == "ResearchBooster", shop).InfoButton);
        game.Screen<UIBoosterInfo>();

        static void Seedless(Player player)
        {
            // Four seeds are too few to start, so the screen offers the way to the booster.
            Scholar(player).Research(Carrot).Seeds = 4;
            player.KnowAllLessons(but: [TutorialStep.Research]);
        }
    }

    [Fact]
    public void A_refused_start_says_why_and_lets_the_pupil_go()
    {
        using var game = Play.AfterTutorial(player => Scholar(player).KnowAllLessons(but: [TutorialStep.Research]));
        var screen = game.Visit<UIResearch>(FeatureType.Research);
        game.HearDialog("Tutorial_Research_06_01");
        game.FollowFinger();
        // The seeds vanish on the server alone. The client still believes in them and lets the
        // start through, so the refusal comes from the server.
        game.OnServer(player => player.Research(Carrot).Seeds = 0);
        game.AllowErrors("not_enough_seeds");
        game.FollowFinger();
        game.AssertShows("not_enough_seeds".Translate());
        game.DismissError();
        // The lesson must have let go by now, or the screen could not be closed.
        game.CloseDialog(screen);
        // Puts seeds back where they were taken behind the client's back; ResearchBooks lists the
        // seeds of both sides.
        game.OnServer(player => player.Research(Carrot).Seeds = 5);
    }

    /// <summary>
    /// Returns the same player, so that calls can be chained onto it.
    /// </summary>
    private static Player Scholar(Player player)
    {
        player.User.Level = 7;
        player.Wallet.Add(CurrencyIds.Money, 1000);
        player.Stock.Add(Lettuce, 10);
        return player;
    }

    /// <summary>
    /// Works from the empty view only, so a finished or running research has to be dealt with
    /// first.
    /// </summary>
    private static void Choose(Play game, UIResearch screen, int productId)
    {
        game.WaitUntil(() => screen.EmptyView.ActiveInScene);
        game.Click(screen.EmptyView.SelectionButton);
        game.Click<ResearchEntry>(entry => entry.Subject.ProductId == productId);
    }
}
