/*
 * Builds a stored server player who owns nearly everything, so that a journey can begin at late
 * screens without playing up to them. Arrange fits the arrange parameter of Play.AfterTutorial,
 * which runs it after PassFirstRun and before the game starts, so the client loads the finished
 * state. It sets level, quest and money, then passes the same player through one helper for each
 * area of the game. Ids come largely from player.Config, so changed game data changes what is
 * owned. TearDown undoes one building's share of this and therefore comes after Arrange.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Journeys.Guild;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Attractions.Mines;
using Fernhollow.Server.Attractions.Production;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Core;
using Fernhollow.Server.Dwarves;
using Fernhollow.Server.Park;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Fixture;

/// <summary>A rich player of the last level, who has every building, every kind of garden, a guild and a furnished park.</summary>
/// <remarks>One garden of each kind, the further parks and most upgrades are left to buy, so that their screens can be reached.</remarks>
public static class LateProfile
{
    public const string MateName = "Bob";
    /// <summary>
    /// OwnCreatures puts a stone on StonyMonsterField; a journey that needs a blocked field can
    /// name it by this constant.
    /// </summary>
    public const int Quest = 3016, StonyMonsterField = 8;

    /// <summary>
    /// OwnGardens holds GardenForSale back, and Units is the amount of each product and of each
    /// unlocked herb.
    /// </summary>
    private const int Level = 50, GardenForSale = 2003, Units = 60, AnimalsOfAKind = 3;

    /// <summary>Turns a player who has passed the first run into the late one.</summary>
    public static void Arrange(Player player)
    {
        player.StandAt(Level, Quest);
        // A currency without a case of its own gets 1,000, so one that is added to the config
        // needs no line here.
        player.Config.Currencies.Keys.ToList().ForEach(currency => player.Wallet.Add(currency, currency switch
        {
            CurrencyIds.Money => 50_000_000,
            CurrencyIds.Premium => 100_000,
            CurrencyIds.RainbowCoins => 1_000_000,
            _ => 1_000,
        }));
        OpenTown(player);
        OwnGardens(player);
        OwnCreatures(player);
        OwnYards(player);
        OwnHerbs(player);
        OwnPark(player);
        KeepCompany(player);
    }

    /// <summary>Takes the donations for a building back.</summary>
    public static void TearDown(Player player, FeatureType building)
    {
        // Donations go by the target's id, the feature blob by the feature's name, and OpenTown
        // fills both, so both entries must go. Single throws unless exactly one target belongs to
        // the building.
        player.User.Donations.Remove(player.Config.Donation.Values.Single(target => target.Feature == building).Id);
        ((JObject)player.Blobs[FeatureManager.BlobKey][nameof(FeatureSaveData.UnlockedFeatures)]!).Remove($"{building}");
    }

    /// <summary>
    /// Makes one reward per id and grants them all in one call. Repeated ids stay separate rewards.
    /// </summary>
    private static void Give(Player player, RewardType kind, IEnumerable<int> ids, int amount = 1) =>
        player.Grant([.. ids.Select(id => new RewardItem(kind, id, amount))]);

    private static void OpenTown(Player player)
    {
        var features = Enum.GetValues<FeatureType>();
        Array.ForEach(features, feature => player.Unlock(feature));
        player.Donated([.. player.Config.Donation.Values.Select(target => target.Feature)]);
        // Replaces the whole blob, in which PassFirstRun listed only Storage, by one that dates
        // every feature to the player's present time.
        player.Blobs[FeatureManager.BlobKey] = Wire.ToObject(new FeatureSaveData(features.ToDictionary(each => each, _ => player.Now)));
        // The last trophy in the config's order is left out, so one remains to be won.
        Give(player, RewardType.Trophy, player.Config.PlayerTrophies.Keys.SkipLast(1));
    }

    private static void OwnGardens(Player player)
    {
        var config = player.Config;
        Give(player, RewardType.Biome, config.Biomes.Keys);
        // Except takes only garden 2003 out; every other garden in the config is granted.
        Give(player, RewardType.Garden, config.Garden.Keys.Except([GardenForSale]));
        Give(player, RewardType.PremiumProduct, config.Products.Values.Where(product => product.IsPremium).Select(product => product.Id));
        Give(player, RewardType.Product, config.Products.Keys, Units);
        player.User.BoostFields = 8;
    }

    private static void OwnCreatures(Player player)
    {
        var config = player.Config;
        // Field 8 gets a stone and field 9 the first tent of the config, so both kinds of blocker
        // are there to be cleared.
        player.OwnChoir(ChoirVerbs.MonsterGarden, 1, 2, 3).Blockers.AddRange(
            new(StonyMonsterField, (int)FieldBlockedState.BlockedStone, MonsterGardenBlockerData.Stone, (int)FieldBlockedState.BlockedStone),
            new(FieldId: 9, config.MonsterTents.Keys.First(), MonsterGardenBlockerData.Tent, (int)FieldBlockedState.BlockedTent));
        player.OwnChoir(ChoirVerbs.BeeGarden, 4, 5);
        Give(player, RewardType.Dwarf, config.Dwarfs.Keys, amount: 5);
        Give(player, RewardType.Bee, config.Bees.Keys, amount: 5);
        Give(player, RewardType.Snail, config.Snails.Keys, amount: 5);
        // Monster plants are granted by their ProductId, not by their key in the config, as are
        // honeys below and snail productions in OwnYards.
        Give(player, RewardType.MonsterPlant, config.MonsterPlants.Values.Select(plant => plant.ProductId));
        Give(player, RewardType.Honey, config.Honeys.Values.Select(honey => honey.ProductId));
        Give(player, RewardType.SnailraceLicense, [-1]);
    }

    private static void OwnYards(Player player)
    {
        var config = player.Config;
        // Each animal id is repeated, so two ids a and b become a, a, a, b, b, b: six rewards of
        // amount 1, not two of amount 3.
        Give(player, RewardType.Animal, config.Animals.Keys.SelectMany(id => Enumerable.Repeat(id, AnimalsOfAKind)));
        Give(player, RewardType.SnailProduction, config.SnailProductions.Values.Select(production => production.ProductId));
        Give(player, RewardType.Pickaxe, [-1], amount: 5);

        // Slot ids count from 1 up to and including SlotCount.
        var slots = Enumerable.Range(1, SnailProductionData.SlotCount).Select(id => new SnailProductionSlotData { SlotId = id });
        player.State<ProductionState>().Gardens.Add(new(config.SnailProductionGardens.Keys.First(), new() { Slots = [.. slots] }));
        player.State<MineState>().Mines[1] = new DataMine { Level = 1, Layers = config.MineLevel(1)!.Layers };
    }

    private static void OwnHerbs(Player player)
    {
        player.EquipHealer();
        // Herbs that are still locked are passed over. ToList settles the choice before the first
        // herb is added.
        player.Config.Herbs.Keys.Where(player.Herbs.IsUnlocked).ToList().ForEach(herb => player.Herbs.Add(herb, Units));
    }

    private static void OwnPark(Player player)
    {
        // Single fails at once if no look, or more than one, is named "Fairground".
        player.Data.Read<ParkLooks>(ParkLooks.FileName).Single(look => look.Name == "Fairground").Furnish(player);
        Give(player, RewardType.DecorationPart, player.Config.ParkDecoration.Keys, amount: 12);
        foreach (var (type, pieces) in player.Config.OrderedDecorations)
        {
            // Adds two to whatever is already stored of each piece, and does so in the inventory
            // itself, without a grant.
            pieces.Keys.ToList().ForEach(id => player.Parks.Inventory.GetItem(id, type).AmountStored += 2);
        }
    }

    private static void KeepCompany(Player player)
    {
        var players = player.Session.Players;
        // The mate is a full second player in the same session, so both sides of the friendship
        // and the guild are stored together.
        var mate = players.Create().Player;
        players.Rename(mate, MateName);
        mate.StandAt(Level);
        mate.Data.Read<ParkLooks>(ParkLooks.FileName)[0].Furnish(mate);
        player.AskFriendship(mate);
        // The answer refers to the request made just before, so these two calls must keep their
        // order.
        mate.AnswerFriendship(player, accept: true);
        player.FoundGuild().Admit(mate);
    }
}
