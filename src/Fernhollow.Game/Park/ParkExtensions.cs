/*
 * Works out the wishing well's value from the current time and the player's popularity level, and
 * turns an extension's configured start and size into a cell rectangle.
 */
using Fernhollow.Engine.Tiles;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park;

/// <summary>What the park's records mean in the running game.</summary>
public static class ParkExtensions
{
    extension(ParkWishingWell well)
    {
        public int GetCurrentValue() => (int)well.ValueAt(FernDateTime.UtcNow, ParkManager.GetActualPopuplationData().Amount);

        public bool CheckIsFull() => well.GetCurrentValue() >= well.Storage;

        // Amount counts as the gain per hour: Storage 100, a value of 40 and Amount 30 give 60 *
        // 3600 / 30 = 7200 seconds.
        public int GetFullSeconds() =>
            (int)((well.Storage - well.GetCurrentValue()) * TimeSpan.SecondsPerHour / ParkManager.GetActualPopuplationData().Amount);
    }

    extension(DataParkExtension extension)
    {
        public GridRect Cells => new(new(extension.StartX, extension.StartY), new(extension.WidthX, extension.WidthY));
    }
}
