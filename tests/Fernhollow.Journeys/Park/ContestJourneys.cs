/*
 * Plays contests of various kinds from their announcement to the collected reward, including what
 * happens below the level, without the pavilion and after the end. Most journeys begin with
 * `Start`, which fixes the kind of contest and the player's points; those about mini contests or
 * missing conditions call `Play.AfterTutorial` themselves. The news is read before other screens
 * are used, since it opens by itself over them. Time is moved with `Step` inside a running game or
 * with `Restart` for an absence, and points are then read through `ContestPoints`.
 */
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Dwarves.Wanderers;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Park.Decorations;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.Garden;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;
using Fernhollow.Server.Content;
using Fernhollow.Server.Core;
using Fernhollow.Server.Park.Contests;
using Fernhollow.Server.Premium;

namespace Fernhollow.Journeys.Park;

public sealed class ContestJourneys
{
    [Theory, BothLayouts]
    public void The_contest_gardens_harvests_score_and_survive_a_restart_and_thresholds_are_collected_in_order(bool landscape)
    {
        // Starting close to a threshold lets three harvests decide the outcome: 148 + 3 = 151.
        const int Before = 148;
        using var game = Start(ParkContestType.garden, Before, landscape);
        game.ReadEventNews(nameof(UIContestNews));
        EnterContestGarden(game);
        game.Work(game.Fields[..4]);
        game.Work(game.Fields[..2]);
        game.Step(TimeSpan.FromMinutes(9));
        game.Work(game.Fields[6..9]);
        game.Snapshot("garden-contest-growing");

        // The first fields have grown 9 minutes before the restart and 6.5 during it, 15.5
        // together, so growth has to go on while the client is away.
        game.Restart(away: TimeSpan.FromMinutes(6.5));
        EnterContestGarden(game);
        game.Work(game.Fields[..3]);
        game.Wait(1.5);
        game.Snapshot("garden-contest");
        Assert.Equal(Before + 3, game.ContestPoints);

        game.Click(PiggybankInfo.Instance);
        var (screen, coins) = (game.Screen<UIContestOverview>(), game.Coins);
        // `Single` demands that just one threshold can be collected, the one at 60, although the
        // points are enough for a second. That one is offered only once the first is taken.
        Assert.Equal(60, game.FindAll<EventSliderEntry>().Single(entry => entry.IsCollectable).Row.NeededPoints);
        game.CollectThreshold();
        game.Wait(2.5);
        game.Snapshot(nameof(UIContestOverview));
        game.CollectThreshold();
        // The balance was read before the first collection, so the 1500 coins are the sum of both
        // thresholds.
        Assert.Equal(coins + 1500, game.Coins);
        Assert.False(ContestManager.HasUncollectedContestReward());

        game.Wait(2);
        game.Click(screen.InformationButton);
        game.Screen<UIContestInformation>();
        game.Snapshot(nameof(UIContestInformation));
    }

    /// <summary>
    /// Starts at 150 points so that one harvest, hastened by a storm, leads on to two thresholds,
    /// the second of which asks for confirmation.
    /// </summary>
    [Fact]
    public void Rain_hastens_a_guild_contests_crop_and_guild_experience_is_only_given_up_on_request()
    {
        using var game = Start(ParkContestType.guild, 150, arrange: player =>
        {
            player.Unlock(FeatureType.Summerrain);
            player.User.BoostFields = 1;
        });
        game.ReadEventNews();
        EnterContestGarden(game);
        // Adding zero of a product is an update with nothing to add; the storage and boost buttons
        // have to stay off in the contest garden even after it.
        SubModule_Product.Instance.AddProductAmount(1, 0);
        Assert.False(MainUI.Instance.StorageButton.Enabled || MainUI.Instance.BoostFieldsButton.Active);
        game.Work(game.Fields[0]);
        game.Step(TimeSpan.FromMinutes(12));
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Summerrain);
        game.BuyStorm("Storm for rainbow coins");
        // The wait asks for `EventAllowed` as well as the finished crop, so the harvest is not
        // clicked while events are held back.
        game.WaitUntil(() => game.Fields[0].FieldState == FieldState.Finished && EventManager.EventAllowed);
        game.Work(game.Fields[0]);
        Assert.Equal(151, game.ContestPoints);

        game.Visit<UIContestOverview>(FeatureType.ParkContests);
        game.CollectThreshold();
        game.CollectThreshold();
        // The second threshold opens a prompt instead of paying at once, and the reward counts as
        // collected only after the prompt is accepted.
        game.ClickText("lastproduct_accept", game.Screen<UISimplePopup>());
        game.WaitUntil(() => !ContestManager.HasUncollectedContestReward());
    }

    [Theory, BothLayouts]
    public void Contest_decorations_are_bought_or_won_and_bear_pins_that_are_clicked_or_swept(bool landscape)
    {
        using var game = Start(ParkContestType.park, 141, landscape, player => player.Wallet.Add(CurrencyIds.Money, 10_000));
        game.ReadEventNews();
        // The piece is the first in the config's order that belongs to the running contest, so the
        // journey keeps working when another contest's data is used.
        var cheapest = ConfigManager.Config.ParkContestDecoration.Values
            .First(piece => piece.ContestId == ContestManager.GetActiveContest()!.Id);
        game.EnterPark();
        game.Click(game.ParkHud.ShopButton);
        game.Screen<UIDecorationShop>();
        game.Snapshot("UIDecorationShop-contest");
        game.BuyDecoration(cheapest.Name, 3);
        game.TakeFromStore(cheapest.Name);
        foreach (var (x, y) in new[] { (1, 3), (3, 1), (8, 2) })
        {
            game.ClickCell(x, y);
            game.ApplyPlacement();
        }

        game.Wait(2);
        var pins = game.FindAll<EventPin>().ConvertAll(pin => pin.CollectButton);
        // Freshly placed pieces have nothing to collect. The pins are kept in a list and checked
        // again once the piece's cooldown has passed, with two seconds to spare.
        Assert.DoesNotContain(pins, pin => pin.Active);
        game.Step(TimeSpan.FromSeconds(cheapest.Cooldown + 2));
        game.WaitUntil(() => pins.TrueForAll(pin => pin.IsUsable));
        game.Click(pins[1]);
        game.Wait(3);
        game.Snapshot("Park-contest", ParkStage.Instance.View);
        var countdown = game.Find<ContestCountdown>();
        // The topmost object at the countdown's centre has to be the countdown itself, so nothing
        // in the park covers it.
        Assert.Same(countdown, Scene.HitFirst(countdown.WorldCenter));
        var focus = ParkStage.Instance.View.Focus;
        // One pin has been clicked, and the drag now sweeps over the other two. The focus is
        // remembered first, because the same gesture must collect without moving the park's view.
        game.DragOver([pins[0], pins[2]]);
        game.Settle();
        // Three pins pay `PointsAmount` each on top of the starting 141, whether clicked or swept.
        Assert.Equal((141 + (3 * cheapest.PointsAmount), focus), (game.ContestPoints, ParkStage.Instance.View.Focus));

        // The server's progress is set to collected up to 80 during the restart, so the next
        // threshold to take is the one that awards a decoration.
        game.Restart(player => player.Contests.Progress.Set(player.Contests.Progress[0] with { Collected = 80 }));
        game.Wait(8);
        Assert.False(game.IsOpen<UIContestNews>());
        game.Visit<UIContestOverview>(FeatureType.ParkContests);
        game.Snapshot("UIContestOverview-park");
        game.CollectThreshold();
        var won = SubModule_Park.Instance.Inventory.GetItem(cheapest.Id + 2, ParkDecorationType.contestdecoration);
        // A won piece is stored without counting as bought, so it does not use up what the player
        // may still buy.
        Assert.Equal((1, 0), (won.AmountStored, won.AmountBought));
        // The decoration has to come straight from the threshold, so the server must not have
        // logged a booster for it.
        Assert.Empty(game.OnServer(player => player.State<BoosterLog>().Boosters));
    }

    /// <summary>
    /// The three cases are a park and a guild contest one level too low, and a guild contest at the
    /// right level with the pavilion. Only the last brings news, but none of them has decorations
    /// to offer.
    /// </summary>
    [Theory]
    [InlineData(ParkContestType.park, -1)]
    [InlineData(ParkContestType.guild, -1)]
    [InlineData(ParkContestType.guild, 0)]
    public void Whoever_is_below_the_contests_level_hears_only_of_that_and_the_shop_tells_what_it_lacks(ParkContestType kind, int levelsMore)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                // `JoinContest` sets the level, so the shift by `levelsMore` has to come after it
                // or it would be overwritten.
                player.JoinContest(hasPavilion: levelsMore == 0);
                player.User.Level += levelsMore;
            },
            data: ContestVerbs.Only(kind));
        if (levelsMore == 0)
        {
            game.ReadEventNews();
        }

        game.Wait(10);
        Assert.False(game.IsOpen<UIContestNews>());
        game.EnterPark();
        Assert.Empty(game.FindAll<ContestCountdown>());
        game.Click(game.ParkHud.ShopButton);
        var shop = game.Screen<UIDecorationShop>();
        game.Click(shop.Filter.ExpandButton);
        game.Click("ContestDecoration".Translate(), shop.Filter);
        // The level is the reason named first: at -1 the shop speaks of the level even for a guild
        // contest, and only at 0 does it say that the contest has no decorations.
        game.AssertShows((levelsMore < 0 ? "Contest_Locked_By_Level" : "Contest_Without_Decorations").Translate(), shop);
        game.Snapshot($"UIDecorationShop-{kind}{levelsMore}");
    }

    [Fact]
    public void A_triple_booster_scores_three_times_and_without_the_pavilion_the_bar_leads_to_its_donation()
    {
        using var game = Play.AfterTutorial(
            player => player.JoinContest(hasPavilion: false), data: ContestVerbs.Only(ParkContestType.booster));
        game.ReadEventNews();
        PaymentManager.Instance.BuyPremiumOffer("0ffe40000000000000001306", CurrencyIds.Premium, 3);
        game.Screen<UIOpenBooster>();
        // The player starts with no points and buys three boosters in one purchase, so 30 points
        // make 10 for each.
        Assert.Equal(30, game.ContestPoints);

        game.ClickThrough(game.Screen<UIOpenBooster>());
        // The coin bar is brought up for the contest by hand, so that there is something to click.
        // Without the pavilion the click ends at its donation rather than at the contest's
        // overview.
        PiggybankInfo.Instance.AddCoins(default, 1, ContestManager.GetActiveContest());
        game.Wait(1.5);
        game.Click(PiggybankInfo.Instance);
        Assert.Equal(FeatureType.ParkContests, game.Screen<UIDonation>().Data.Feature);
    }

    [Fact]
    public void A_friends_coins_score_in_a_friendship_contest()
    {
        using var game = Start(ParkContestType.friendship);
        game.Friend("Bob", FeatureType.Park);
        game.ReadEventNews();
        // The collecting is paid in premium currency, which `Start` provides with its 200. The
        // points are awaited because they follow the collection, and they come to twice the
        // visit's limit.
        SubModule_Park.Instance.CollectAll(CurrencyIds.Premium, ConfigManager.Config.VisitParkCollectAllAmount);
        game.WaitUntil(() => game.ContestPoints == 2 * ConfigManager.Config.VisitParkCollectCurrencyLimit);
    }

    [Fact]
    public void A_monster_plant_scores_by_its_growing_time()
    {
        using var game = Start(ParkContestType.monsterplant, arrange: OwnMonsterGarden);
        game.ReadEventNews();
        GrowMonsterPlant(game);
        Assert.InRange(game.ContestPoints, 24, 100);
    }

    /// <summary>
    /// Level 9 is enough for this mini contest; the level cases below use 8 for the same kind and
    /// expect no news.
    /// </summary>
    [Fact]
    public void A_mini_contest_is_announced_and_raises_a_harvests_experience()
    {
        using var game = Play.AfterTutorial(player => player.User.Level = 9, data: ContestVerbs.OnlyMini(ParkContestType.minibiome));
        game.ReadEventNews("UIContestNews-mini");
        // Experience is read after the news and before planting, so the difference holds the whole
        // turn of one crop: its configured experience plus 1.
        var before = game.User.Experience;
        game.Grow(game.Fields.First(field => field.IsFree));
        game.Wait(3);
        Assert.Equal(ConfigManager.Config.Products[ChoirVerbs.Carrot].HarvestXp + 1, game.User.Experience - before);
    }

    [Theory]
    [InlineData(ParkContestType.minicustomer, 5, true)]
    [InlineData(ParkContestType.minibiome, 8, false)]
    [InlineData(ParkContestType.minimonsterplant, 14, false)]
    public void A_mini_contest_is_announced_to_those_who_can_take_part(ParkContestType kind, int level, bool isAnnounced)
    {
        using var game = Play.AfterTutorial(player => player.User.Level = level, data: ContestVerbs.OnlyMini(kind));
        if (isAnnounced)
        {
            game.ReadEventNews();
        }

        // The wait serves both outcomes: an unannounced contest must stay silent for ten seconds,
        // and one already read must not open again.
        game.Wait(10);
        Assert.False(game.IsOpen<UIContestNews>());
    }

    [Fact]
    public void A_mini_contest_raises_a_monster_plants_price()
    {
        // Plays the same crop twice, with the mini contest and with unchanged data, and compares
        // the earnings. The cast keeps the fraction, which integer division would cut to 1; the
        // range allows for a raise of about a quarter.
        Assert.InRange((double)Earned(ContestVerbs.OnlyMini(ParkContestType.minimonsterplant)) / Earned(null), 1.24, 1.27);

        static long Earned(Func<GameData, GameData>? data)
        {
            using var game = Play.AfterTutorial(OwnMonsterGarden, data: data);
            if (data is not null)
            {
                game.ReadEventNews();
            }

            var coins = game.Coins;
            GrowMonsterPlant(game);
            return game.Coins - coins;
        }
    }

    [Fact]
    public void A_contest_that_ends_over_its_garden_scores_no_more_and_its_garden_is_gone_after_a_restart()
    {
        using var game = Start(ParkContestType.garden, 60);
        // The absence is computed from the contest's own end, so the client returns five minutes
        // before it whatever the current date is.
        game.Restart(away: ContestManager.GetActiveContest()!.End - Time.UtcNow - TimeSpan.FromMinutes(5));
        game.ReadEventNews();
        EnterContestGarden(game);
        game.Work(game.Fields[0]);
        // Sixteen minutes carry the crop about eleven minutes past the end. The harvest still
        // clears the field, but the points stay at 60.
        game.Step(TimeSpan.FromMinutes(16));
        game.Work(game.Fields[0]);
        Assert.Equal((60, true), (game.ContestPoints, game.Fields[0].IsFree));

        Assert.True(game.EnterTown().Building(FeatureType.ParkContests).Marker.Active);
        game.Visit<UIContestOverview>(FeatureType.ParkContests);
        // A threshold reached in time can still be collected after the end, and the marker in town
        // points to it until then.
        game.CollectThreshold();
        Assert.False(ContestManager.HasUncollectedContestReward());

        game.Restart(away: TimeSpan.FromDays(90));
        Assert.IsNotType<ContestGardens>(GardenManager.Instance.ActiveKind);
    }

    [Theory, BothLayouts]
    public void Cashback_is_paid_once_after_the_end_and_then_the_coming_contests_are_listed(bool landscape)
    {
        // The 56 can be paid because `Start` adds 200 premium before it runs this arrangement.
        using var game = Start(ParkContestType.cashback, 0, landscape, player => player.Wallet.Pay(CurrencyIds.Premium, 56));
        game.ReadEventNews();
        var dwarf = RandomDwarfManager.Instance.SpawnDwarf(SpawnObject.All.Single(kind => kind.ObjectType is SpawnObjectType.Cashback));
        game.Wait(2);
        game.Click(Assert.IsType<RandomCashbackDwarf>(dwarf).Button);
        game.ReadEventNews();
        PaymentManager.Instance.BuyPremiumOffer("0ffe40000000000000001303", CurrencyIds.Premium, 1);
        game.ClickThrough(game.Screen<UIOpenBooster>());
        UIPremiumShop.Open(UIPremiumShop.PaymentTab);
        game.Screen<UIPremiumShop>();
        game.Snapshot("UIPremiumShop-cashback");
        game.Click<CashbackBanner>();
        // While the contest runs, the overview shows the cashback but does not let it be taken,
        // and it does not count as an uncollected reward.
        Assert.False(game.Screen<UIContestOverview>().CashbackButton.Interactable || ContestManager.HasUncollectedContestReward());

        var screen = ComeBack(game, TimeSpan.FromDays(5));
        var gems = game.User.Money[CurrencyIds.Premium];
        game.Snapshot("UIContestOverview-cashback");
        Assert.True(ContestManager.HasUncollectedContestReward());
        game.Click(screen.CashbackButton);
        game.Settle();
        Assert.False(ContestManager.HasUncollectedContestReward());
        // The gems were read after the restart and before the click, so the 7 are the payout
        // alone. The button going dead is what keeps the payout from happening twice.
        Assert.Equal((gems + 7, false), (game.User.Money[CurrencyIds.Premium], screen.CashbackButton.Interactable));

        ComeBack(game, TimeSpan.FromHours(40));
        // The count is taken before the toggle is changed, because the assertion below is about
        // the difference and not about how many contests are listed.
        var planned = PlannedReminders(game);
        game.Click(game.FindAll<ContestNotificationEntry>()[1].Toggle);
        game.Snapshot("UIContestOverview-coming");
        // A restart without any absence shows that the switched-off row was saved: the first entry
        // stays on, the second stays off, and two reminders fewer are planned.
        ComeBack(game, TimeSpan.Zero);
        Assert.Equal([true, false], game.FindAll<ContestNotificationEntry>()[..2].Select(row => row.Toggle.IsOn));
        Assert.Equal(planned - 2, PlannedReminders(game));
    }

    private static void OwnMonsterGarden(Player player)
    {
        player.OpenChoirHouses();
        player.OwnChoir(ChoirVerbs.MonsterGarden);
        player.Grant(new RewardItem(RewardType.Product, ChoirVerbs.Carrot, 40));
    }

    /// <summary>
    /// Turns the crop twice with 2.1 hours between, once to start it and once to harvest. It has to
    /// begin with a free garden, or the first turn would not plant.
    /// </summary>
    private static void GrowMonsterPlant(Play game)
    {
        game.EnterChoir(ChoirVerbs.MonsterGarden);
        game.TurnCrop();
        game.Step(TimeSpan.FromHours(2.1));
        game.TurnCrop();
    }

    /// <summary>
    /// Counts reminders while the app is out of focus, as when a player leaves it, and gives the
    /// focus back before returning so that the game can go on. Only titles with the cashback
    /// contest's name count.
    /// </summary>
    private static int PlannedReminders(Play game)
    {
        game.Host.SetFocus(false);
        var planned = PushNotificationManager.Instance.Notifications.Scheduled
            .Count(due => due.Title.Contains("Contest_cashback".Translate()));
        game.Host.SetFocus(true);
        return planned;
    }

    /// <summary>
    /// Returns after an absence and opens the contest overview. The six seconds let popups appear
    /// first, since closing them too early would leave a later one over the building to be visited.
    /// </summary>
    private static UIContestOverview ComeBack(Play game, TimeSpan away)
    {
        game.Restart(away: away);
        game.Wait(6);
        GameManager.PopUpModule.CloseAllPopups();
        game.Wait(1);
        return game.Visit<UIContestOverview>(FeatureType.ParkContests);
    }

    /// <summary>
    /// Opens a game in which only contests of one kind run. `arrange` comes last, so it can spend
    /// the 200 premium or change what `JoinContest` has set; points default to 0 and the pavilion
    /// is present.
    /// </summary>
    private static Play Start(
        ParkContestType kind, int points = 0, bool landscape = true, Action<Player>? arrange = null) => Play.AfterTutorial(
        player =>
        {
            player.JoinContest(points);
            player.Wallet.Add(CurrencyIds.Premium, 200);
            arrange?.Invoke(player);
        },
        landscape,
        data: ContestVerbs.Only(kind));

    /// <summary>
    /// Switches to the garden whose id equals the active contest's, so it needs a running contest.
    /// The closed list is not enough to go on: fields may be worked only once they are in play and
    /// the active kind is the contest's.
    /// </summary>
    private static void EnterContestGarden(Play game)
    {
        game.Click(MainUI.Instance.ChangeGardenButton);
        var list = game.Screen<UIGardenSelection>();
        var entry = game.ScrollUntil<GardenEntry>(list.Rows, row => row.GardenId == ContestManager.GetActiveContest()!.Id);
        game.Click(entry.ChangeGardenButton);
        game.WaitUntilClosed<UIGardenSelection>();
        game.WaitUntil(() => GardenManager.Instance is { AreFieldsInPlay: true, ActiveKind: ContestGardens });
    }
}
