/*
 * Checks when the game brings an offer, gift or reminder unasked, and when it must hold back.
 * Level-ups, the start of the game, a finished quest, days of absence and a protection that runs
 * out each set something off, and the journeys move the clock or restart to reach those moments.
 * Journeys about triggers load Play.WithTriggers as their data. Rich supplies the level and 100
 * gems, and LevelUp earns a level on client and server alike, then waits long enough for an offer
 * to have appeared.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Premium.Reminders;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Triggers;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;
using static Fernhollow.Journeys.Premium.OfferVerbs;

namespace Fernhollow.Journeys.Premium;

public sealed class TriggerJourneys
{
    [Theory, BothLayouts]
    public void A_level_up_brings_an_offer_which_lights_the_shop_when_declined_and_ends_when_bought(bool landscape)
    {
        using var game = Play.AfterTutorial(Rich(level: 10), landscape, data: _ => Play.WithTriggers);
        LevelUp(game);
        var bubble = game.Screen<UIPremiumOfferTrigger>();
        game.Wait(0.5);
        game.Snapshot(nameof(UIPremiumOfferTrigger));
        game.Click("Close", bubble);
        game.WaitUntilClosed<UIPremiumOfferTrigger>();
        // Declining does not end the offer: it lights the shop's marker, and the offer can still
        // be bought there for 33 gems.
        Assert.True(MainUI.Instance.PremiumNormalNotificationMarker.Active);
        game.OpenShop(UIPremiumShop.GeneralTab);
        Assert.Equal("33", game.Entry("GrowthSpurt").BuyButton.Text);
        game.Snapshot("UIPremiumShop-declined");
        game.Click("Close", game.Screen<UIPremiumShop>());
        game.WaitUntilClosed<UIPremiumShop>();

        // Eleven minutes later another level is gained, and this time no bubble may open. LevelUp
        // has already waited ten seconds, so the check after it does not come too early.
        game.Wait(TimeSpan.FromMinutes(11));
        LevelUp(game);
        Assert.False(game.IsOpen<UIPremiumOfferTrigger>());
        // The declined offer is brought back from the data of the first bubble, in order to buy it
        // from there.
        game.Open<UIPremiumOfferTrigger>(bubble.Data);
        // Taken only now, so that whatever the two level-ups did to the purse stays out of the
        // sum.
        var gems = game.Premium;
        game.Click("Buy", bubble);
        game.WaitUntilClosed<UIPremiumOfferTrigger>();
        Assert.Equal(gems - 33, game.Premium);
    }

    [Fact]
    public void The_wait_for_a_purchase_ends_even_if_another_screen_has_dropped_the_bubble()
    {
        using var game = Play.AfterTutorial(Rich(level: 10), data: _ => Play.WithTriggers);
        LevelUp(game);
        var bubble = game.Screen<UIPremiumOfferTrigger>();
        var gems = game.Premium;
        // The added handler opens another screen on the bubble's layer with closeOthers set, so
        // the very press that starts the purchase also removes the bubble while the answer is
        // still pending.
        bubble.Find<CurrencyButton>()!.Clicked.Add(() => GameManager.PopUpModule.OpenPopup(
            PopupTemplate.Of<UIPiggybankInformation>(), data: null, bubble.Layer, closeOthers: true));
        game.Click("Buy", bubble);
        game.WaitUntil(() => game.Premium < gems);

        Assert.False(bubble.ActiveInScene);
        // The overlay must go even though the bubble that started the wait is no longer there.
        // Left open, it would still be found here after the gems were taken.
        Assert.Empty(game.FindAll<PleaseWaitOverlay>());
    }

    [Fact]
    public void The_start_brings_a_money_offer_until_its_time_is_up()
    {
        using var game = Play.AfterTutorial(Rich(level: 21), data: _ => Play.WithTriggers);
        game.Screen<UIPremiumOfferTrigger>(seconds: 10);

        // 1379 minutes are 22 hours and 59 minutes. The offer must still be there on return and be
        // gone after the further minute below, so its time runs on while the game is closed.
        game.Restart(away: TimeSpan.FromMinutes(1379));
        game.Screen<UIPremiumOfferTrigger>(seconds: 10);
        game.Wait(60);
        Assert.False(game.IsOpen<UIPremiumOfferTrigger>());
    }

    [Fact]
    public void An_offer_waits_for_a_moving_hand_and_takes_no_press_that_comes_too_soon()
    {
        using var game = Play.AfterTutorial(Rich(level: 21), data: _ => Play.WithTriggers);
        for (var frame = 0; frame < 500; frame++)
        {
            // The pointer's position differs from one frame to the next, even when it jumps back
            // from 99 to 0, so the hand never counts as resting during the loop.
            game.MoveTo(new Vector2(frame % 100, 0));
        }

        Assert.False(game.IsOpen<UIPremiumOfferTrigger>());
        game.WaitUntil(game.IsOpen<UIPremiumOfferTrigger>);
        game.Wait(0.8);
        // The press lands on the button's place only 0.8 seconds after the bubble opened. It must
        // be ignored, so that a player busy tapping the garden does not start a purchase by
        // accident.
        game.ClickAt(game.Find<Button>("Buy").WorldCenter);
        game.Wait(1);
        Assert.False(game.IsOpen<UILocalStore>());
    }

    [Fact]
    public void A_trigger_whose_last_day_has_passed_brings_nothing()
    {
        // Each trigger row gets an end date in the past, while the level is one that brings an
        // offer in the other journeys.
        using var game = Play.AfterTutorial(Rich(level: 21), data: _ => Play.WithTriggers.With(
            "premium/PremiumOfferTrigger", rows => rows.ToList().ForEach(row => row["EndDate"] = "2020-01-01T00:00:00Z")));
        // Elsewhere the bubble is expected within 10 seconds of the start, so 15 seconds without
        // one is proof enough.
        game.Wait(15);
        Assert.False(game.IsOpen<UIPremiumOfferTrigger>());
    }

    [Fact]
    public void A_money_offer_is_bought_from_its_bubble()
    {
        using var game = Play.AfterTutorial(Rich(level: 21), data: _ => Play.WithTriggers);
        game.Click("Buy", game.Screen<UIPremiumOfferTrigger>(seconds: 10));
        game.PayInStore();
        game.SitThroughReward();

        // The purse began with 100 gems, so the offer must have added 150, and the bubble has to
        // close once it is paid for.
        Assert.Equal((250, false), (game.Premium, game.IsOpen<UIPremiumOfferTrigger>()));
    }

    [Theory, BothLayouts]
    public void A_quest_brings_the_banks_offer(bool landscape)
    {
        // Rich has to run first, because it places the player by level alone; the second StandAt
        // then sets the quest as well.
        using var game = Play.AfterTutorial(player =>
        {
            Rich(level: 12)(player);
            player.StandAt(12, 3008);
            player.User.DevMode = true;
        }, landscape);
        game.BooksMustAgree = false;
        // The quest is completed through its module instead of being played, which is enough to
        // call up the offer.
        SubModule_Quest.Instance.CompleteQuest(3008, questLine: 1);
        var bubble = game.Screen<UIPremiumOfferTrigger>();
        game.Snapshot($"{nameof(UIPremiumOfferTrigger)}-bank");
        var coins = game.Coins;

        game.Click("Buy", bubble);
        game.WaitUntilClosed<UIPremiumOfferTrigger>();
        Assert.Equal(coins + 5000, game.Coins);

        // This variant is opened directly with an offer of its own, as nothing in the journey
        // would bring it up; it is here for its picture.
        game.Open<UIDwarfPremiumOfferTrigger>(new DwarfOfferPopupData(OfferNamed("StarterBasket")));
        game.Wait(0.5);
        game.Snapshot(nameof(UIDwarfPremiumOfferTrigger));
    }

    [Theory, BothLayouts]
    public void Three_days_away_bring_a_gift_once(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape, data: _ => Play.WithTriggers);
        var gems = game.Premium;
        // 71 hours are one short of three days, so the eight seconds that follow must pass without
        // a gift.
        game.Restart(away: TimeSpan.FromHours(71));
        game.Wait(8);
        Assert.False(game.IsOpen<UIAbsenceBonus>());

        // The start that should have shown it was broken off.
        game.Quit();
        game.Clock.Advance(TimeSpan.FromDays(3));
        game.Launch();
        // The game is killed as soon as loading the user is the latest call. The server may by
        // then have noted the player's return, yet the gift has not been shown and must survive to
        // the next start.
        game.WaitUntil(() => game.Network.Calls[^1] == "api/user/load");
        game.Kill();

        // The garden takes its time, and the gift is not to be lost behind it.
        game.DelayAnswers(() => game.Network.Calls[^1] == "api/garden/load" ? 8 : 0);
        game.Start();
        game.Screen<UIAbsenceBonus>(seconds: 10);
        game.Wait(0.5);
        game.Snapshot(nameof(UIAbsenceBonus));
        game.ClickText("Button_Absence");
        game.Wait(8);
        // One gift of 5 gems is paid although two starts followed the absence, and eight more
        // seconds bring no second one.
        Assert.Equal((gems + 5, false), (game.Premium, game.IsOpen<UIAbsenceBonus>()));
    }

    [Theory, BothLayouts]
    public void A_protection_that_runs_out_reminds_and_leads_to_the_shop(bool landscape)
    {
        // 630 seconds are half a minute more than ten minutes. No reminder may show at first, and
        // just one must appear within the next 35 seconds, when about ten minutes are left.
        using var game = Play.AfterTutorial(
            player => player.AddProtection(FieldBlockedState.BlockedWeed, TimeSpan.FromSeconds(630)), landscape);
        Assert.Empty(game.FindAll<InformationEntry>());
        game.WaitUntil(() => game.FindAll<InformationEntry>() is [_], seconds: 35);
        // Adding a coin brings the bank's display up beside the reminder, so that the two can be
        // checked for overlap.
        PiggybankInfo.Instance.AddCoins(default, 1);
        game.Wait(1.2);
        game.Snapshot(nameof(InformationEntry));
        Assert.False(game.Find<InformationEntry>().WorldBounds.Overlaps(PiggybankInfo.Instance.WorldBounds));
        game.Click(game.Find<InformationEntry>());
        Assert.Equal(UIPremiumShop.GeneralTab, game.Screen<UIPremiumShop>().Data.TabIndex);

        // After an hour away the protection is long over, and the start says so once; the restart
        // that follows must stay silent.
        game.Restart(away: TimeSpan.FromHours(1));
        game.Wait(2.5);
        game.AssertShows("Description_InformationData_1001_Expired".Translate());
        game.Restart();
        game.Wait(2.5);
        Assert.Empty(game.FindAll<InformationEntry>());
    }

    private static Action<Player> Rich(int level) => player =>
    {
        player.StandAt(level);
        player.User.Money[CurrencyIds.Premium] = 100;
    };

    /// <summary>Gains a level in the midst of gardening, and pauses for as long as an offer may take to follow.</summary>
    private static void LevelUp(Play game)
    {
        game.Work(game.Fields[0]);
        // The whole amount for the current level is added whatever experience is already there, so
        // it is enough for the step. Server and client get the same number, which keeps their
        // levels in agreement.
        var needed = (int)ConfigManager.Config.Levels[game.User.Level].NeededXp;
        game.OnServer(player => player.AddExperience(needed));
        PlayerManager.Instance.AddXp(needed);
        game.WaitUntil(() => game.Shows("Button_LevelUp".Translate()));
        game.Wait(1.5);
        game.ClickText("Button_LevelUp");
        game.Wait(10);
    }
}
