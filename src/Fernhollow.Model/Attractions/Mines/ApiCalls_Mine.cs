using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Attractions.Mines;

/// <summary>The calls of the mines.</summary>
public static class ApiCalls_Mine
{
    private const string Level = nameof(Level);

    public static readonly Call<None, MineOverviewResponseData> Overview = new("api/mine/overview");
    public static readonly Call<MineActionRequestData, MineStartResponseData> Unlock = new("api/mine/unlock", Level);
    public static readonly Call<MineModifyDwarfRequestData, None> PlaceDwarf = new("api/mine/dwarf/place", Level);
    public static readonly Call<MineModifyDwarfRequestData, None> RemoveDwarf = new("api/mine/dwarf/remove", Level);
    public static readonly Call<MineStartRequestData, MineStartResponseData> Start = new("api/mine/start", Level);
    public static readonly Call<MineActionRequestData, MineFinishResponseData> Finish = new("api/mine/finish", Level);

    public static readonly Call<MineSummerrainRequestData, MineOverviewResponseData> Summerrain =
        new("api/mine/summerrain", nameof(MineSummerrainRequestData.Currency));
}

/// <summary>Names a mine.</summary>
public sealed record MineActionRequestData(int Level);

/// <summary>Starts a mine's next layer; the pickaxe counts only with the first.</summary>
public sealed record MineStartRequestData(bool UsePickaxe, int Level);

/// <summary>Sends a dwarf into a mine, or calls him out.</summary>
public sealed record MineModifyDwarfRequestData(int DwarfId, int Level);

/// <summary>Buys a storm for all mines.</summary>
public sealed record MineSummerrainRequestData(int Currency);

/// <summary>The mines that the player has unlocked.</summary>
public sealed record MineOverviewResponseData(List<DataMine> Mines);

/// <summary>A mine that was just unlocked or started; after a start it names the drops that were paid.</summary>
public sealed record MineStartResponseData(DataMine Mine);

/// <summary>What a layer held, if it was dug through, and the mine with the need of its next one.</summary>
public sealed record MineFinishResponseData(MineRewardData? Rewards, DataMine Mine, bool Collapsed)
{
    /// <summary>Whoever digs a mine to its end finds a pickaxe there.</summary>
    [JsonIgnore]
    public bool FindsPickaxe => !Collapsed && Mine.CompletedLayers is [];
}

/// <summary>Amounts by currency, and perhaps an offer.</summary>
public sealed record MineRewardData(Dictionary<int, int> Currency, string? Offer);
