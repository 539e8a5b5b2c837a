using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Attractions.Snails;

/// <summary>A kind of snail that the player owns.</summary>
public sealed record SnailsData
{
    public int SnailId { get; init; }
    public int Level { get; set; } = 1;

    /// <summary>The copies, which an upgrade uses up.</summary>
    public int Amount { get; set; }

    /// <summary>Null while it is free; else the track level that it races on, or the mark of the feature that holds it.</summary>
    public int? Racing { get; set; }

    /// <summary>Null beyond the highest level.</summary>
    public DataSnailLevels? LevelStep(FernConfigData config, int level) =>
        config.SnailLevels.Values.FirstOrDefault(row => row.SnailId == SnailId && row.Level == level);

    /// <summary>Metres a minute, away from its favourite track.</summary>
    public int Speed(FernConfigData config) => LevelStep(config, Level)?.Speed ?? 0;

    public void RiseTo(int level, int spentCopies)
    {
        Amount -= spentCopies;
        Level = level;
    }
}

/// <summary>The bookings of a list of owned snails that both books make.</summary>
public static class SnailLists
{
    public static SnailsData? Kind(this List<SnailsData> snails, int snailId) => snails.Find(snail => snail.SnailId == snailId);

    public static void AddCopies(this List<SnailsData> snails, int snailId, int amount)
    {
        if (snails.Kind(snailId) is { } owned)
        {
            owned.Amount += amount;
        }
        else
        {
            snails.Add(new SnailsData { SnailId = snailId, Amount = amount });
        }
    }
}
