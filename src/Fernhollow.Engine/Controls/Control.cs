namespace Fernhollow.Engine.Controls;

/// <summary>The looks that a control can have.</summary>
public enum ControlState { Normal, Hovered, Pressed, Disabled }

/// <summary>Something that the player operates. Its look is its children, which it fits as a stack does.</summary>
/// <remarks>
/// It is off in three ways: hidden (<see cref="Node.Active"/>); not <see cref="Node.Interactable"/>, which shows as
/// <see cref="ControlState.Disabled"/>; and not <see cref="Enabled"/> or locked by an ancestor, which keeps its look.
/// </remarks>
public abstract class Control : Stack, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler
{
    private bool _isHovered;

    protected Control(string? name = null) : base(name) => HitTarget = true;

    public bool Enabled
    {
        get;
        set
        {
            field = value;
            RefreshState();
        }
    } = true;

    /// <summary>Whether the control answers the player now.</summary>
    public bool IsUsable => Enabled && ActiveInScene && InteractableInScene;

    /// <summary>Whether a press that began on the control is still held, on it or not.</summary>
    public bool IsPressed { get; private set; }

    public ControlState State { get; private set; }

    public Listeners<ControlState> StateChanged { get; } = new();

    /// <summary>Whether the pressed look lasts when the held pointer slips off, as on a slider.</summary>
    private protected virtual bool KeepsGrip => false;

    void IPointerEnterHandler.OnPointerEnter(PointerEvent pointer) => SetPointer(hovered: true, IsPressed);

    void IPointerExitHandler.OnPointerExit(PointerEvent pointer) => SetPointer(hovered: false, IsPressed);

    void IPointerUpHandler.OnPointerUp(PointerEvent pointer) => SetPointer(_isHovered, pressed: false);

    void IPointerDownHandler.OnPointerDown(PointerEvent pointer)
    {
        if (IsUsable)
        {
            SetPointer(_isHovered, pressed: true);
            OnPressed(pointer);
        }
    }

    /// <summary>Where a subclass shows <see cref="State"/>.</summary>
    protected virtual void OnStateChanged() { }

    /// <summary>The player pressed the control while it was usable.</summary>
    protected virtual void OnPressed(PointerEvent pointer) { }

    private protected override void OnAvailabilityChanged()
    {
        IsPressed &= IsUsable;
        RefreshState();
    }

    private void SetPointer(bool hovered, bool pressed)
    {
        (_isHovered, IsPressed) = (hovered, pressed);
        RefreshState();
    }

    private void RefreshState()
    {
        var state = !Interactable ? ControlState.Disabled
            : !IsUsable ? ControlState.Normal
            : IsPressed && (_isHovered || KeepsGrip) ? ControlState.Pressed
            : _isHovered ? ControlState.Hovered
            : ControlState.Normal;
        if (state != State)
        {
            State = state;
            OnStateChanged();
            StateChanged.Invoke(state);
        }
    }
}
