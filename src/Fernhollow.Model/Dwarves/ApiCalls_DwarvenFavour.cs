using Fernhollow.Model.Core;

namespace Fernhollow.Model.Dwarves;

/// <summary>The calls of the dwarven favours. None names a favour: the server knows which is next.</summary>
public static class ApiCalls_DwarvenFavour
{
    public static readonly Call<None, DwarvenFavourResponseData> GetOverview = new("api/dwarvenfavour/overview") { IsRefresh = true };
    public static readonly Call<None, DwarvenFavourResponseData> StartFavour = new("api/dwarvenfavour/start");
    public static readonly Call<None, DwarvenFavourResponseData> CollectFavour = new("api/dwarvenfavour/collect");
}

/// <summary>Where the player stands with the favours.</summary>
public sealed record DwarvenFavourResponseData
{
    /// <summary>The chain that runs or is on offer.</summary>
    public int? MinLevel { get; init; }

    /// <summary>The favour to do now; those of the chain with lower ids are done.</summary>
    public int? CurrentId { get; init; }

    /// <summary>The end of the running chain.</summary>
    public DateTime? End { get; init; }

    /// <summary>The end of the current favour's wait or, while no chain runs, of the pause before the next.</summary>
    public DateTime? Cooldown { get; init; }

    /// <summary>Whether the current favour's offer has been bought.</summary>
    public bool AsyncRequirementsDone { get; init; }

    public int[] DoneMinLevels { get; init; } = [];
}
