/*
 * Looks up the step for a dwarf and level, for levels and boosts alike. Each method reads the
 * dwarf's category, searches the shared rows, and falls back to the dwarf's own rows.
 */
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.MonsterPlants.Config;

namespace Fernhollow.Model.Dwarves.Config;

/// <summary>Chooses a singing dwarf's steps: its category's row, else its own, else none.</summary>
public static class DwarfSteps
{
    extension(FernConfigData config)
    {
        public DwarfLevelStep? GetDwarfLevelStep(int dwarfId, int level)
        {
            var category = config.Dwarfs.GetValueOrDefault(dwarfId)?.CategoryId;
            // An unknown dwarf or one without a category leaves null here, which matches no row.
            DwarfLevelStep? shared = config.DwarfCategories.Values.FirstOrDefault(row => row.CategoryId == category && row.Level == level);
            return shared ?? config.DwarfLevels.Values.FirstOrDefault(row => row.DwarfId == dwarfId && row.Level == level);
        }

        public HelperBoostStep? GetDwarfBoostStep(int dwarfId, int level)
        {
            var category = config.Dwarfs.GetValueOrDefault(dwarfId)?.BoostCategoryId;
            HelperBoostStep? shared =
                config.DwarfBoostCategories.Values.FirstOrDefault(row => row.CategoryId == category && row.Level == level);
            // The fallback works per level: a category lacking only level 5 still serves the
            // others.
            return shared ?? config.DwarfBoosts.Values.FirstOrDefault(row => row.DwarfId == dwarfId && row.Level == level);
        }
    }
}
