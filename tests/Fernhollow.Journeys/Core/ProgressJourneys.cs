/*
 * Tests how the player's progress is booked: experience and levels, rewards, feature unlocks,
 * product unlocks and donations. Most journeys call the managers directly instead of clicking, to
 * reach limits and overlaps that normal play seldom meets. Where the game and the server both keep
 * count, a journey changes both sides or turns their comparison off. Config and server answers are
 * rewritten before the step that reads them.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Core;

public sealed class ProgressJourneys
{
    [Fact]
    public void Experience_raises_one_level_at_a_time_and_none_past_the_last()
    {
        using var game = Play.AfterTutorial();
        // Experience is set in the game alone here, so it cannot match the server's books.
        game.BooksMustAgree = false;
        var (levels, levelUps) = (ConfigManager.Instance.FernConfigData.Levels, 0);
        PlayerManager.Instance.OnLevelUp += () => levelUps++;
        (game.User.Level, game.User.Experience) = (1, 0);

        // Enough for two levels and 3 points more, yet one call raises just one level. The
        // AddXp(0) that follows takes the second and leaves the 3 points.
        PlayerManager.Instance.AddXp((int)(levels[1].NeededXp + levels[2].NeededXp) + 3);
        Assert.Equal(2, game.User.Level);
        PlayerManager.Instance.AddXp(0);
        Assert.Equal((3, 3), (game.User.Level, game.User.Experience));

        game.User.Level = levels.Count;
        // At the last level the points still add up but raise nothing, so levelUps stays at 2. The
        // sum, 3 + int.MaxValue, no longer fits an int.
        PlayerManager.Instance.AddXp(int.MaxValue);
        Assert.Equal((levels.Count, 3L + int.MaxValue, 2), (game.User.Level, game.User.Experience, levelUps));
    }

    [Fact]
    public void Rewards_are_booked_past_one_that_has_no_book_and_products_need_room()
    {
        using var game = Play.AfterTutorial();
        game.AllowErrors("Reward Pickaxe not found");
        var (manager, coins) = (PlayerManager.Instance, game.Coins);
        var fiveCoins = new RewardData(RewardType.Currency, CurrencyIds.Money, 5, null);
        // The pickaxe in the middle logs an error and is passed over, so both currency rewards are
        // booked: 5 + 5 = 10.
        manager.AddRewards([fiveCoins, new(RewardType.Pickaxe, 0, 1, null), fiveCoins]);
        Assert.Equal(coins + 10, game.Coins);
        // The ten coins leave again, which brings the balance back to where it began.
        manager.RemoveNeeded([new(NeededType.Level, 0, 3, null), new(NeededType.Currency, CurrencyIds.Money, 10, null)]);

        var product = game.User.Products.First(stored => stored.Value.Level > 0).Key;
        // Tests the exact limit: a reward that fills the room can be collected, one unit more
        // cannot. The product stands second in the list, so the check must look past the coins.
        var room = (int)game.OnServer(player => player.Stock.Room(product));
        Assert.True(manager.CanCollectRewards([fiveCoins, new(RewardType.Product, product, room, null)]));
        Assert.False(manager.CanCollectRewards([fiveCoins, new(RewardType.Product, product, room + 1, null)]));
    }

    [Fact]
    public void A_feature_starts_once_when_it_is_unlocked_and_stays_unlocked()
    {
        using var game = Play.AfterTutorial();
        var starts = 0;
        FeatureManager.WhenUnlocked(FeatureType.Mine, () => starts++);
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Pharmacy);
        Assert.Equal(0, starts);
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Mine);
        // Taking the unlock away does not undo the start, so adding it again must leave the count
        // at 1.
        FeatureManager.Instance.RemoveFeatureUnlock(FeatureType.Mine);
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Mine);
        Assert.Equal(1, starts);

        // The stored profile names a feature that this version does not know; loading must get
        // over it and keep the others.
        game.Restart(player => player.Blobs[FeatureManager.BlobKey]["UnlockedFeatures"]?["FromALaterVersion"] = DateTime.UnixEpoch);
        // The mine is already unlocked when this is registered, so the action runs at once and the
        // count becomes 2.
        FeatureManager.WhenUnlocked(FeatureType.Mine, () => starts++);
        Assert.Equal(2, starts);
    }

    [Fact]
    public void A_product_unlocked_by_a_level_is_booked_once_even_if_a_batch_answer_already_names_it()
    {
        // The player stands on the level the unlock names, so earning that level's experience is
        // what brings the product.
        using var game = Play.AfterTutorial(player => player.User.Level = FirstUnlock(player.Config).Level ?? 1);
        var (unlock, needed) = (FirstUnlock(ConfigManager.Config), ConfigManager.Config.Levels[game.User.Level].NeededXp);
        game.Work(game.Fields[0..1]);
        // The answer already reports the unlocked amount in stock. A game that added its own
        // unlock on top would end with twice the amount.
        game.Network.Rewrite("api/garden/apply", json =>
            json["ChangedProducts"] = JArray.FromObject(new[] { new ChangedProducts(unlock.Product, 1, unlock.Amount, 0) }));

        // The server gets the same experience as the game, so both reach the level.
        game.OnServer(player => player.AddExperience(needed));
        PlayerManager.Instance.AddXp(needed);
        // Leaves time for the batch to go out and its rewritten answer to arrive, which the check
        // of the calls confirms.
        game.Wait(6);
        game.ClickText("Button_LevelUp");

        Assert.Contains("api/garden/apply", game.Network.Calls);
        Assert.Equal(unlock.Amount, game.Stock(unlock.Product));

        static DataProductUnlock FirstUnlock(FernConfigData config) =>
            config.ProductUnlocks.Values.First(unlock => unlock is { Level: > 0, Amount: > 0 });
    }

    [Fact]
    public void Overlapping_donations_each_take_their_own_goods_and_the_level_is_announced_once()
    {
        using var game = Play.AfterTutorial(player =>
        {
            // The last level, where experience gained by donating can raise nothing further.
            player.User.Level = player.Config.Levels.Count;
            player.Grant(new(RewardType.Product, 1, 9), new(RewardType.Product, 2, 9), new(RewardType.Currency, CurrencyIds.Premium, 9000));
        });
        var (backend, (target, donation)) = (GameManager.SaveModule, ConfigManager.Config.Donation.First());
        var (level, before, heard) = (ConfigManager.Config.DonationLevels[donation.Feature][1], game.Stock(1), new List<string>());
        backend.OnDonate += () => heard.Add("donated");
        backend.OnDonationLevelUp += (_, reached) => heard.Add($"level {reached}");

        // The three calls follow without a pause, so the later ones start before the first is
        // settled. All ask for the next level, but only the one that completes it may announce it.
        backend.Donate(target, 2, productId: 1, nextLevel: true, dropType: null);
        backend.Donate(target, 3, productId: 2, nextLevel: true, dropType: null);
        backend.CompleteDonate(target, 1, level.CurrencyHc, level.PriceHc, nextLevel: true);
        game.Settle();

        Assert.Equal(["donated", "donated", "level 1", "donated"], heard);
        // Only the first donation takes product 1. The second takes its three from product 2, and
        // the third is paid in premium.
        Assert.Equal(before - 2, game.Stock(1));
    }

    [Fact]
    public void Loading_unlocks_what_the_level_has_earned_unless_a_quest_is_asked_too()
    {
        // For a player of level 2 the bank is just reached, the park is one level short, and the
        // mine has its level but lacks its quest.
        var rules = JArray.Parse("""
            [{ "Feature": "Bank", "Icon": 1, "NeededLevel": 2 }, { "Feature": "Park", "Icon": 1, "NeededLevel": 3 },
             { "Feature": "Mine", "Icon": 1, "NeededLevel": 1, "NeededQuest": 999 }]
            """);
        using var game = new Play();
        game.StorePlayer(player => player.User.Level = 2);
        var table = new JObject(rules.Select((rule, i) => new JProperty($"{i}", rule)));
        // The table is replaced before the start, since the features are unlocked while loading.
        game.Network.Rewrite("api/config", json => json["config"]?["FeatureUnlock"] = table);
        game.Start();
        Assert.Equal([FeatureType.Bank], new[] { FeatureType.Bank, FeatureType.Park, FeatureType.Mine }.Where(FeatureManager.IsUnlocked));
    }
}
