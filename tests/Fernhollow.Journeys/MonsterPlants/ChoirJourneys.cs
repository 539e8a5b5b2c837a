/*
 * Plays monster and bee gardens through the game's own screens, and checks coins, boosts, sizes,
 * sounds and field states along the way. A journey starts in Begin, which opens the houses and
 * fills the wallet before it runs the journey's own arrangement; the verbs of ChoirVerbs then
 * enter a garden, place dwarfs and turn the crop. Stage and Audible look at the running game at
 * the moment they are read, so their answers change as gardens are entered and left. Where a ripe
 * crop is needed, it comes from a restart after s_growth away or from arranged dates.
 * AssertHarvestPaysShownSize then takes the size before the harvest and compares it with the pay.
 */
using Fernhollow.Engine.Audio;
using Fernhollow.Engine.Drawing;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Houses;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Journeys.Garden;
using Fernhollow.Journeys.Premium;
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Core;
using static Fernhollow.Journeys.MonsterPlants.ChoirVerbs;

namespace Fernhollow.Journeys.MonsterPlants;

public sealed class ChoirJourneys
{
    /// <summary>
    /// Time away that is enough to ripen the crops used here. Seven tenths of it, 84 of 120
    /// minutes, serves as a visit before the harvest.
    /// </summary>
    private static readonly TimeSpan s_growth = TimeSpan.FromHours(2);

    /// <summary>
    /// Looked up on each use, so a condition that is polled after a restart or a change of garden
    /// sees the present stage and not an earlier one.
    /// </summary>
    private static MonsterGardenStage Stage => MonsterGardenStage.Instance;

    /// <summary>
    /// A stem counts as audible when its channel stands at 0, the level that the theme also has
    /// while it plays. The bass is left out, so the rest can be compared with dwarf ids.
    /// Enum.GetValues sorts by value, which lets dwarfs 1 and 2 be compared as the sequence [1, 2].
    /// </summary>
    private static IEnumerable<int> Audible => Enum.GetValues<SoundNameDwarf>()
        .Where(stem => stem != SoundNameDwarf.Bass && Mixer.Current[$"{stem}"] == 0).Select(stem => (int)stem);

    [Theory, BothLayouts]
    public void A_bought_garden_is_cleared_at_rising_prices_and_a_dwarf_takes_his_place(bool landscape)
    {
        using var game = Begin(player => player.Grant(new RewardItem(RewardType.MonsterPlant, Carrot, 1)), landscape);
        game.Click(game.Visit<UIMonsterPlantHouse>(FeatureType.MonsterHouse).GardenButton);
        game.Screen<UIGardenSelection>();
        game.BuyTendedGarden(GardenType.Monster);
        game.EnterChoir(MonsterGarden);
        game.Snapshot("MonsterGarden-bought");

        // This array is taken before any clearing and keeps its fields when their state changes,
        // so stones[1] can still be used once it is free.
        var stones = FieldsWith(FieldBlockedState.BlockedStone);
        var coins = game.Coins;
        foreach (var stone in stones.Take(2))
        {
            game.Click(stone);
            var offer = game.Screen<UIMonsterEventPopUp>();
            game.Snapshot(nameof(UIMonsterEventPopUp));
            game.Click("Remove for coins", offer);
            game.Wait(2.5);
            game.Snapshot("MonsterGarden-clearing");
            // The next stone is clicked only when this one is gone, so the two purchases do not
            // overlap.
            game.WaitUntil(() => stone.FieldBlockedState == FieldBlockedState.NotBlocked);
        }

        // The two stones cost 900 and 2300, which makes 3200 together. The comparison is exact, so
        // a third charge or a second one for the same stone would show.
        Assert.Equal(coins - 900 - 2300, game.Coins);
        game.PlaceDwarf(stones[1], dwarfId: 1);

        // The second dwarf is idle, so planting asks first.
        game.Click(Stage.PlantField);
        game.ClickText("cancel", game.Screen<UIInfoPopup>());
        game.Restart();
        var garden = game.EnterChoir(MonsterGarden).Garden;
        // Two of the four stones are left after the restart, and the dwarf still stands on the
        // second cleared field.
        Assert.Equal((2, 1), (FieldsWith(FieldBlockedState.BlockedStone).Length, garden.DwarfOn(stones[1].FieldId)?.DwarfId));
        // The old field object dates from before the restart, so only its id is used to find the
        // field on the new stage.
        game.Click(Stage.Fields[stones[1].FieldId]);
        game.WaitUntil(() => !Submodule_MonsterPlants.Instance.SingingDwarfs.Exists(dwarf => dwarf.IsInUse));
    }

    [Theory, BothLayouts]
    public void A_plant_is_fed_sung_to_and_rained_on_and_pays_the_size_that_was_shown(bool landscape)
    {
        using var game = Begin(player => player.OwnChoir(MonsterGarden, 1, 2), landscape);
        var manager = game.EnterChoir(MonsterGarden);
        // Counted before planting, so the comparison below also proves that starting the crop
        // takes no carrots.
        var carrots = game.Stock(Carrot);
        game.TurnCrop();

        for (var meal = 1; meal <= 3; meal++)
        {
            game.Click(Stage.Display.SpendButton);
            game.WaitUntil(() => Stage.Display.AbortButton.Active);
            // Breaking off the meal as soon as the button shows saves time, and the totals below
            // prove that a meal broken off still counts in full.
            game.Click(Stage.Display.AbortButton);
        }

        // Three meals give 3 * 60 = 180 boosts and take 30 carrots.
        Assert.Equal((3 * 60, carrots - 30), (manager.Garden.Growth?.Boosts, game.Stock(Carrot)));
        Assert.False(Stage.Display.SpendButton.Interactable);
        game.WaitUntil(() => Stage.Fields[0].IsPinReady);
        game.Snapshot("MonsterGarden-growing");
        game.WaitUntil(() => Audible.SequenceEqual([1, 2]), what: "the two dwarfs' stems have joined the song");
        game.ClickAt(game.Find<Image>(picture => picture.Sprite?.Name == "pin", Stage.Fields[0]).WorldCenter);
        // A song worth 20 grows by a fifth to 24 for the favourite, so 180 becomes 204. The rain
        // below is then measured against 204.
        game.WaitUntil(() => manager.Garden.Growth?.Boosts == 180 + 24, what: "his favourite hears a fifth more");
        game.BuyStorm("Storm for gems");
        game.WaitUntil(() => manager.Garden.Growth?.Boosts > 204);
        game.Wait(1);
        game.Snapshot("MonsterGarden-rain");

        // The manager is fetched again after the restart, as the former one belongs to the session
        // that has ended.
        game.Restart(away: s_growth);
        manager = game.EnterChoir(MonsterGarden);
        game.Click(Stage.Fields[1]);
        game.Settle();
        game.Wait(3);
        // Only the clicked field has lost its pin; the click must not touch the other dwarf's.
        Assert.Equal((true, false), (Stage.Fields[0].IsPinReady, Stage.Fields[1].IsPinReady));
        game.Snapshot("MonsterGarden-ripe");
        AssertHarvestPaysShownSize(game, manager, coinsPerSize: 2);
        game.Wait(1.5);
        game.Snapshot("MonsterGarden-harvested");
        game.WaitUntil(() => !Audible.Any());
    }

    [Fact]
    public void A_dwarf_sent_away_again_before_the_answer_restarts_nothing()
    {
        using var game = Begin(player => player.OwnChoir(MonsterGarden, 1));
        game.EnterChoir(MonsterGarden);
        // With slow answers, the trip to town and the second click both fit in before the first
        // click has been answered.
        game.DelayAnswers(() => 3);
        game.Click(Stage.Fields[0]);
        game.Click(game.EnterTown().ToGardenButton);
        game.WaitUntilClosed<UICity>();
        game.Click(Stage.Fields[0]);
        // The longer limit of 10 seconds leaves time for the delayed answer to arrive before the
        // error is expected.
        game.ClickText("Button_OkayErrorPopup", game.Screen<UIError>(seconds: 10));
        // Placing the same dwarf again shows that play goes on after the error in the same
        // session.
        game.PlaceDwarf(Stage.Fields[0], dwarfId: 1);
    }

    [Fact]
    public void A_harvest_is_celebrated_after_the_level_that_it_brings()
    {
        using var game = Begin(player =>
        {
            player.OwnChoir(MonsterGarden, 1, 2);
            // One point short of the next level, so the harvest is sure to bring it. This relies
            // on Begin running the arrangement last, when the player's level is already set.
            player.User.Experience = player.Config.Levels[player.User.Level].NeededXp - 1;
        });
        game.EnterChoir(MonsterGarden);
        game.TurnCrop();
        game.Restart(away: s_growth);
        game.EnterChoir(MonsterGarden);
        game.TurnCrop();
        var levelUp = game.Screen<UILevelUp>();
        // While the level screen is open, no congratulation may exist yet; exactly one must follow
        // once it is closed.
        Assert.Empty(game.FindAll<Congratulation>());
        game.ClickText("Button_LevelUp", levelUp);
        game.WaitUntil(() => game.FindAll<Congratulation>() is [_]);
    }

    [Theory, BothLayouts]
    public void Under_the_conductor_a_dwarfs_new_level_counts_at_once_and_is_paid(bool landscape)
    {
        using var game = Begin(
            player =>
            {
                // Dwarfs 1 to FieldCount fill the whole garden, one on each field.
                player.OwnChoir(MonsterGarden, Enumerable.Range(1, ChoirGarden.FieldCount));
                player.Grant(new RewardItem(RewardType.Dirigent, 1, 7));
            },
            landscape);
        var manager = game.EnterChoir(MonsterGarden);
        game.TurnCrop();
        game.Minimise(s_growth * 0.7);
        game.WaitUntilPlaying();
        // Coming back may or may not leave a garden on show, so it is entered again only when
        // there is none.
        manager = ChoirManager.Shown ?? game.EnterChoir(MonsterGarden);
        game.Wait(2);
        game.Snapshot("MonsterGarden-choir");
        Assert.DoesNotContain(Stage.Fields, each => each.IsPinReady);

        // Size and stem level are noted before the visit, to measure the gain from the new level
        // and to check that the song returns at the same level.
        var (size, song) = (manager.CurrentSize, Mixer.Current[Channel.Stems]);
        var house = game.Visit<UISingingDwarfHouse>(FeatureType.DwarfHouse);
        game.Click(game.ScrollUntil<HelperHouseEntry>(house.Rows, row => row.Helper?.Id == 1).LevelUpButton);
        game.Settle();
        // In the house the theme plays and the stems are silent; back in the garden the two must
        // have changed places again.
        game.WaitUntil(() => (Mixer.Current[Channel.Theme], Mixer.Current[Channel.Stems]) == (0, MixerChannel.Silent));
        Assert.Equal(SoundNameBGM.Second, SoundManager.Instance.Theme);
        game.Click("Close", house);
        game.LeaveTown();
        // The same manager must survive the trip, so the gain below is measured on one object
        // without a reload.
        Assert.Same(manager, ChoirManager.Shown);
        Assert.InRange(manager.CurrentSize - size, 25, 60);
        Assert.Equal(SoundNameBGM.First, SoundManager.Instance.Theme);
        game.Wait(2);
        Assert.Equal((MixerChannel.Silent, song), (Mixer.Current[Channel.Theme], Mixer.Current[Channel.Stems]));

        game.Restart(away: s_growth);
        AssertHarvestPaysShownSize(game, game.EnterChoir(MonsterGarden), coinsPerSize: 2);
    }

    [Theory, BothLayouts]
    public void A_bee_flies_out_and_is_collected_and_the_honey_pays_the_size_that_was_shown(bool landscape)
    {
        using var game = Begin(
            player => player.Grant(
                [new(RewardType.Honey, FirstHoney, 1), .. player.Config.Bees.Keys.Select(bee => new RewardItem(RewardType.Bee, bee, 1))]),
            landscape);
        var house = game.Visit<UIHoneyHouse>(FeatureType.HoneyHouse);
        game.Snapshot(nameof(UIHoneyHouse));
        game.Click(game.Find<CropHouseEntry>(row => row.LockedButton.Active, house).LockedButton);
        var lesson = game.Screen<UISpecialQuestDetail>();
        game.AssertShows("Happy Bees", lesson);
        game.Click("Close", lesson);
        game.WaitUntilClosed<UISpecialQuestDetail>();
        game.Click(house.GardenButton);
        game.Screen<UIGardenSelection>();
        game.BuyTendedGarden(GardenType.Bee);
        var manager = game.EnterChoir(BeeGarden);
        game.PlaceDwarf(FieldsWith(FieldBlockedState.NotBlocked)[0], dwarfId: 5);
        // The quest bubble is held open for longer than the next steps take, so that the flying
        // text has something to avoid.
        MainUI.Instance.ShowQuestText(autoHideIn: 5);
        game.Wait(1);
        game.Click(MainUI.Instance.SummerRainButton);
        game.Wait(0.2);
        var speech = MainUI.Instance.QuestBubble.BubbleButton.WorldBounds;
        // The lower edge of the text must lie at or above the upper edge of the bubble, which
        // means that they do not overlap.
        Assert.InRange(game.Find<FlyingText>().WorldBounds.Min.Y, speech.Max.Y, float.MaxValue);
        game.Snapshot("BeeGarden-resting");
        game.TurnCrop();

        for (var click = 0; click < 2; click++)
        {
            // The bee is looked up anew on each poll, and a missing bee simply does not match the
            // pattern, so the wait goes on.
            game.WaitUntil(() => Stage.BeeHive.BeeOf(2) is { WantsClick: true });
            game.Snapshot("BeeGarden-working");
            game.Click(Stage.BeeHive.BeeOf(2)!);
            game.Settle();
        }

        game.Wait(8);
        // Two collected flights give 10 boosts in all, and after 8 seconds the bee still does not
        // ask for a third click.
        Assert.Equal((10, false), (manager.Garden.Growth?.Boosts, Stage.BeeHive.BeeOf(2)?.WantsClick));
        game.Snapshot("BeeGarden-cooldown");
        Assert.True(game.EnterTown().BeeSwarm.Active);

        game.Restart(away: s_growth);
        AssertHarvestPaysShownSize(game, game.EnterChoir(BeeGarden), coinsPerSize: 3);
        // Once the honey is harvested, the hive must be without its bees again.
        game.WaitUntil(() => Stage.BeeHive.BeeOf(1) is null);
    }

    [Theory, BothLayouts]
    public void The_beekeeper_drives_the_bees_and_no_garden_keeps_anything_of_the_one_before(bool landscape)
    {
        using var game = Begin(
            player =>
            {
                // Each garden gets dwarfs of its own, and the last gets none, so anything left
                // over from the garden before would stand out.
                player.OwnChoir(BeeGarden, 1, 2, 3);
                player.OwnChoir(BeeGarden + 1, 4);
                player.OwnChoir(MonsterGarden, 5);
                player.OwnChoir(MonsterGarden + 1);
                player.Grant(player.Config.Bees.Keys.Select(id => new RewardItem(RewardType.Bee, id, 1)));
                player.Grant(new RewardItem(RewardType.Beekeeper, 1, 1));
            },
            landscape);
        game.EnterChoir(BeeGarden);
        game.TurnCrop();
        game.Wait(4);
        game.Snapshot("BeeGarden-beekeeper");
        // With the beekeeper at work, no bee may wait for the player.
        Assert.DoesNotContain(game.FindAll<Bee>(), bee => bee.WantsClick);

        game.EnterChoir(BeeGarden + 1);
        // This garden's crop has not been started, so a bee here could only be left over from the
        // first garden.
        Assert.Null(Stage.BeeHive.BeeOf(1));
        Assert.Equal(SingingDwarfAnimationName.Idle, game.Find<DwarfFigure>(within: Stage.Fields[0]).Animation?.Name);
        foreach (var garden in new[] { MonsterGarden, MonsterGarden + 1 })
        {
            game.EnterChoir(garden);
            game.AssertShows("monstergarden_noplant".Translate(), Stage.Display.SpendButton);
            // Starting the crop gives the next garden something that it must not show: there, the
            // text for an empty bed is expected again.
            game.TurnCrop();
        }

        game.ListGardens(GardenType.Monster);
        game.Snapshot("UIGardenSelection-monster");
        game.Restart(away: s_growth);
        AssertHarvestPaysShownSize(game, game.EnterChoir(BeeGarden), coinsPerSize: 3);
    }

    [Fact]
    public void The_beekeeper_asks_for_the_honeys_flowers_until_the_player_has_sown_some()
    {
        using var game = Begin(player =>
        {
            player.OwnChoir(BeeGarden);
            // The same number, 4, is used as the id of the honey and as the id of the product that
            // is sown for it below.
            player.Grant(new RewardItem(RewardType.Beekeeper, 1, 1), new RewardItem(RewardType.Product, FirstHoney, 20));
        });
        // Noted before the bee garden is entered, so that the player's normal garden can be found
        // in the list later.
        var garden = GardenManager.Instance.ActualGardenId;
        var manager = game.EnterChoir(BeeGarden);
        game.TurnCrop();
        game.Wait(1);
        Assert.True(Asks());
        var size = manager.CurrentSize;

        game.Click(game.ScrollUntil<GardenEntry>(game.ListGardens(GardenType.Normal).Rows, row => row.GardenId == garden).ChangeGardenButton);
        game.WaitUntil(() => GardenManager.Instance.AreFieldsInPlay);
        FieldManager.ChangeSelectedProduct(FirstHoney);
        game.Work(game.Fields.First(field => field.IsFree));
        game.EnterChoir(BeeGarden);
        game.Wait(1);
        Assert.False(Asks());
        // The sown flowers must add at least 1 but may not more than double the size: from 40,
        // anything from 41 to 80 passes.
        Assert.InRange(manager.CurrentSize, size + 1, 2 * size);

        // Only bubbles below the beekeeper that are active in the scene count, so a hidden one is
        // no request.
        bool Asks() => game.FindAll<SpeechBubble>(Stage.BeeHive.Beekeeper).Exists(bubble => bubble.ActiveInScene);
    }

    [Fact]
    public void A_double_click_on_a_resting_dwarf_only_sends_him_away()
    {
        using var game = Begin(player => player.OwnChoir(MonsterGarden, 1, 2));
        var manager = game.EnterChoir(MonsterGarden);
        // The position is kept so that both clicks land on the same spot, even after the dwarf has
        // left it.
        var place = game.Hover(Stage.Fields[0]);
        game.ClickAt(place);
        game.WaitUntil(() => manager.Garden.DwarfOn(0) is null);
        game.ClickAt(place);
        game.Wait(1);
        // An empty field opens the dwarfs' house when clicked, so this proves that the second
        // click of the pair was not taken as a new one.
        Assert.False(game.IsOpen<UISingingDwarfHouse>());

        game.PlaceDwarf(Stage.Fields[0], dwarfId: 1);
    }

    [Fact]
    public void A_hasty_player_who_clicks_twice_and_leaves_in_the_middle_loses_nothing()
    {
        using var game = Begin(player =>
        {
            // The stump stands on field 2, the first one after the two dwarfs.
            player.OwnChoir(MonsterGarden, 1, 2).Blockers.Add(
                new(2, (int)FieldBlockedState.BlockedStump, MonsterGardenBlockerData.Stump, (int)FieldBlockedState.BlockedStump));
            player.OwnChoir(BeeGarden, 3);
        });
        game.EnterChoir(MonsterGarden);
        var coins = game.Coins;
        game.Click(Stage.Fields[2]);
        game.Click("Remove for coins", game.Screen<UIMonsterEventPopUp>());
        game.Click(Stage.Fields[2]);
        // Leaving at once means that the clearing has to finish while another garden is on show.
        game.EnterChoir(BeeGarden);
        game.TurnCrop();
        game.WaitUntil(() => Stage.BeeHive.BeeOf(1) is { WantsClick: true });
        game.Click(Stage.BeeHive.BeeOf(1)!);
        game.Click(Stage.BeeHive.BeeOf(1)!);
        game.EnterTown();
        game.LeaveTown();

        game.EnterChoir(MonsterGarden);
        // The stump was clicked twice but must be paid for once, with 600 coins.
        Assert.Equal((FieldBlockedState.NotBlocked, coins - 600), (Stage.Fields[2].FieldBlockedState, game.Coins));
        game.Click(Stage.Fields[1]);
        game.Settle();
        // Dwarf 2 has to be placed before planting, because an idle dwarf would bring up the
        // question and the two quick clicks would not reach the bed.
        game.PlaceDwarf(Stage.Fields[2], dwarfId: 2);
        game.Click(Stage.PlantField);
        game.Click(Stage.PlantField);
        game.Settle();
        game.Click(Stage.Display.SpendButton);
        // Feeding and the click on the dwarf are both left unfinished on purpose; the garden must
        // be usable when the player returns.
        game.Click(Stage.Fields[2]);
        game.EnterChoir(BeeGarden);
        game.EnterChoir(MonsterGarden);
        game.Wait(1);
        Assert.True(Stage.Display.SpendButton.Interactable);
        game.CompareBooks();
    }

    [Theory]
    [InlineData(1, 10)]
    [InlineData(3, 15)]
    public void A_camper_leaves_for_gems_or_for_money_and_joins_the_choir(int tentId, int dwarfId)
    {
        using var game = Begin(player => player.OwnChoir(MonsterGarden).Blockers.Add(
            new(0, tentId, MonsterGardenBlockerData.Tent, (int)FieldBlockedState.BlockedTent)));
        game.EnterChoir(MonsterGarden);
        game.Click(Stage.Fields[0]);
        var offer = game.Screen<UIMonsterBlockerOffer>();
        game.Snapshot($"{nameof(UIMonsterBlockerOffer)}-{tentId}");
        game.Click("Buy", offer);
        // Tent 1 is paid from the wallet after a confirmation. The other case goes through the
        // store and ends with the reward scene.
        if (tentId == 1)
        {
            game.ClickText("okay", game.Screen<UISimplePopup>());
        }
        else
        {
            game.PayInStore();
            game.SitThroughReward();
        }

        // Both conditions are needed, as the field must be free and its clearing must be over
        // before it can take a dwarf.
        game.WaitUntil(() => Stage.Fields[0] is { FieldBlockedState: FieldBlockedState.NotBlocked, IsEventClearing: false });
        // The arrangement never grants this dwarf, so finding him in the house proves that the
        // purchase brought him.
        game.PlaceDwarf(Stage.Fields[0], dwarfId);
    }

    [Fact]
    public void A_ripe_plant_waits_while_there_is_no_room_for_its_drops()
    {
        using var game = Begin(player =>
        {
            ((MonsterGardenData)player.OwnChoir(MonsterGarden)).Plant =
                new() { ProductId = Carrot, Level = 1, Start = player.Now - s_growth, End = player.Now };
            // The drops fill the storage up to its capacity, so the harvest of the plant, ripe
            // since its end is now, finds no room.
            player.Stock.AddDrops(Carrot, player.Config.OrderedStorage[Carrot][1].Capacity, player.Config.MonsterPlantDropType);
        });
        var manager = game.EnterChoir(MonsterGarden);
        // TurnCrop would not do here, as it waits for the garden's state to change, and this click
        // only brings up the message.
        game.Click(Stage.PlantField);
        game.ClickText("storageupgrade_flyingheader", game.Screen<UISimplePopup>());
        game.Click(game.Screen<UIStorageUpgrade>().BuyButton);
        game.WaitUntilClosed<UIStorageUpgrade>();
        AssertHarvestPaysShownSize(game, manager, coinsPerSize: 2);
    }

    /// <summary>
    /// The arrangement runs last and can therefore build on the level, the money and the 35 carrots
    /// given here.
    /// </summary>
    private static Play Begin(Action<Player> arrange, bool landscape = true) => Play.AfterTutorial(
        player =>
        {
            player.OpenChoirHouses();
            player.Wallet.Add(CurrencyIds.Money, 50_000);
            player.Wallet.Add(CurrencyIds.Premium, 200);
            player.Grant(new RewardItem(RewardType.Product, Carrot, 35));
            arrange(player);
        },
        landscape);

    private static MonsterGardenField[] FieldsWith(FieldBlockedState state) =>
        Array.FindAll(Stage.Fields, each => each.FieldBlockedState == state);

    /// <summary>
    /// Needs a ripe crop in the garden on show. Size, coins and product are read first, because the
    /// harvest changes them. A size of 120 at 2 coins each must add 240 coins and stand as the
    /// product's high score, so an earlier, bigger harvest of the same product would make this
    /// fail.
    /// </summary>
    private static void AssertHarvestPaysShownSize(Play game, ChoirManager manager, int coinsPerSize)
    {
        var size = manager.CurrentSize;
        var coins = game.Coins;
        var product = manager.Garden.Growth!.ProductId;
        game.TurnCrop();
        Assert.Equal((size, coins + (size * coinsPerSize)), (manager.Module.Crop(product)?.Highscore, game.Coins));
        game.CompareBooks();
    }
}
