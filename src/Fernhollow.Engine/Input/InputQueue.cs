namespace Fernhollow.Engine.Input;

/// <summary>Where the window, or a test, hands in what the player does. It reaches the scene at the start of the next frame.</summary>
public sealed class InputQueue
{
    private readonly Queue<Action> _events = new();

    internal InputQueue() => Pointer = new PointerRouter(this);

    /// <summary>Whether a text field has the focus.</summary>
    public bool WantsText => Focus is IFocusable { WantsText: true };

    internal PointerRouter Pointer { get; }

    internal bool BackPressed { get; private set; }

    internal Node? Focus
    {
        get;
        set
        {
            var previous = field;
            if (previous == value)
            {
                return;
            }

            field = value;
            Log.Guard(previous as IFocusable, static loser => loser?.OnFocusChanged(false));
            if (field == value)
            {
                Log.Guard(value as IFocusable, static winner => winner?.OnFocusChanged(true));
            }
        }
    }

    public void MovePointer(Vector2 world) => _events.Enqueue(() => Pointer.Move(world));

    public void PressPointer() => _events.Enqueue(Pointer.Press);

    public void ReleasePointer() => _events.Enqueue(Pointer.Release);

    /// <summary>The pointer has left the window.</summary>
    public void RemovePointer() => _events.Enqueue(Pointer.Leave);

    public void TurnWheel(Vector2 notches) => _events.Enqueue(() => Pointer.Turn(notches));

    public void PressKey(KeyPress press) => _events.Enqueue(() =>
    {
        var used = Focus is IFocusable focus && focus.OnKey(press);
        BackPressed |= !used && press.Key == Key.Back;
    });

    public void TypeText(string text) => _events.Enqueue(() => (Focus as IFocusable)?.OnText(text));

    internal void Dispatch()
    {
        BackPressed = false;
        DropLostFocus();
        while (_events.TryDequeue(out var happening))
        {
            Log.Guard(happening, static call => call());
            DropLostFocus();
        }

        // Things come and go under a pointer that stands still.
        Pointer.RefreshHover();
    }

    private void DropLostFocus()
    {
        var keepsFocus = Focus is IFocusable { AcceptsFocus: true } && Focus.ActiveInScene;
        if (Focus is not null && !keepsFocus)
        {
            Focus = null;
        }
    }
}
