/*
 * Checks the tables of herbs, healer levels, medicine, sickness, slots, beds, boosters and favours
 * for what the code that plays them relies on. Each chain of calls takes one table and states
 * rules about its rows, with a text for some of those that can be broken. The favours come last,
 * and their needs and rewards are also handed on to Asks and Gives.
 */
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Dwarves;

/// <summary>What the game takes for granted in the tables of the healer and of the favours.</summary>
internal sealed class DwarvesData : IDataRules
{
    private const int MostBeds = 6;

    public void Check(DataCheck check, FernConfigData config)
    {
        Rows(config.Herbs).Each(herb => !herb.IsPremium, "nothing can grant a herb's licence");
        // Teaching the healer looks up the next level by adding one, so a gap in the ids would end
        // the climb early.
        Rows(config.HealerLevels).CountsFromOne()
            .Each(level => level.Level == level.Id && level.LevelUpXP > 0, "its level is not its id, or it needs no experience");
        // A missing healer level counts as 1 here: a medicine without one fails if a herb in its
        // recipe needs level 2.
        Rows(config.Medicine).Has([1])
            .NamesAll(config.Herbs, medicine => medicine.Recipe().Select(herb => herb.Id))
            .Names(config.OrderedStorage, medicine => medicine.StorageToUse)
            .Each(medicine => medicine.Id != 1 || !(medicine.NeededHealerLevel > 1), "an idle slot shows it from the start")
            .Each(
                medicine => medicine.Recipe().All(herb => config.Herbs[herb.Id].NeededHealerLevel <= (medicine.NeededHealerLevel ?? 1)),
                "it comes before its herbs");
        // New patients draw from the sicknesses that the healer's level allows, and a draw from
        // none would throw; row 1 keeps level 1 supplied.
        Rows(config.Sickness).Has([1])
            .Names(config.Medicine, sickness => sickness.NeededMedicineId)
            .Each(sickness => sickness.Id != 1 || sickness.NeededHealerLevel <= 1, "the first patients need a sickness")
            .Each(row => !(config.Medicine[row.NeededMedicineId].NeededHealerLevel > row.NeededHealerLevel), "it comes before its cure");
        Rows(config.MedicineProductionSlots).Names(config.HerbQuests, slot => slot.UnlockedByQuestId);
        Rows(config.HospitalBeds).CountsFromOne()
            .Names(config.HerbQuests, bed => bed.UnlockedByQuestId)
            .Each(bed => bed.Id <= MostBeds, $"the ward has room for {MostBeds} beds");
        // A reward booster of 200 passes and one of 150 does not, as 150 % 100 leaves 50.
        Rows(config.HospitalBooster)
            .Names(config.Currencies, booster => booster.Currency)
            .Each(
                row => row.BoosterType == HospitalBoosterType.Speed ? row.BoosterPercentage < 100 : row.BoosterPercentage % 100 == 0,
                "speed acts below 100 percent, and rewards in steps of 100");

        // A chain's end is set from its first row alone, and without hours it would be over as it
        // starts.
        var favours = Rows(config.DwarvenFavour)
            .Names(config.Products, favour => favour.NeededProduct ?? favour.NeededLicense)
            .Each(row => config.GetAllFavoursByMinLevel(row.MinLevel)[0].DurationHours > 0, "its chain's first row gives no running time");
        DataCheck.Asks(favours, favour => favour.Need() is { } need ? [need] : []);
        check.Gives(favours, favour => favour.Reward() is { } reward ? [reward] : []);
    }
}
