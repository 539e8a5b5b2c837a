using Newtonsoft.Json;

namespace Fernhollow.Model.Park;

/// <summary>The pieces of one decoration, path or ground that a player has.</summary>
public sealed class ParkInventoryItem
{
    public int Id { get; init; }

    public int AmountBought { get; set; }

    /// <summary>Those that are not placed.</summary>
    public int AmountStored { get; set; }

    /// <summary>How far the buy limit has been raised.</summary>
    public int LimitIncrease { get; set; }

    /// <summary>The step that raised it last.</summary>
    public int? LimitIncreaseConfigId { get; set; }
}

/// <summary>The parts of one decoration that a player has collected.</summary>
public sealed class ParkInventoryPart
{
    public int Id { get; init; }

    public ParkDecorationType Type { get; init; }

    public int AmountStored { get; set; }
}

/// <summary>The parts by kind and id. Contest decorations have none.</summary>
public sealed class ParkInventoryParts
{
    public Dictionary<int, ParkInventoryPart> Decorations { get; init; } = [];

    public Dictionary<int, ParkInventoryPart> Paths { get; init; } = [];

    public Dictionary<int, ParkInventoryPart> Grounds { get; init; } = [];
}

/// <summary>All that a player holds for their parks.</summary>
public sealed class ParkInventory
{
    /// <summary>The pieces by kind and id.</summary>
    [JsonIgnore]
    public Dictionary<ParkDecorationType, Dictionary<int, ParkInventoryItem>> OrderedDecorations => field ??= new()
    {
        [ParkDecorationType.decoration] = Decorations,
        [ParkDecorationType.path] = Paths,
        [ParkDecorationType.ground] = Grounds,
        [ParkDecorationType.contestdecoration] = ContestDecorations,
    };

    /// <summary>The parts by kind and id.</summary>
    [JsonIgnore]
    public Dictionary<ParkDecorationType, Dictionary<int, ParkInventoryPart>> OrderedParts => field ??= new()
    {
        [ParkDecorationType.decoration] = Parts.Decorations,
        [ParkDecorationType.path] = Parts.Paths,
        [ParkDecorationType.ground] = Parts.Grounds,
    };

    [JsonProperty("decorations")]
    private Dictionary<int, ParkInventoryItem> Decorations { get; init; } = [];

    [JsonProperty("contestDecorations")]
    private Dictionary<int, ParkInventoryItem> ContestDecorations { get; init; } = [];

    [JsonProperty("paths")]
    private Dictionary<int, ParkInventoryItem> Paths { get; init; } = [];

    [JsonProperty("grounds")]
    private Dictionary<int, ParkInventoryItem> Grounds { get; init; } = [];

    [JsonProperty("parts")]
    private ParkInventoryParts Parts { get; init; } = new();

    /// <summary>The item of a decoration; an empty one is added if there is none.</summary>
    public ParkInventoryItem GetItem(int id, ParkDecorationType type) =>
        OrderedDecorations[type].GetValueOrDefault(id) ?? (OrderedDecorations[type][id] = new ParkInventoryItem { Id = id });

    public int GetInventoryAmount(int id, ParkDecorationType type) => OrderedDecorations[type].GetValueOrDefault(id)?.AmountStored ?? 0;

    public int GetPartAmount(int id, ParkDecorationType type) =>
        OrderedParts.GetValueOrDefault(type)?.GetValueOrDefault(id)?.AmountStored ?? 0;

    /// <summary>Adds parts, or with a negative amount takes them.</summary>
    public void AddParts(int id, ParkDecorationType type, int amount)
    {
        OrderedParts[type].TryAdd(id, new ParkInventoryPart { Id = id, Type = type });
        OrderedParts[type][id].AmountStored += amount;
    }

    /// <summary>Books contest decorations that were won. They take none of the places that the shop's limit leaves.</summary>
    public void AddContestDecoration(int id, int amount) => GetItem(id, ParkDecorationType.contestdecoration).AmountStored += amount;

    /// <summary>Books a change of a cell's path or ground: the new piece comes out of store and the old one goes back.</summary>
    public void Exchange(ParkDecorationType type, int oldId, int newId)
    {
        foreach (var (id, change) in new[] { (oldId, 1), (newId, -1) }.Where(piece => piece.Item1 != 0))
        {
            GetItem(id, type).AmountStored += change;
        }
    }
}
