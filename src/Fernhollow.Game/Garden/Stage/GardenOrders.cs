using Fernhollow.Game.Core;

namespace Fernhollow.Game.Garden.Stage;

/// <summary>What lies in front of what within the garden.</summary>
public static class GardenOrders
{
    public const int Helpers = SortingOrders.Garden + 10;
    public const int Particles = SortingOrders.Garden + 20;
    public const int Shields = SortingOrders.Garden + 30;
}
