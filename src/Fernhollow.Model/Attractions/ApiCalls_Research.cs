using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Attractions;

/// <summary>The calls of product research.</summary>
public static class ApiCalls_Research
{
    public static readonly Call<None, ResearchOverviewData> Overview = new("api/research/overview");
    public static readonly Call<None, ResearchInfoData> Info = new("api/research/info");

    public static readonly Call<ResearchUpgradeData, None> Upgrade =
        new("api/research/upgrade", nameof(ResearchUpgradeData.ProductId), nameof(ResearchUpgradeData.Currency));

    public static readonly Call<ResearchProductIdData, ResearchCompleteData> Complete =
        new("api/research/complete", nameof(ResearchProductIdData.ProductId));
}

/// <summary>How far a player has researched one product.</summary>
public sealed class Research
{
    public int Level { get; set; }

    /// <summary>The end of the running research; it stays set until the player completes it.</summary>
    public DateTime? UpgradeFinished { get; set; }

    public int Seeds { get; set; }

    public int SecondsLeft(DateTime now) => UpgradeFinished > now ? (int)(UpgradeFinished.Value - now).TotalSeconds : 0;

    public void Finish()
    {
        Level++;
        UpgradeFinished = null;
    }
}

/// <summary>A player's research by product.</summary>
public sealed record ResearchOverviewData(Dictionary<int, Research>? Research);

/// <summary>The tuning of every product at every research level, and the configuration version that it belongs to.</summary>
public sealed record ResearchInfoData(Dictionary<int, Dictionary<int, ResearchInfo>>? Info, int Version);

/// <summary>Starts a research; paying in anything but its own currency finishes it at once.</summary>
public sealed record ResearchUpgradeData(int ProductId, int Currency);

/// <summary>Completes the running research.</summary>
public sealed record ResearchProductIdData(int ProductId);

/// <summary>What was charged for the time that was left.</summary>
public sealed record ResearchCompleteData(int Price);
