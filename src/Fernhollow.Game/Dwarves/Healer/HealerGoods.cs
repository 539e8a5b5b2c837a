/*
 * Registers the healer's reward and need types with the Owners it is given. Beds and slots come
 * with a picture and the action that adds them, while licences get neither. Each need comes with
 * its wording and icon, a function that counts the stock and one that takes the needed amount out
 * of it, both working on Submodule_DwarfHealer.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>Herbs and medicine as needs, and beds and slots as rewards.</summary>
internal sealed class HealerGoods : IOwner
{
    private static Submodule_DwarfHealer Module => Submodule_DwarfHealer.Instance;

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.HospitalBed, new(_ => Art.Get("DwarfHealer/MadeBed")), bed => Module.AddHospitalBed(bed.Id));
        owners.Reward(
            RewardType.PharmacyProductionSlot, new(_ => Art.Get("DwarfHealer/Cauldron")), slot => Module.AddPharmacySlot(slot.Id));

        // Licences come with the overview of the pharmacy.
        owners.Reward(RewardType.HerbLicenses, RewardLook.None);

        // The icon and the name are looked up by herb id in the config, so a need must carry an id
        // that exists there.
        owners.Need(
            NeededType.Herb,
            new("Quest_TargetHerb", need => ConfigManager.Config.Herbs[need.Id].ProductIcon)
            {
                Name = id => ConfigManager.Config.Herbs[id].TranslatedName,
                IsStored = true,
            },
            need => Module.HerbAmount(need.Id),
            need => Module.RemoveHerbAmount(need.Id, need.Amount, isQuest: true));
        owners.Need(
            NeededType.Medicine,
            new("Quest_TargetMedicine", need => ConfigManager.Config.Medicine[need.Id].Icon)
            {
                Name = id => ConfigManager.Config.Medicine[id].TranslatedName,
                IsStored = true,
            },
            need => Module.MedicineAmount(need.Id),
            need => Module.RemoveMedicineAmount(need.Id, need.Amount, isQuest: true));
    }
}
