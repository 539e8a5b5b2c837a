using Fernhollow.Game.Core;
using Fernhollow.Game.Park.Building;
using Fernhollow.Game.Park.Hud;

namespace Fernhollow.Game.Park.World;

/// <summary>The branch of the scene that shows a park. While it is active it covers the garden and the garden's display.</summary>
public sealed class ParkStage : Node
{
    /// <summary>What floats over the park's things, and its display.</summary>
    public const int HeldOrder = SortingOrders.Park + 10, MarkerOrder = SortingOrders.Park + 20, DisplayOrder = SortingOrders.Park + 30;

    private const float UsualZoom = 1.25f, MinZoom = 0.5f, MaxZoom = 2.5f;

    private static ParkStage? s_instance;

    public ParkStage()
    {
        s_instance = this;
        SortingOrder = SortingOrders.Park;
        OpaqueWithin = 0;
        this.Fill().Hidden().With(View.Fill().With(Input), Menu, MainUi);
    }

    public static ParkStage Instance => s_instance ?? throw new InvalidOperationException("The scene has no park.");

    public PanZoomView View { get; } = new() { MinZoom = MinZoom, MaxZoom = MaxZoom };

    public ParkInputManager Input { get; } = new();

    public ParkNavigationMenu Menu { get; } = new() { SortingOrder = MarkerOrder };

    public ParkMainUi MainUi { get; } = new() { SortingOrder = DisplayOrder };

    /// <summary>The game starts.</summary>
    public void Initialize()
    {
        Input.Initialize();
        Menu.Initialize();
        MainUi.Initialize();
    }

    /// <summary>Takes a newly built park, and looks at its well.</summary>
    public void Show(ParkWorld world)
    {
        View.Add(world);
        View.Bounds = world.Ground.Map.Area;
        View.LimitFocus = world.NearestInPark;
        View.Zoom = UsualZoom;
        Input.Cover(world.Ground.Map.Area);
        View.Focus = world.WishingWell.Middle;
    }
}
