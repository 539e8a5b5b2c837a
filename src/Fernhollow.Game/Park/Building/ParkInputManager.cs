using Fernhollow.Game.Core;
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Park.Building;

/// <summary>What the pointer does in the park besides panning and zooming: it picks up, drags and opens things.</summary>
/// <remarks>It lies under everything in the park's view and takes the drags that begin on what is being placed.</remarks>
public sealed class ParkInputManager : Node, IDragHandler, IUpdate
{
    private const float GlideRate = 6, Arrived = 20;

    /// <summary>The share of the view, about its middle, in which a piece counts as in sight.</summary>
    private const float InSight = 0.4f;

    /// <summary>From the held piece's lowest cell to where it was taken hold of.</summary>
    private Vector2 _grip;

    private bool _cameraToDeco;

    private static ParkManager Manager => ParkManager.Instance;

    private static PanZoomView View => ParkStage.Instance.View;

    public void Initialize()
    {
        View.Clicked.Add(HandleClick);
        View.Steered.Add(() => _cameraToDeco = false);
        Manager.EventPlacement += () => _cameraToDeco = !IsInSight(Manager.Placement);
    }

    public void Cover(Rect area)
    {
        HitTarget = true;
        Size = area.Size;
        Position = area.Center;
    }

    bool IDragHandler.AcceptsDrag(PointerEvent pointer) => Manager.Placement?.IsAt(View.Content.ToLocal(pointer.PressPosition)) == true;

    void IDragHandler.OnBeginDrag(PointerEvent pointer)
    {
        _cameraToDeco = false;
        _grip = View.Content.ToLocal(pointer.PressPosition) - ParkWorld.Grid.CenterOf(Manager.Placement?.Cells.Origin ?? default);
    }

    void IDragHandler.OnDrag(PointerEvent pointer) =>
        Manager.Placement?.MoveTo(ParkWorld.Grid.CellAt(View.Content.ToLocal(pointer.Position) - _grip));

    void IUpdate.Update()
    {
        if (_cameraToDeco && Manager.Placement is { } placement)
        {
            var from = View.Focus;
            var to = ParkWorld.Grid.ToPoint(placement.Cells.Center);
            View.Focus = Vector2.Lerp(from, to, 1 - MathF.Exp(-GlideRate * Time.Delta));
            _cameraToDeco = Vector2.Distance(View.Focus, to) > Arrived && (View.Focus != from || Time.Delta == 0);
        }
    }

    // What is in sight stays under the pointer: the player may just have clicked it, and be about to drag it.
    private static bool IsInSight(Placement? placement) => placement is null
        || new Rect(-InSight * View.Size / 2, InSight * View.Size)
            .Contains((ParkWorld.Grid.ToPoint(placement.Cells.Center) - View.Focus) * View.Zoom);

    private static void Open(ParkWorld world, Vector2 point)
    {
        var cell = ParkWorld.Grid.CellAt(point);
        switch (world.ThingAt(point))
        {
            case Decoration decoration:
                SoundManager.Instance.PlayNormalSound(SoundName.ButtonPopup1);
                Manager.ChangeDecoration(world, decoration);
                break;
            case WishingWell:
                GameManager.OpenPopup<UIParkSelection>(closeOthers: true);
                break;
            case WishingWellDwarf dwarf:
                dwarf.OnButtonClick();
                break;
            case null when world.Ground.Land.LockAt(cell.X, cell.Y) is { IsDwarvenPath: false } extension:
                ParkManager.OfferExtension(extension, world.ToWorld(point));
                break;
        }
    }

    private void HandleClick(Vector2 point)
    {
        if (Manager.Placement is { } placement)
        {
            _cameraToDeco = false;
            placement.MoveTo(ParkWorld.Grid.CellAt(point));
        }
        else if (Manager is { ParkActive: true, World: { } world } && !TutorialPartPark.HoldsThePark)
        {
            if (!Manager.PlacementLocked)
            {
                Open(world, point);
            }
            else if (world.ThingAt(point) is not null)
            {
                // So that a player who has forgotten the lock sees why nothing happens.
                ParkStage.Instance.MainUi.UserUi.LockButton.Punch();
            }
        }
    }
}
