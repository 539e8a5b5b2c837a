using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>The player who is measured: well into the game, with five customers at the fence and a crop on every field.</summary>
internal static class BusyGarden
{
    public const int Carrot = 1, Quest = 3016, QuestLine = 1;

    private const int Level = 15, Customers = 5, Order = 6, Kinds = 5;

    public static void Arrange(Player player)
    {
        player.StandAt(Level, Quest);
        player.LineUp([.. Enumerable.Range(0, Customers).Select(_ => new Dictionary<int, int> { [Carrot] = Order })]);
        foreach (var (index, plot) in player.Garden(GardenRules.FirstGarden).Plots.Index())
        {
            // Every second crop is ripe; the others go on growing.
            var ripeAt = player.Now.AddHours(index % 2);
            plot.Crop = new Crop { ProductId = Carrot + index % Kinds, PlantedAt = ripeAt.AddHours(-2), RipeAt = ripeAt, Watered = true };
        }
    }
}
