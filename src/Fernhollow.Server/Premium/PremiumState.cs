using Fernhollow.Model.Premium;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Premium;

/// <summary>What the shop remembers of a player beyond the user record.</summary>
public sealed class PremiumState : IPlayerState
{
    public static string Key => "premium";

    public Dictionary<string, DateTime> LastBuys { get; init; } = [];

    /// <summary>The units held of each offer.</summary>
    public Dictionary<string, int> Inventory { get; init; } = [];

    /// <summary>Tent offers whose receipt named no tent. Each clears one when the player is next loaded.</summary>
    public List<string> PaidTents { get; init; } = [];

    public bool AbsenceBonusDue { get; set; }

    /// <summary>The gifts taken in the present cycle.</summary>
    public int DaysCollected { get; set; }

    /// <summary>The day of the last daily gift.</summary>
    public DateTime LastDailyGift { get; set; }
}

/// <summary>The boosters that a player opened last, newest first.</summary>
public sealed class BoosterLog : IPlayerState
{
    private const int Length = 30;

    public static string Key => "booster-log";

    public List<BoosterContentData> Boosters { get; init; } = [];

    public void Add(BoosterContentData booster)
    {
        Boosters.Insert(0, booster);
        if (Boosters.Count > Length)
        {
            Boosters.RemoveAt(Length);
        }
    }
}
