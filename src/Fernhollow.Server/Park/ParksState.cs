using Fernhollow.Model.Park;
using Fernhollow.Server.Storage;
using Newtonsoft.Json;

namespace Fernhollow.Server.Park;

/// <summary>A player's parks and all that belongs to them.</summary>
public sealed class ParksState : IPlayerState
{
    public static string Key => "parks";

    /// <summary>By their ids in the data, in the order in which they were bought.</summary>
    public Dictionary<int, ParkLayout> Parks { get; init; } = [];

    /// <summary>Of every park, since a reward may bring one before its park is bought.</summary>
    public List<int> Extensions { get; init; } = [];

    public ParkInventory Inventory { get; init; } = new();

    /// <summary>Absent until the park has been opened.</summary>
    public ParkWishingWell? Well { get; set; }
}

/// <summary>What a player has laid and placed in one park.</summary>
public sealed class ParkLayout
{
    public string Id { get; init; } = "";

    /// <summary>Only those that were changed.</summary>
    public List<ParkCell> Cells { get; init; } = [];

    public List<ParkDecoration> Decorations { get; init; } = [];

    public List<ParkDecoration> ContestDecorations { get; init; } = [];

    /// <summary>Both kinds of decoration, each with its kind.</summary>
    [JsonIgnore]
    public IEnumerable<(ParkDecorationType Type, ParkDecoration Placed)> Standing =>
    [
        .. Decorations.Select(placed => (ParkDecorationType.decoration, placed)),
        .. ContestDecorations.Select(placed => (ParkDecorationType.contestdecoration, placed)),
    ];

    public List<ParkDecoration> Of(ParkDecorationType type) => type == ParkDecorationType.decoration ? Decorations : ContestDecorations;
}
