using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Park;
using Newtonsoft.Json;

namespace Fernhollow.Game.Park;

/// <summary>The save blob of the <see cref="ParkManager"/>.</summary>
public sealed record ParkManagerSaveData(
    Dictionary<int, ParkSaveData>? ParkSaveDatas, DecorationSaveData? DecorationSaveData, bool PlacementLocked);

/// <summary>What the player has called one of their parks, and when they were there last.</summary>
public sealed class ParkSaveData
{
    public int Id { get; init; }

    public string Name { get; set; } = "";

    /// <summary>Whether visitors are shown this park.</summary>
    public bool ShowFriend { get; set; }

    public DateTime LastLoaded { get; set; }

    [JsonIgnore]
    public bool IsNew => LastLoaded.Year < SaveData.FirstRealYear;
}

/// <summary>What is new to the player in the inventory, among the parts and in the shop.</summary>
public sealed class DecorationSaveData
{
    public SeenMarks DecorationSaveDatas { get; init; } = [];

    public SeenMarks DecorationPartSaveDatas { get; init; } = [];

    public SeenMarks DecorationShopSaveData { get; init; } = [];
}

/// <summary>When something was last marked, and whether it has changed since the player looked.</summary>
public sealed record SaveData(DateTime LastSeen, bool Changes)
{
    /// <summary>An earlier date stands for never.</summary>
    public const int FirstRealYear = 2000;

    [JsonIgnore]
    public bool IsUnseen => Changes || LastSeen.Year < FirstRealYear;
}

/// <summary>Which pieces of one list the player has seen, by kind and id.</summary>
public sealed class SeenMarks : Dictionary<ParkDecorationType, Dictionary<int, SaveData>>
{
    /// <summary>Whether any piece was marked as new and has not been shown since.</summary>
    public bool AnyUnseen => Values.Any(marks => marks.Values.Any(mark => mark.IsUnseen));

    public void MarkUnseen(int id, ParkDecorationType type) => Mark(id, type, changes: true);

    /// <summary>Notes that a piece is being shown, and tells whether it was new until now.</summary>
    public bool See(ParkPiece piece)
    {
        var wasUnseen = this.GetValueOrDefault(piece.Type)?.GetValueOrDefault(piece.Id)?.IsUnseen ?? true;
        Mark(piece.Id, piece.Type, changes: false);
        return wasUnseen;
    }

    private void Mark(int id, ParkDecorationType type, bool changes)
    {
        TryAdd(type, []);
        this[type][id] = new SaveData(FernDateTime.UtcNow, changes);
    }
}
