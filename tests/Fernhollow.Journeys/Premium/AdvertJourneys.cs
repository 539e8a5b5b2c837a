/*
 * Follows the windows that the game opens unasked, such as sales, dwarf adverts, gifts, news and
 * the offer calendar, and the purchases they lead to. The tests move the game's clock and
 * intercept answers, because when a window opens and which answer comes first is what they check.
 * InASale restarts the game shortly before a sale ends, OweGifts makes gifts due, and CloseAll
 * clears the windows of a start and reports them in order. The client's state is read through
 * static instances, so it belongs to the game that is running at that moment.
 */
using System.Net;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Adverts;
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Premium.OfferCalendar;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Premium.Triggers;
using Fernhollow.Game.Quests.Tutorial.Overlay;
using Fernhollow.Game.Services.News;
using Fernhollow.Game.Services.Preferences;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Journeys.Garden;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Core;
using Fernhollow.Server.Premium;

namespace Fernhollow.Journeys.Premium;

public class AdvertJourneys
{
    [Theory, BothLayouts]
    public void A_sale_shows_its_picture_and_leads_to_the_bonus(bool landscape)
    {
        // Level 5 is high enough to be shown the sale; the test for beginners uses level 4.
        using var game = InASale(level: 5, TimeSpan.FromHours(30), landscape);
        var screen = game.Screen<UIFullscreenPopUp>();
        Assert.NotNull(screen.Data.Texture);
        game.Snapshot("UIFullscreenPopUp");

        game.ClickText("Fullscreen_shop", screen);

        game.Screen<UIPremiumShop>();
        game.AssertShows("+35%");
        Assert.False(game.IsOpen<UIFullscreenPopUp>());
    }

    [Fact]
    public void Without_its_picture_a_sale_is_still_announced_until_it_ends()
    {
        // The refusal of the picture is set up before the restart inside InASale, because that
        // start is the one that announces the sale.
        using var game = InASale(
            level: 5, TimeSpan.FromMinutes(1), before: game => game.Network.Answer("pages/sales", HttpStatusCode.NotFound));
        Assert.Null(game.Screen<UIFullscreenPopUp>().Data.Texture);

        // One minute was left at the restart, and InASale has already waited for a moment, so a
        // further minute runs past the end of the sale.
        game.Wait(TimeSpan.FromMinutes(1));

        Assert.False(game.IsOpen<UIFullscreenPopUp>());
    }

    /// <summary>
    /// Lets the sale end between the request for the pop-ups and the server's answer, and expects
    /// the game to reload.
    /// </summary>
    [Fact]
    public void A_sale_that_the_clock_leaves_behind_during_the_start_is_no_fault()
    {
        using var game = InASale(level: 5, TimeSpan.FromHours(30));
        // The game is stopped first so that the interception is in place when the next start asks
        // for its pop-ups.
        game.Quit();
        var sleep = TimeSpan.FromDays(2);
        game.Network.Intercept(ApiCalls_Payment.PayPopUps.Path, (_, askServer) =>
        {
            // The jump of 48 hours is longer than the 30 that the sale has left, and it happens
            // before the server is asked.
            game.Clock.Jump(sleep);
            // Clearing the variable does two things: a repeated request jumps by nothing, and the
            // loop below learns that the request has come.
            sleep = default;
            return askServer();
        });
        game.Launch();
        // Goes on frame by frame only until the request is made, as the reload is awaited
        // separately.
        while (sleep != default)
        {
            game.Step();
        }

        game.WaitForReload();
    }

    /// <summary>
    /// One level below that of the sales above, which marks the border from the other side.
    /// </summary>
    [Fact]
    public void A_beginner_is_spared_the_sale()
    {
        using var game = InASale(level: 4, TimeSpan.FromHours(30));
        Assert.False(game.IsOpen<UIFullscreenPopUp>());
    }

    [Theory, BothLayouts]
    public void A_special_dwarf_is_advertised_once_a_day_and_comes_with_his_package(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.User.Level = 25;
                // The monster house brings the conductor's advert. Without it the park ranger is
                // advertised, as the test of the further packages shows.
                player.Donated(FeatureType.MonsterHouse);
            },
            landscape,
            data: Play.WithAdverts);
        var advert = game.Screen<UIPremiumDwarfPopup>(seconds: 15);
        game.Snapshot(nameof(UIPremiumDwarfPopup));
        game.ClickText("contest_continue", advert);
        // The package name is compared by its ending because something precedes it. Single fails
        // the test if no entry or more than one fits.
        var entry = game.Screen<UIPremiumShop>().FindAll<OfferEntryPayment>().Single(entry => entry.PackageName.EndsWith("gemspot"));
        game.Snapshot("UIPremiumShop_dwarfs");

        game.Click("Dwarf", entry);
        var information = game.Screen<UIConductorDwarfInformation>();
        game.Snapshot(nameof(UIConductorDwarfInformation));
        game.Click("Buy", information);
        game.PayInStore();
        // This purchase brings two rewards in succession, and both have to be sat through before
        // the test goes on.
        game.SitThroughReward();
        game.SitThroughReward();
        Assert.Equal(1, Submodule_MonsterPlants.Instance.ConductorDwarf?.Level);

        game.Restart();
        // As long as the first advert was given to appear, so its absence means that it is not
        // shown twice on one day.
        game.Wait(15);
        Assert.False(game.IsOpen<UIPremiumDwarfPopup>());
        game.Restart(away: TimeSpan.FromDays(1));

        // Whoever closes a screen goes on with what it was for.
        var settings = game.Open<UISettings>();
        // A day later the advert is due again, but the open settings hold it back for the whole
        // wait.
        game.Wait(15);
        settings.OnClickClose();
        game.Wait(1.5);
        // Closing the settings does not release the advert at once; it is expected only after a
        // further pause.
        Assert.False(game.IsOpen<UIPremiumDwarfPopup>());
        game.Screen<UIPremiumDwarfPopup>(seconds: 15);
    }

    /// <summary>
    /// The three numbers are the levels expected of conductor, ranger and keeper after the
    /// purchase. The last package brings all three, the others one each.
    /// </summary>
    [Theory]
    [InlineData("gemsbasket", typeof(UIParkRangerDwarfInformation), 0, 1, 0)]
    [InlineData("gemschest", typeof(UIBeeKeeperDwarfInformation), 0, 0, 1)]
    [InlineData("gemsbarrow", typeof(UITripleDwarfInformation), 1, 1, 1)]
    public void Each_further_package_explains_and_brings_its_own_dwarfs(string package, Type page, int conductor, int ranger, int keeper)
    {
        using var game = Play.AfterTutorial(player => player.User.Level = 25, data: Play.WithAdverts);
        var advert = game.Screen<UIPremiumDwarfPopup>(seconds: 15);

        // The player has a park, but no monster plants whose dwarfs a conductor could lead.
        Assert.Equal(PremiumDwarfType.ParkRanger, advert.Data.DwarfType);
        game.ClickText("contest_continue", advert);
        // The ranger's advert is only the way into the shop; the package under test is picked
        // there by its ending.
        game.Click("Dwarf", game.Screen<UIPremiumShop>().FindAll<OfferEntryPayment>().Single(entry => entry.PackageName.EndsWith(package)));
        var information = game.Screen<UIConductorDwarfInformation>();
        // Screen accepts a page derived from the conductor's, so the exact type is checked on its
        // own.
        Assert.IsType(page, information);
        game.Snapshot(page.Name);

        game.Click("Buy", information);
        game.AssertShows($"com.tolvan.fernhollow.{package}".Translate(), game.Screen<UILocalStore>());
        game.PayInStore();
        game.SitThroughReward();

        // A dwarf that is absent counts as level 0, which lets the same three checks serve every
        // package.
        Assert.Equal(conductor, Submodule_MonsterPlants.Instance.ConductorDwarf?.Level ?? 0);
        Assert.Equal(ranger, SubModule_Park.Instance.WishingWell?.ParkRangerLevel ?? 0);
        Assert.Equal(keeper, SubModule_Bees.Instance.BeekeeperDwarf?.Level ?? 0);
    }

    [Fact]
    public void A_beginner_who_buys_a_dwarfs_package_is_not_refused()
    {
        // Starting without gems means that the 480 at the end cannot stem from an earlier balance.
        using var game = Play.AfterTutorial(OfferVerbs.Shopper(5, gems: 0), data: Play.WithAdverts);
        var shop = game.Open<UIPremiumShop>(new TabSystemPopupData { TabIndex = UIPremiumShop.PaymentTab });

        game.Click("Buy", shop.FindAll<OfferEntryPayment>().Single(entry => entry.PackageName.EndsWith("gemspot")));
        game.PayInStore();
        game.SitThroughReward();

        Assert.Equal(480, game.User.Money[CurrencyIds.Premium]);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(22)]
    public void A_start_brings_two_windows_at_most_and_the_next_one_that_evening_none_of_them_again(int level)
    {
        using var game = Play.AsShipped(
            player =>
            {
                player.StandAt(level);
                player.KnowAllLessons();
                OweGifts(player);
            },
            landscape: true,
            days: 16);
        // The absences follow one another in the same game, so the clock moves on by 1, then 2,
        // then 10 days.
        foreach (var days in new[] { 1, 2, 10 })
        {
            game.Restart(away: TimeSpan.FromDays(days));
            var first = CloseAll(game);
            Assert.InRange(first.Count, 1, 2);

            game.Restart();
            var second = CloseAll(game);
            Assert.InRange(second.Count, 0, 1);
            // The start that follows directly may bring one more window, but no type that the
            // first has shown.
            Assert.Empty(second.Intersect(first));
        }
    }

    [Fact]
    public void After_months_away_two_gifts_are_waiting_and_the_rest_comes_one_by_one_while_the_player_gardens()
    {
        using var game = Play.AsShipped(LateProfile.Arrange, landscape: true, days: 3);
        // The gifts are made due again for this start, since the profile was arranged for an
        // earlier one.
        game.Restart(OweGifts, away: TimeSpan.FromDays(98));
        // The order counts as well: first the bonus for the absence, then the daily gift.
        Assert.Equal([typeof(UIAbsenceBonus), typeof(UIDailyLogin)], CloseAll(game));

        var start = game.Clock.GetUtcNow();
        var opened = new List<(Type Screen, double Minute)>();
        // Runs during the waits below and notes each window with the minutes since the gifts were
        // closed.
        GameManager.PopUpModule.EventPopupOpened += popup => opened.Add((popup.GetType(), (game.Clock.GetUtcNow() - start).TotalMinutes));

        // Whoever is choosing fields to boost is not at rest.
        game.Click(MainUI.Instance.BoostFieldsButton);
        // Longer than the three minutes that must lie between windows, so it is the choosing of
        // fields that keeps them away.
        game.Wait(TimeSpan.FromMinutes(4));
        Assert.Empty(opened);
        BoostFieldsUI.Instance.Cancel();
        game.Screen<UIOfferCalender>().OnClickClose();
        while (game.Clock.GetUtcNow() - start < TimeSpan.FromMinutes(40))
        {
            // The longest drag is no rest, and neither is the moment after it.
            var before = opened.Count;
            // The count is taken before the drag and compared shortly after the release. Only the
            // longer wait that follows gives a window its chance.
            game.DragOn(TimeSpan.FromSeconds(50));
            game.Release();
            game.Wait(1.5);
            Assert.Equal(before, opened.Count);

            game.Wait(3);
            GameManager.PopUpModule.CloseAllPopups();
            game.Wait(1);
        }

        // First what is free today only, then the news, and last the offers.
        Assert.Equal([typeof(UIOfferCalender), typeof(UIContestNews), typeof(UIContestNews)], opened.Take(3).Select(window => window.Screen));
        // Zip with the sequence moved on by one pairs neighbours: a, b, c gives a-b and b-c. A
        // window at minute 6.5 after one at minute 4 would fail.
        Assert.All(opened.Zip(opened.Skip(1)), pair => Assert.True(pair.Second.Minute - pair.First.Minute >= 3, string.Join(", ", opened)));
        // Leaves out the three windows checked above and any news, so that the rest can be judged
        // as offers.
        var offers = opened[3..].FindAll(window => window.Screen != typeof(UINews));
        Assert.Contains(offers, window => window.Screen == typeof(UIPremiumDwarfPopup));
        // Removing repeated screens must change nothing, which means that no offer came twice.
        Assert.Equal(offers.DistinctBy(window => window.Screen), offers);
        // Offers keep ten minutes apart from each other, even if news came in between.
        Assert.All(offers.Zip(offers.Skip(1)), pair => Assert.True(pair.Second.Minute - pair.First.Minute >= 10, string.Join(", ", opened)));
    }

    [Fact]
    public void News_that_waits_for_the_way_back_from_town_waits_for_a_moving_hand_too()
    {
        using var game = Play.AsShipped(
            player =>
            {
                player.StandAt(22);
                player.KnowAllLessons();
            },
            landscape: true,
            days: 3);
        // The windows of the start are cleared first, so that news found later has come since.
        CloseAll(game);
        game.EnterTown();
        game.Wait(TimeSpan.FromMinutes(4));
        game.LeaveTown();
        for (var frame = 0; frame < 200; frame++)
        {
            // The position changes with each pass, even from 99 back to 0, so the hand never
            // rests.
            game.MoveTo(new Vector2(frame % 100, 0));
        }

        Assert.DoesNotContain(GameManager.PopUpModule.OpenedPopups, popup => popup is UIContestNews or UINews);
        // The same check as before, turned round: once the hand is still, the news has to come.
        game.Wait(3);
        Assert.Contains(GameManager.PopUpModule.OpenedPopups, popup => popup is UIContestNews or UINews);
    }

    /// <summary>
    /// Must be applied before a start, either while the profile is arranged or through Restart,
    /// because the start is what brings the gifts.
    /// </summary>
    private static void OweGifts(Player player)
    {
        player.State<PremiumState>().LastDailyGift = default;
        player.Blobs.Remove(OfferCalendarManager.BlobKey);
    }

    /// <summary>Takes the daily gift and closes whatever else a start brings, until nothing more comes.</summary>
    private static List<Type> CloseAll(Play game)
    {
        var closed = new List<Type>();
        // Ends after eight rounds without a window. After one is closed the counter goes on from
        // 1, so seven quiet rounds are then enough.
        for (var quiet = 0; quiet < 8; quiet++)
        {
            // The last of the open windows is handled first. The tutorial's overlay is passed
            // over, or it would be taken for a window to close.
            if (GameManager.PopUpModule.OpenedPopups.LastOrDefault(popup => popup is not UITutorialOverlay) is { } screen)
            {
                closed.Add(screen.GetType());
                // The daily gift is collected before its window is closed, with a pause for the
                // collecting to take effect.
                if (screen is UIDailyLogin)
                {
                    game.ClickText("Button_Collect_DailyLoginBonus");
                    game.Wait(1.5);
                }

                screen.OnClickClose();
                quiet = 0;
            }

            game.Wait(1);
        }

        return closed;
    }

    /// <summary>
    /// The overviews that contain the dwarfs are fetched around the purchase, once before it is
    /// booked and once after. In both orders each dwarf must end at level 1, neither lost nor added
    /// twice.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_dwarf_comes_once_whichever_answer_crosses_his_purchase(bool isWrittenBefore)
    {
        using var game = Play.AfterTutorial(player => player.User.Level = 25, data: Play.WithAdverts);
        game.ClickText("contest_continue", game.Screen<UIPremiumDwarfPopup>(seconds: 15));
        game.Click("Dwarf", game.Screen<UIPremiumShop>().FindAll<OfferEntryPayment>().Single(entry => entry.PackageName.EndsWith("gemsbarrow")));
        game.Click("Buy", game.Screen<UITripleDwarfInformation>());
        game.Screen<UILocalStore>();
        // Answers are slowed only in the case where the overviews are requested before the
        // payment.
        game.DelayAnswers(() => isWrittenBefore ? 3 : 0);
        game.Network.Intercept("mobile/directPay", (_, askServer) =>
        {
            // The server books the purchase first, so overviews fetched after this line are asked
            // for when the dwarfs already belong to the player.
            var booked = askServer();
            if (!isWrittenBefore)
            {
                FetchDwarfs();
                // Holds back the content of the purchase's answer for three seconds, which lets
                // the overviews overtake it.
                booked.Content = new LateContent(booked.Content, game.Clock, TimeSpan.FromSeconds(3));
            }

            return booked;
        });
        if (isWrittenBefore)
        {
            FetchDwarfs();
        }

        game.PayInStore();
        game.SitThroughReward();
        game.Wait(15);
        // The levels are nullable, so a dwarf that is missing fails the comparison just as one at
        // level 2 would.
        Assert.Equal(
            (1, 1, 1),
            (Submodule_MonsterPlants.Instance.ConductorDwarf?.Level, SubModule_Park.Instance.WishingWell?.ParkRangerLevel,
                SubModule_Bees.Instance.BeekeeperDwarf?.Level));

        // Starts three requests and waits for none of them; the answers arrive while the purchase
        // goes on.
        static void FetchDwarfs()
        {
            Submodule_MonsterPlants.Instance.GetSingingDwarfOverview();
            SubModule_Bees.Instance.GetBeeOverview();
            SubModule_Park.Instance.GetWishingWell();
        }
    }

    /// <summary>
    /// Returns a running game that the caller has to dispose. The before action runs after the
    /// first start and ahead of the restart, which is where answers can be prepared.
    /// </summary>
    private static Play InASale(int level, TimeSpan left, bool landscape = true, Action<Play>? before = null)
    {
        var game = Play.AfterTutorial(player => player.User.Level = level, landscape, data: Play.WithAdverts);
        before?.Invoke(game);
        // Stays away until just the wanted time is left: if the first sale ends in 100 hours and
        // 30 are to remain, the absence is 70 hours. The time asked for must therefore be shorter
        // than what the sale still has.
        game.Restart(away: GameManager.PaymentService.PaymentEvents.First().End - Time.UtcNow - left);
        game.Wait(5);
        return game;
    }
}
