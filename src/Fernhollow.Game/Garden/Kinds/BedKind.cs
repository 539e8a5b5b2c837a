using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Records;

namespace Fernhollow.Game.Garden.Kinds;

/// <summary>A kind of garden whose fields lie in the shared bed, where <see cref="GardenManager.ShowBed"/> puts them.</summary>
public abstract class BedKind : GardenKind
{
    /// <summary>The picture of what the planting tool would plant.</summary>
    public abstract Sprite? SeedIcon { get; }

    /// <summary>Whether the bed holds the current garden; its record arrives a few frames before its fields are built.</summary>
    protected bool IsOnBed => Gardens.OnBed == (Type, CurrentId);

    // A ripe field reports the moment of asking as its end, which may be this very one.
    protected static IEnumerable<GardenCrop> OnFields(Dictionary<int, GardenFieldData> planted, Func<int, Sprite?> iconOf) =>
        planted.Select(each => new GardenCrop(iconOf(each.Key), FernDateTime.UtcNow >= each.Value.EndDate));
}
