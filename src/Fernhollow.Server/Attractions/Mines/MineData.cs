/*
 * Adds the rules for the tables of mine levels, unlocks and layers, on which MineFeature relies
 * when it opens a mine, takes its price and rolls its rewards.
 */
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Server.Content;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Attractions.Mines;

/// <summary>What the game takes for granted in the tables of the mines.</summary>
internal sealed class MineData : IDataRules
{
    public void Check(DataCheck check, FernConfigData config)
    {
        // LastIndexOf gives 0 only if the first layer stands at the front and nowhere else: 1, 2,
        // 3 passes, while 1, 2, 1 gives 2 and an empty list gives -1.
        Rows(config.MineLevels)
            .CountsFromOne()
            .Unique(mine => mine.Level)
            .NamesAll(config.MineLayers, mine => mine.Layers)
            .Each(mine => Array.LastIndexOf(mine.Layers, DataMine.FirstLayer) == 0, "its layers must start with 1, and hold that once")
            .Each(mine => mine.StartPriceSC == 0 || mine.StartPriceHC == 0, "its start button can show only one price")
            .Each(mine => config.MineUnlock(mine.Level) is not null, "nothing unlocks it");
        // A QuestId of 0 means that the mine is bought, and null keeps it from being looked up as
        // a quest. Prices of 500 and 0 pass; 0 and 0 fail, and so do 500 and 5.
        Rows(config.MineUnlocks)
            .Names(config.Quests, unlock => unlock.QuestId == 0 ? null : unlock.QuestId)
            .Each(unlock => config.MineLevel(unlock.Level) is not null, "there is no such mine")
            .Each(unlock => unlock.QuestId != 0 || (unlock.SC > 0) != (unlock.HC > 0), "it needs a quest or exactly one price");
        Rows(config.MineLayers).Each(
            layer => layer.DurationMinutes > 0 && layer.MinRewardSC <= layer.MaxRewardSC
                && layer.MinNeededDropAmount <= layer.MaxNeededDropAmount,
            "it takes no time, or its bounds are the wrong way round");
    }
}
