using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Model.Park;

/// <summary>Which cells of a park its owner may use, as game and server both judge it.</summary>
/// <param name="boughtExtensions">The live list, so that the land grows with it.</param>
public sealed class ParkLand(FernConfigData config, DataPark park, ICollection<int> boughtExtensions)
{
    /// <summary>The path on which the dwarfs walk to the well.</summary>
    public const int WayPath = 2;

    public DataPark Park => park;

    public IReadOnlyList<DataParkExtension> Extensions { get; } = [.. config.ParkExtension.Values.Where(row => row.ParkId == park.Id)];

    /// <summary>The strip from the park's edge to the well, which is never sold.</summary>
    public DataParkExtension Way => field ??= Extensions.First(extension => extension.IsDwarvenPath);

    public bool IsInGrid(int x, int y) => x >= 0 && y >= 0 && x < park.Width && y < park.Height;

    public bool IsBought(DataParkExtension extension) => boughtExtensions.Contains(extension.Id);

    /// <summary>The extension that has yet to be bought before a cell can be used, if any.</summary>
    public DataParkExtension? LockAt(int x, int y) =>
        Extensions.FirstOrDefault(extension => extension.Contains(x, y) && !IsBought(extension));

    public bool IsOwned(int x, int y) => IsInGrid(x, y) && LockAt(x, y) is null;

    /// <summary>Whether the dwarfs' way covers a cell. It comes from outside the park and ends one cell beyond its strip.</summary>
    public bool IsOnWay(int x, int y) => x <= Way.StartX + Way.WidthX && y >= Way.StartY && y < Way.StartY + Way.WidthY;

    public bool IsUnderWell(int x, int y) => x >= config.WishingWellX && x < config.WishingWellX + config.WishingWellWidth
        && y >= config.WishingWellY && y < config.WishingWellY + config.WishingWellHeight;

    /// <summary>Whether a cell's path and ground may be changed.</summary>
    public bool CanLay(int x, int y) => IsOwned(x, y) && !IsOnWay(x, y);

    /// <summary>A cell that nobody has touched.</summary>
    public ParkCell Untouched(int x, int y) => new(x, y, IsOnWay(x, y) ? WayPath : 0, park.BaseGround);
}
