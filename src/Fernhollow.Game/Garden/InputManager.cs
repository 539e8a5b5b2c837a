using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden;

/// <summary>The tools that the cursor can hold.</summary>
public enum MouseState { Normal, Plant, Water, Harvest }

/// <summary>Holds the cursor's tool, and handles the clicks that no field handles itself: on blockers and on the rain.</summary>
public sealed class InputManager : SaveLoadManager<InputManager>, IUpdate
{
    private const int ObjectionSize = 45;

    private readonly GardenCursor _cursor = new();
    private bool _hasObjected;

    public event Action<MouseState>? EventMouseStateChanged;

    /// <summary>How long the button has been held; 0 while it is up.</summary>
    public static float ClickTime => Pointer.HeldSeconds;

    /// <summary>False while the park is shown or a blocker's screen is open.</summary>
    public bool InputAllowed { get; set; }

    public MouseState ActualMouseState { get; private set; }
    public Particles CursorWaterParticle => _cursor.Water;

    /// <summary>The bubble of the planting tool, which the display colours while the storage is empty.</summary>
    public Panel CursorProductBubble => _cursor.Bubble;

    /// <summary>The layer in front of the screens, on which the cursor and the rain are drawn.</summary>
    public Node CanvasFlyingIcons { get; } = new Node("Garden overlay") { SortingOrder = SortingOrders.Effects, BlocksHits = false }.Fill();

    // A window has no notches, so all of it is safe.
    public float GetCanvasHeight() => Viewport.Current.Bounds.Height;

    public float GetCanvasWidth() => Viewport.Current.Bounds.Width;

    /// <summary>Takes up a tool, or puts it down if it is the one in hand.</summary>
    public void SetMouseState(MouseState state)
    {
        ActualMouseState = state == ActualMouseState ? MouseState.Normal : state;
        _hasObjected = false;
        _cursor.Show(ActualMouseState, ActualMouseState == MouseState.Plant ? SeedIcon() : null);
        EventMouseStateChanged?.Invoke(ActualMouseState);
    }

    /// <summary>Says over a field why the tool does nothing there. Once is enough for a whole row.</summary>
    public void Object(string reason, Field field)
    {
        if (!_hasObjected)
        {
            _hasObjected = true;
            FlyingTextService.Instance.SpawnFlyingText(reason, field, ObjectionSize);
        }
    }

    /// <summary>Puts the tool down without telling anybody.</summary>
    public void ResetMouse()
    {
        ActualMouseState = MouseState.Normal;
        _cursor.Show(MouseState.Normal, null);
    }

    public override void Initialize()
    {
        Whereabouts.Instance.OnArrived += () => InputAllowed = Whereabouts.Instance.InView is GardenKind;
    }

    void IUpdate.Update()
    {
        _cursor.WorldPosition = Pointer.IsHeld ? Pointer.Position : _cursor.WorldPosition;
        if (InputAllowed && Pointer.WentDown && GardenTutorial.AllowsClicks)
        {
            HandleClick();
        }

        var leavesTrace = InputAllowed && Pointer.IsHeld && ActualMouseState == MouseState.Normal && Pointer.Target is (null or Field)
            && GardenManager.Instance.ActiveGardenType != GardenType.None;
        if (leavesTrace)
        {
            _cursor.Trace.Play();
        }
        else if (_cursor.Trace.IsPlaying)
        {
            _cursor.Trace.Stop();
        }
    }

    protected override void OnCreate() => GardenStage.Instance.Parent?.Add(CanvasFlyingIcons.With(_cursor));

    private static Sprite? SeedIcon() => (GardenManager.Instance.ActiveKind as BedKind)?.SeedIcon;

    private void HandleClick()
    {
        // A player's first rain, the tutorial's, cannot be skipped.
        if (!EventManager.EventAllowed && GameManager.User.Statistics.GetValueOrDefault(nameof(StatisticsType.summerstorm)) > 0)
        {
            EventManager.Instance.SkipSummerRain();
        }
        else if (Pointer.Target is not Field field)
        {
            ResetMouse();
        }
        else if (ActualMouseState == MouseState.Normal && !GardenTutorial.IsGardenCovered && !BoostFieldsUI.Instance.BoosterUIOpen)
        {
            HandleFieldClick(field);
        }
    }

    private void HandleFieldClick(Field field)
    {
        if (field.IsFree || field.IsEventClearing || !GardenManager.Instance.AreFieldsInPlay)
        {
            return;
        }

        InputAllowed = false;
        var clicked = new EventPopupData(field.FieldBlockedState, field.FieldId, field.BlockerKey);
        if (field.FieldBlockedState == FieldBlockedState.BlockedTent)
        {
            GameManager.OpenPopup<UIBlockerOffer>(clicked);
        }
        else
        {
            GameManager.OpenPopup<UIEventPopUpFree>(clicked);
        }
    }
}
