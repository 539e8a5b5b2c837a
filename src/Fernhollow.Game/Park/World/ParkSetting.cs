using Fernhollow.Engine.Tiles;
using Fernhollow.Foundation.Await;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.World;

/// <summary>The country that a park lies in: the colour of its wild land, and what grows there.</summary>
public sealed record ParkSetting(string Name, Color Earth)
{
    /// <summary>How many pictures each setting has of its woods, and of its wild land.</summary>
    public const int Variants = 3;

    private const int BareCellsPerTuft = 3;

    /// <summary>In the order of <see cref="DataPark.Setting"/>.</summary>
    public static IReadOnlyList<ParkSetting> All { get; } =
        [new("Meadow", Color.Rgb(0x7fbf48)), new("Beach", Color.Rgb(0xe3c885)), new("Winter", Color.Rgb(0xd5e5f2))];

    public Sprite? Picture => Pictures("wood").First();

    public static ParkSetting Of(DataPark park) => All.ElementAtOrDefault(park.Setting) ?? All[0];

    public Tile WildTile() => new PlainTile([.. Pictures("wild"), .. new Sprite?[Variants * BareCellsPerTuft]]);

    public Tile WoodTile() => new PlainTile([.. Pictures("wood"), .. Pictures("wood").Select(sprite => sprite?.Mirrored)]);

    private IEnumerable<Sprite?> Pictures(string kind) => Enumerable.Range(1, Variants).Select(n => Art.Get($"Park/{Name}_{kind}_{n}"));
}
