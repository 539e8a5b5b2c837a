/*
 * Registers two rewards and two needs of the healer with Owners. A reward adds the bed or slot of
 * its RewardId; a need is counted, and later taken by its Amount, from the module's stock of its
 * Id.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>Herbs and medicine as needs, and beds and slots as rewards.</summary>
internal sealed class HealerOwner : IOwner
{
    private static Submodule_DwarfHealer Module => Submodule_DwarfHealer.Instance;

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.HospitalBed, bed => Module.AddHospitalBed(bed.RewardId));
        owners.Reward(RewardType.PharmacyProductionSlot, slot => Module.AddPharmacySlot(slot.RewardId));
        owners.Need(
            NeededType.Herb, need => Module.HerbAmount(need.Id), need => Module.RemoveHerbAmount(need.Id, need.Amount, isQuest: true));
        owners.Need(
            NeededType.Medicine,
            need => Module.MedicineAmount(need.Id),
            need => Module.RemoveMedicineAmount(need.Id, need.Amount, isQuest: true));
    }
}
