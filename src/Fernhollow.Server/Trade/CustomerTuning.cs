using Fernhollow.Server.Content;

namespace Fernhollow.Server.Trade;

/// <summary>The server's own numbers for how often customers come, what they order and what they pay.</summary>
[ServerFile(FileName)]
public sealed class CustomerTuning
{
    public const string FileName = "Customers";

    /// <summary>The order that the tutorial's harvest covers. Until the storage is open nobody asks for other products.</summary>
    public Dictionary<int, int> FirstOrder { get; init; } = [];

    /// <summary>How many are waiting when a garden is first seen.</summary>
    public int StartingCustomers { get; init; }

    public int PauseSeconds { get; init; }
    public int PauseSecondsPerLevel { get; init; }
    public int LongestPauseSeconds { get; init; }

    /// <summary>The levels from which an order may name one, two and three products.</summary>
    public int[] KindsFromLevel { get; init; } = [];

    /// <summary>This share of the orders names only products of which the player holds <see cref="Plenty"/> units or more.</summary>
    public int PlentyOnlyPercent { get; init; }

    public int Plenty { get; init; }

    public int FewestUnits { get; init; }
    public int MostUnits { get; init; }
    public int LevelsPerExtraUnit { get; init; }

    /// <summary>Customers pay the base price and up to this much more.</summary>
    public int HighestTipPercent { get; init; }

    /// <summary>A sale's experience, as a share of what harvesting its goods gave.</summary>
    public int XpPercentOfHarvest { get; init; }

    public int VideoCustomersPerDay { get; init; }
    public int PremiumPayPercent { get; init; }
    public int SeedChancePercent { get; init; }
    public int MajorOrderTimes { get; init; }
    public int MajorPayPercent { get; init; }
    public int BalloonStayHours { get; init; }
    public int BalloonAwayHours { get; init; }

    public static CustomerTuning Of(Player player) => player.Data.Read<CustomerTuning>(FileName);

    public int PauseAt(int level) => Math.Clamp(PauseSeconds + (PauseSecondsPerLevel * level), 1, LongestPauseSeconds);
}
