/*
 * Checks how rewards and needs are looked up by kind and id, shown on tiles, in the reward screen
 * and by the chest, and credited to the player. The game and its server each keep a player of
 * their own, so a journey that pays something out does it on both. The Reward helper builds most
 * of the descriptions used here, and a game is started before any is built. Two journeys run on
 * data altered by WithAQuietTown, which hides one feature from the rewards.
 */
using Fernhollow.Engine.Drawing;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Config.Display;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Quests.Special;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Content;
using Fernhollow.Server.Quests;

namespace Fernhollow.Journeys.Ui;

public class RewardJourneys
{
    /// <summary>
    /// Turns the id into text, so a number or a word can be given, and an enum value has to be cast
    /// to int first. A lookup that yields null fails the assertion here, so a journey that expects
    /// null calls GetRewardData itself.
    /// </summary>
    private static RewardData Reward(RewardType type, object id, int amount) =>
        Assert.IsAssignableFrom<RewardData>(RewardData.GetRewardData(type, $"{id}", amount));

    [Fact]
    public void Monster_plants_honeys_and_snail_productions_are_found_by_their_product()
    {
        using var game = Play.AfterTutorial();
        var config = ConfigManager.Config;
        var (plant, honey, production) =
            (config.MonsterPlants.Values.Last(), config.Honeys.Values.Last(), config.SnailProductions.Values.Last());
        (RewardType Reward, NeededType Need, int ProductId, Sprite? Icon)[] cases =
        [
            (RewardType.MonsterPlant, NeededType.MonsterPlant, plant.ProductId, plant.ProductIcon),
            (RewardType.Honey, NeededType.Honey, honey.ProductId, honey.ProductIcon),
            (RewardType.SnailProduction, NeededType.Production, production.ProductId, production.ProductIcon),
        ];

        // Each case is looked up by the id of its product and compares three pictures at once:
        // that of the reward, that of the need, and that of a need for product 404, which has to
        // be null instead of an exception.
        Assert.All(cases, each => Assert.Equal(
            (each.Icon, each.Icon, null),
            (RewardData.Of(new(each.Reward, each.ProductId, 1)).RewardSprite, NeededData.Of(new(each.Need, each.ProductId, 1)).NeededSprite,
                NeededData.Of(new(each.Need, 404, 1)).NeededSprite)));
    }

    [Fact]
    public void A_purchase_credits_currencies_first_and_announces_its_plants_once()
    {
        using var game = Play.AfterTutorial();
        // Two plants, so that an announcement for each one would be heard twice and fail the
        // comparison.
        var plants = ConfigManager.Config.Products.Values.Where(product => product.IsPremium).Take(2);
        var answer = new PremiumBuyResponseData
        {
            BoostField = new() { ["1"] = 1 },
            Currencies = new() { [CurrencyIds.Money] = 5 },
            PremiumProducts = plants.ToDictionary(plant => plant.Id, _ => 3),
        };
        // All three listeners write to one list, which therefore shows both the order of the
        // events and how often each was raised. The plants are counted at the moment of their
        // event, so "2 plants" also proves that both licenses were in place by then.
        List<string> heard = [];
        GameManager.SaveModule.SubModulePlayer.OnCurrencyChange += (_, _) => heard.Add("coins");
        PaymentManager.Instance.OnPremiumPlantBought += () => heard.Add($"{game.User.PlantLicense.Count} plants");
        PaymentManager.Instance.OnBoostFieldsAdded += () => heard.Add("boost");

        game.OnServer(player => player.Grant(answer.Rewards()));
        PaymentManager.Instance.AddPremiumOfferReward(answer);

        Assert.Equal(["coins", "2 plants", "boost"], heard);
    }

    [Fact]
    public void Both_sides_hold_the_same_of_a_need_and_a_race_track_counts_without_its_level()
    {
        using var game = Play.AfterTutorial(player => player.User.Level = 3);
        // The need asks for level 5 while the player is at 3. Both sides have to report the 3 that
        // is held, not the 5 that is asked for.
        var level = new NeedItem(NeededType.Level, 0, 5);
        var race = new DataSnailQuests { NeededRaceTrack = 1, NeededTrackHighscore = 40 };

        Assert.Equal((3, 3), (NeededData.Of(level).Held, game.OnServer(player => player.QuestRules.Held(level, counters: null))));
        // The track and its highscore yield no entry among the needs. The highscore of 40 becomes
        // the amount that the progress counts up to.
        Assert.Equal((0, 40), (race.GetNeededData().Count, race.GetProgress().NeededAmount));
    }

    [Fact]
    public void The_builder_gives_each_kind_its_id_amount_and_picture()
    {
        using var game = Play.AfterTutorial(data: WithAQuietTown);
        (RewardType Kind, string Id, string Expected)[] cases =
        [
            (RewardType.Xp, "unread", "Xp 9002 7 icon_9002"),
            (RewardType.Garden, "3", "Garden 3 1 icon_9003"),
            (RewardType.PremiumProduct, "13", "Product 13 7 Icon_Artichoke"),
            (RewardType.FeatureUnlock, "9", "FeatureUnlock 9 0 Feature_Bank"),
            (RewardType.AccountUpgrades, "friendsUpgrade", "AccountUpgrades 0 7 Icon_Mehr_Freunde"),
            (RewardType.Dwarf, "2", "Dwarf 2 7 Dwarf"),
        ];
        // Each kind is given the amount 7, but a garden comes out as 1 and a feature as 0. Xp
        // ignores its id and takes 9002, a premium product turns into a plain Product, and the
        // word "friendsUpgrade" becomes the number 0.
        foreach (var (kind, id, expected) in cases)
        {
            var reward = Reward(kind, id, 7);
            // Keeps what follows the last slash of the picture's name. A missing picture gives an
            // empty text, which fails the comparison below with the rest of the reward in view.
            var picture = reward.RewardSprite?.Name.Split('/')[^1];
            Assert.Equal(expected, $"{reward.RewardType} {reward.RewardId} {reward.RewardAmount} {picture}");
        }

        var upgrade = Reward(RewardType.AccountUpgrades, "friendsUpgrade", 7);
        // The server is given the upgrade by number and the game by its description, with the same
        // amount, and both have to end at 7.
        game.OnServer(player => player.Grant([new(RewardType.AccountUpgrades, (int)AccountUpgrades.FriendsUpgrade, upgrade.RewardAmount)]));
        PlayerManager.Instance.AddReward(upgrade);
        Assert.Equal((7, 7), (game.User.MaxRelationships, game.OnServer(player => player.User.MaxRelationships)));

        // The error is allowed before the lookup that logs it. A kind without a description and an
        // unknown decoration give null, whereas an unknown product throws from its lookup and a
        // word in place of a currency's number throws from parsing.
        game.AllowErrors("RewardData not found for type: UpgradeCards");
        Assert.False(Reward(RewardType.FeatureUnlock, (int)FeatureType.City, 1).ShowInRewards);
        Assert.Null(RewardData.GetRewardData(RewardType.UpgradeCards, "1", 1));
        Assert.Null(RewardData.GetRewardData(RewardType.ContestDecoration, "77", 1));
        Assert.Throws<KeyNotFoundException>(() => Reward(RewardType.Product, 777, 1));
        Assert.Throws<FormatException>(() => Reward(RewardType.Currency, "coins", 1));
    }

    [Fact]
    public void Every_reward_and_need_of_the_data_has_its_picture_and_texts()
    {
        using var game = Play.AfterTutorial();
        var config = ConfigManager.Config;
        Model.Quests.Config.DataQuestBase[] quests = [.. config.Quests.Values, .. config.DailyQuests.Values];
        var tile = new RewardEntry();

        // The fixture fails on any missing text or picture.
        var rewards = config.Levels.Values.SelectMany(level => level.GetRewardData())
            .Concat(quests.SelectMany(quest => quest.GetRewardData()));
        // The query is lazy, so the descriptions are built while this loop runs, and a faulty id
        // in the data would surface here. Rewards that are not for show are left out.
        foreach (var reward in rewards.Where(reward => reward.ShowInRewards))
        {
            tile.SetToReward(reward, useAnimation: false, playSound: false);
            Assert.NotNull(reward.RewardSprite);
        }

        Assert.All(quests.SelectMany(quest => quest.GetNeededData()), need => Assert.NotNull(need.NeededSprite));
    }

    [Theory, BothLayouts]
    public void The_reward_screen_explains_a_tile_for_a_moment_and_calls_back_once(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var calls = 0;
        var screen = game.Open<UIRewardPopup>(new RewardPopupData
        {
            HeaderText = "A fine harvest",
            DescriptionText = "The neighbours left this at your gate.",
            ButtonText = "Thank you",
            ButtonMethod = () => calls++,
            RewardData =
            [
                Reward(RewardType.Currency, 9000, 1500), Reward(RewardType.Seeds, 4, 1500), Reward(RewardType.Xp, 0, 40),
                Reward(RewardType.ProductUnlock, 5, 10), Reward(RewardType.Product, 14, 3), Reward(RewardType.Avatar, 4, 1),
                Reward(RewardType.FeatureUnlock, 9, 0), Reward(RewardType.Garden, 2, 1),
            ],
        });
        var tiles = game.FindAll<RewardEntry>(screen);
        // The texts follow the order of the rewards above. Coins are grouped as "1,500" but seeds
        // are not, an avatar shows a word, and unlocks and gardens show no amount, even where 10
        // was given.
        Assert.Equal(["1,500", "1500", "40", "", "3", "Portrait", "", ""], tiles.Select(tile => tile.AmountText));
        Assert.Same(tiles[4], Assert.Single(tiles, tile => game.FindAll<Button_PremiumPlant>(tile).Count > 0));

        game.Click(tiles[0]);
        game.Wait(1);
        game.AssertShows("Coins buy");
        game.Snapshot(nameof(UIRewardPopup));
        // The explanation still stands after 1 second and has to be gone by 2.3.
        game.Wait(1.3);
        Assert.Empty(game.FindAll<Tooltip>());

        // A second click takes the explanation away. It is gone after 0.4 seconds, well before it
        // would have run out by itself.
        game.Click(tiles[1]);
        game.Click(tiles[1]);
        game.Wait(0.4);
        Assert.Empty(game.FindAll<Tooltip>());

        game.Click("Thank you");
        // Closes the screen once more while the click on its button is still closing it, which
        // must not run the button's method again.
        screen.OnClickClose();
        game.WaitUntilClosed<UIRewardPopup>();
        Assert.Equal(1, calls);

        game.Open<UIRewardPopup>(screen.Data with { RewardData = [.. Enumerable.Repeat(screen.Data.RewardData[0], 30)] });
        game.Wait(0.5);
        game.Snapshot("many-rewards");
    }

    [Fact]
    public void A_chest_throws_what_is_for_show_can_be_restarted_and_vanishes()
    {
        using var game = Play.AfterTutorial(data: WithAQuietTown);
        var (chest, events) = (game.Add(new ChestAnimation { SortingOrder = SortingOrders.Popups }), new List<string>());
        RewardData[] rewards =
        [
            Reward(RewardType.Currency, 9001, 5),
            Reward(RewardType.FeatureUnlock, (int)FeatureType.City, 0),
            Reward(RewardType.ProductUnlock, 3, 1),
        ];
        // Counts what was thrown out when the chest begins to close: two of the three rewards,
        // since City is not for show.
        chest.OnChestClosing += () => events.Add($"closing after {game.FindAll<ChestReward>().Count}");

        chest.ResetChest(rewards, () => events.Add("dropped run"));
        game.Wait(0.4);
        game.Snapshot("chest-closed");
        game.Wait(1.75);
        game.Snapshot(nameof(ChestAnimation));
        // Restarts the chest 2.15 seconds into its first run. Neither the callback nor the closing
        // of that run may be heard afterwards, so the list holds just the two entries of the
        // second.
        chest.ResetChest(rewards, () => events.Add("closed"));
        game.WaitUntil(() => !chest.Active, 5);

        Assert.Equal(["closing after 2", "closed"], events);
    }

    [Fact]
    public void A_tile_multiplies_a_premium_product_and_rejects_what_it_cannot_show()
    {
        using var game = Play.AfterTutorial();
        var tile = game.Add(new RewardEntry());

        var coins = new PremiumProduct { Type = PremiumProductType.Currencies, Entries = ["9001", "Money"], Icon = 2, Amount = 50 };
        // Entry 1 is "Money", which ends the key of the description, and the amount of 50 times 3
        // gives "150".
        tile.SetToPremiumProduct(coins, entryIndex: 1, amountKey: 3);

        Assert.Equal(("150", "Description_Currencies_Money".Translate()), (tile.AmountText, tile.Information));
        Assert.Throws<ArgumentOutOfRangeException>(() => tile.SetToPremiumProduct(new() { Type = PremiumProductType.Pickaxe }, 0, 1));
    }

    /// <summary>
    /// Compares the feature as text, whatever type the cell holds, and throws if the table has no
    /// row for City.
    /// </summary>
    private static GameData WithAQuietTown(GameData data) => data.With(
        "core/FeatureUnlock", rows => rows.First(row => $"{row["Feature"]}" == nameof(FeatureType.City))["ShowInRewards"] = false);
}
