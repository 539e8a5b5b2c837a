using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Server.Garden;

/// <summary>The blockers that the server places: those that a new garden comes with, and the pests that turn up later.</summary>
internal static class Spawning
{
    /// <summary>The rows at the top of a new garden that are ready for planting.</summary>
    private const int ClearRows = 2;

    /// <summary>The first lessons are over by this level.</summary>
    private const int FirstLevelWithPests = 4;

    /// <summary>A long absence is punished no harder than one of so many hours.</summary>
    private const int MostRolls = 12;

    /// <summary>Places stumps, stones and tents. Every player finds a garden laid out alike.</summary>
    public static void Furnish(FernConfigData config, OwnedGarden garden, DateTime now)
    {
        var places = Enumerable.Range(0, GardenRules.FieldCount).Skip(ClearRows * GardenRules.Columns)
            .Except(config.Garden[garden.Id].ProtectedFields).ToArray();
        var layout = new Random(garden.Id);
        layout.Shuffle(places);
        int[] tentKeys = [.. config.PremiumOfferBlockers.Keys];

        // A camper's offer is bought for the normal garden that was shown last, so none could ever leave the herb garden.
        FieldBlockedState[] kinds = config.Garden[garden.Id].IsHerbGarden
            ? [FieldBlockedState.BlockedStump, FieldBlockedState.BlockedStone]
            : [FieldBlockedState.BlockedStump, FieldBlockedState.BlockedStone, FieldBlockedState.BlockedTent];
        foreach (var (place, kind) in places.Zip(kinds.SelectMany(kind => Enumerable.Repeat(kind, config.Events[(int)kind].MaxSpawn))))
        {
            garden.Plots[place].Block(kind, now, kind == FieldBlockedState.BlockedTent ? tentKeys[layout.Next(tentKeys.Length)] : 0);
        }
    }

    /// <summary>Gives moles and aphids one chance for each full hour since their last, so that reloading brings no more of them.</summary>
    /// <remarks>Only a load may call this, since nothing else tells the client of them.</remarks>
    public static void LetPestsIn(Player player, OwnedGarden garden)
    {
        var hours = (int)(player.Now - garden.PestsRolledAt).TotalHours;
        if (hours < 1)
        {
            return;
        }

        garden.PestsRolledAt = garden.PestsRolledAt.AddHours(hours);
        Roll(player, garden, FieldBlockedState.BlockedMole, hours, plot => plot.Crop is null);
        Roll(player, garden, FieldBlockedState.BlockedAphids, hours, plot => plot.Crop is not null);
    }

    private static void Roll(Player player, OwnedGarden garden, FieldBlockedState kind, int hours, Func<Plot, bool> suits)
    {
        var rule = player.Config.Events[(int)kind];
        if (player.User.Level < Math.Max(rule.Level, FirstLevelWithPests) || player.IsProtected(kind))
        {
            return;
        }

        // The hours that a protection covered do not count.
        var protectionEnd = player.Gardens.Protections.GetValueOrDefault(kind);
        var rolls = Math.Min(Math.Min(hours, MostRolls), (int)(player.Now - protectionEnd).TotalHours);
        for (; rolls > 0 && garden.BlockedBy(kind).Count < rule.MaxSpawn; rolls--)
        {
            var open = Array.FindAll(garden.Plots, plot => plot.Blocker is null && suits(plot));
            if (open.Length > 0 && player.Random.Next(100) < rule.Chance)
            {
                open[player.Random.Next(open.Length)].Block(kind, player.Now);
            }
        }
    }
}
