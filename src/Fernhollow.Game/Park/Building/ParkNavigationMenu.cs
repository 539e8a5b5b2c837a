using Fernhollow.Engine.Tiles;
using Fernhollow.Game.Core;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Park.Building;

/// <summary>The arrows around what is being placed, and the buttons below it. They keep their size whatever the zoom.</summary>
public sealed class ParkNavigationMenu : Node, ILateUpdate
{
    private const string FadeInClip = "ParkNavigation_FadeIn", FadeOutClip = "ParkNavigation_FadeOut";
    private const float FadeSeconds = 0.33f, ButtonSide = 140, ArrowWidth = 124;

    /// <summary>How far the arrows and the buttons keep from the cells.</summary>
    private const float ArrowDistance = 76, ButtonDistance = 110;

    /// <summary>The strips at the top and the bottom of the window that belong to the park's display.</summary>
    private const float DisplayHeight = 330;

    /// <summary>What the display's buttons take of each lower corner.</summary>
    private static readonly Vector2 s_wideCorner = new(900, 550), s_tallCorner = new(540, 420);

    private readonly Row _buttons = new() { Spacing = Gap.Medium };
    private readonly Dictionary<GridPoint, Button> _arrows = [];
    private readonly ClipPlayer _clips;
    private Routine? _hiding;
    private bool _staysPut;

    public ParkNavigationMenu()
    {
        _clips = new ClipPlayer(new Clip(FadeInClip, FadeSeconds, t => Alpha = t), new Clip(FadeOutClip, FadeSeconds, t => Alpha = 1 - t));
        var arrow = Art.Get("Park/Arrow");
        AddArrow("Right", GridPoint.Right, arrow);
        AddArrow("Top", GridPoint.Up, arrow?.Mirrored);
        AddArrow("Left", GridPoint.Left, arrow?.Mirrored.Flipped);
        AddArrow("Bottom", GridPoint.Down, arrow?.Flipped);
        this.Fill().Hidden().With(_buttons.With(RemoveButton, MirrorButton, DeclineButton, ApplyButton), _clips);
    }

    public IconButton ApplyButton { get; } = new(KitArt.Check, ButtonStyle.Green, ButtonSide) { Name = "Apply" };

    public IconButton DeclineButton { get; } = new(KitArt.Close, ButtonStyle.Red, ButtonSide) { Name = "Decline" };

    public IconButton MirrorButton { get; } = new(Art.Get("Park/Mirror"), ButtonStyle.Blue, ButtonSide) { Name = "Mirror" };

    public IconButton RemoveButton { get; } = new(ParkArt.Store, ButtonStyle.Orange, ButtonSide) { Name = "Remove" };

    private static ParkManager Manager => ParkManager.Instance;

    public void Initialize()
    {
        Manager.EventPlacement += HandlePlacement;
        Manager.EventPlacementEnd += HandlePlacementClosed;
        ApplyButton.Clicked.Add(Apply);
        DeclineButton.Sounds(SoundName.ButtonClose).Clicked.Add(Manager.ClosePlacementMode);
        MirrorButton.Sounds(SoundName.ButtonRect).Clicked.Add(() => (Manager.Placement as DecorationPlacement)?.Mirror());
        RemoveButton.Sounds(SoundName.ButtonClose).Clicked.Add(() => (Manager.Placement as DecorationPlacement)?.Remove());
    }

    /// <summary>While the lesson holds the menu, a piece can only be moved and applied.</summary>
    public void SetTutorialActive(bool isActive) => RemoveButton.Enabled = MirrorButton.Enabled = DeclineButton.Enabled = !isActive;

    void ILateUpdate.LateUpdate()
    {
        if (Manager.Placement is not { Cells: var cells, World: var world })
        {
            return;
        }

        foreach (var (step, arrow) in _arrows)
        {
            var edge = world.ToWorld(ParkWorld.Grid.ToPoint(cells.Center + (step * cells.Size).ToVector() / 2));
            arrow.WorldPosition = edge + ArrowDistance * Vector2.Normalize(ParkWorld.Grid.ToPoint(step.ToVector()));
        }

        _staysPut &= _buttons.WorldBounds.Contains(Pointer.Position);
        if (!_staysPut)
        {
            var below = world.ToWorld(ParkWorld.Grid.FootOf(cells.Origin)) - new Vector2(0, ButtonDistance + ButtonSide / 2);
            _buttons.WorldPosition = ClearOfDisplay(below);
        }
    }

    protected override void OnDisable() => Active = false;

    // The buttons wait under the pointer, so that a row is laid by clicking on, and no second click lands on another of them.
    private void Apply()
    {
        var isApplied = Manager.Placement?.Apply() == true;
        _staysPut = true;
        SoundManager.Instance.PlayNormalSound(isApplied ? SoundName.ParkPlace : SoundName.CantHarvest);
    }

    // The display lies on top, and a click that was meant to apply must not open the town.
    private Vector2 ClearOfDisplay(Vector2 wanted)
    {
        var room = (Size - _buttons.Size) / 2;
        var reach = Vector2.Max(default, room - new Vector2(Gap.Medium, DisplayHeight));
        var place = Vector2.Clamp(wanted, -reach, reach);
        var clear = room - (GameSettings.Current.Landscape ? s_wideCorner : s_tallCorner);
        return place.Y >= -clear.Y ? place
            : clear.X >= 0 ? place with { X = Math.Clamp(place.X, -clear.X, clear.X) }
            : place with { Y = -clear.Y };
    }

    private void AddArrow(string name, GridPoint step, Sprite? picture)
    {
        _arrows[step] = Add(new PlainButton { new Image(picture).Sized(ArrowWidth, 0.7f * ArrowWidth) }.Named(name));
        _arrows[step].Sounds(SoundName.ButtonArrow).Clicked.Add(() => Manager.Placement?.MoveTo(Manager.Placement.Cells.Origin + step));
    }

    private void HandlePlacement()
    {
        MirrorButton.Active = RemoveButton.Active = Manager.Placement is DecorationPlacement;
        _hiding?.Stop();
        if (!Active || !BlocksHits)
        {
            (Active, BlocksHits) = (true, true);
            _clips.Play(FadeInClip);
        }
    }

    private void HandlePlacementClosed()
    {
        _staysPut = false;
        if (ActiveInScene && BlocksHits)
        {
            BlocksHits = false;
            _hiding = After(_clips.Play(FadeOutClip), () => Active = false);
        }
    }
}
