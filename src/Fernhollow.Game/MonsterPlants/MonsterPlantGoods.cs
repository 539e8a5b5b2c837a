/*
 * Registers with Owners how monster plants, honeys, dwarfs, bees and their two special helpers
 * look as rewards and quest needs, and what happens when they are granted or measured. Claim only
 * hands over lambdas; these reach the plant and bee modules later, when a reward is booked or a
 * need is checked. Crops are measured by their highscore and helpers by their level.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.MonsterPlants;

/// <summary>Monster plants, honeys, dwarfs and bees as rewards and needs.</summary>
internal sealed class MonsterPlantGoods : IOwner
{
    /// <summary>
    /// Read through a property, so the registered lambdas fetch the instance when they run and
    /// Claim does not need the module at registration.
    /// </summary>
    private static Submodule_MonsterPlants Plants => Submodule_MonsterPlants.Instance;

    private static SubModule_Bees Bees => SubModule_Bees.Instance;

    private static FernConfigData Config => ConfigManager.Config;

    public void Claim(Owners owners)
    {
        ClaimCrops(owners);
        ClaimHelpers(owners);

        // Whether or not their houses are open: the server has booked them either way.
        owners.Reward(
            RewardType.Dirigent,
            new(_ => Art.Get("SpecialDwarfs/Singzwerg_Dirigent")) { IsNamedByText = true },
            reward => Plants.AddConductorDwarf(reward.Amount));
        // A conductor or beekeeper reward carries no id to the module, only an amount. For the
        // conductor that amount is added to his level: level 2 with a reward of 1 becomes 3, and
        // without a conductor the count starts from 0.
        owners.Reward(
            RewardType.Beekeeper,
            new(_ => Art.Get("SpecialDwarfs/Singzwerg_beekeeper")) { IsNamedByText = true },
            reward => Bees.AddBeeKeeperDwarf(reward.Amount));
    }

    private static void ClaimCrops(Owners owners)
    {
        // Only the id is passed on for a crop; the reward's amount plays no part.
        owners.Reward(
            RewardType.MonsterPlant, new(reward => Config.GetMonsterPlantIconById(reward.Id)), reward => Plants.AddCrop(reward.Id));
        owners.Reward(RewardType.Honey, new(reward => Config.GetHoneyIconById(reward.Id)), reward => Bees.AddCrop(reward.Id));
        // Progress is the crop's highscore, so owning the plant is not enough. A plant the player
        // does not have counts as 0.
        owners.Need(
            NeededType.MonsterPlant,
            new("Quest_TargetMonsterPlant", need => Config.GetMonsterPlantIconById(need.Id)) { Name = NameOfCrop },
            need => Plants.Crop(need.Id)?.Highscore ?? 0);
        owners.Need(
            NeededType.Honey,
            new("Quest_TargetHoney", need => Config.GetHoneyIconById(need.Id)) { Name = NameOfCrop },
            need => Bees.Crop(need.Id)?.Highscore ?? 0);
    }

    private static void ClaimHelpers(Owners owners)
    {
        // One look serves both the reward and the need of a helper, so picture and name stay the
        // same in both places.
        var dwarf = new HelperLook(Wardrobe.OfDwarf, id => Config.Dwarfs[id].TranslatedName);
        owners.Reward(
            RewardType.Dwarf, dwarf.AsReward("RewardEntryTooltip_Dwarf"), reward => Plants.AddSingingDwarf(reward.Id, reward.Amount));
        // Measures the level, not the number of copies, and a dwarf who is not owned gives 0.
        owners.Need(
            NeededType.SingingDwarf, dwarf.AsNeed("Quest_TargetSingingDwarf"), need => Plants.GetSingingDwarfLevel(need.Id));

        var bee = new HelperLook(Wardrobe.OfBee, id => Config.Bees[id].TranslatedName);
        owners.Reward(RewardType.Bee, bee.AsReward("RewardEntryTooltip_Bee"), reward => Bees.AddBee(reward.Id, reward.Amount));
        owners.Need(NeededType.Bee, bee.AsNeed("Quest_TargetBee"), need => Bees.GetBeeLevel(need.Id));
    }

    private static string NameOfCrop(int productId) => Config.Products[productId].TranslatedName;
}
