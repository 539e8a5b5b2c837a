/*
 * Connects reward and need types to the plant and bee modules, without any pictures or texts.
 * Claim registers one lambda per type; a reward lambda changes the module's state when it runs,
 * while a need lambda only reads the progress reached.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.MonsterPlants;

/// <summary>Monster plants, honeys, dwarfs and bees as rewards and needs.</summary>
internal sealed class MonsterPlantOwner : IOwner
{
    private static Submodule_MonsterPlants Plants => Submodule_MonsterPlants.Instance;

    private static SubModule_Bees Bees => SubModule_Bees.Instance;

    public void Claim(Owners owners)
    {
        // Crops are added by id alone, whereas dwarfs and bees below also take the amount.
        owners.Reward(RewardType.MonsterPlant, reward => Plants.AddCrop(reward.RewardId));
        owners.Reward(RewardType.Honey, reward => Bees.AddCrop(reward.RewardId));
        owners.Reward(RewardType.Dwarf, reward => Plants.AddSingingDwarf(reward.RewardId, reward.RewardAmount));
        owners.Reward(RewardType.Bee, reward => Bees.AddBee(reward.RewardId, reward.RewardAmount));

        // Whether or not their houses are open: the server has booked them either way.
        owners.Reward(RewardType.Dirigent, reward => Plants.AddConductorDwarf(reward.RewardAmount));
        owners.Reward(RewardType.Beekeeper, reward => Bees.AddBeeKeeperDwarf(reward.RewardAmount));

        // A crop's progress is its highscore, or 0 while the player does not own it.
        owners.Need(NeededType.MonsterPlant, need => Plants.Crop(need.Id)?.Highscore ?? 0);
        owners.Need(NeededType.Honey, need => Bees.Crop(need.Id)?.Highscore ?? 0);
        // A dwarf's progress is his level, which is 0 for one who is not in the roster.
        owners.Need(NeededType.SingingDwarf, need => Plants.GetSingingDwarfLevel(need.Id));
        owners.Need(NeededType.Bee, need => Bees.GetBeeLevel(need.Id));
    }
}
