/*
 * Follows one pointer and decides which node hears of it. InputQueue runs Move, Press, Release,
 * Leave and Turn in the order they were queued, and calls RefreshHover once more at the end of
 * each dispatch. RefreshHover keeps Target current, and the gestures search from a target upwards
 * with Nearest and call the handlers through Send. Press records where the gesture began; Move may
 * turn it into a drag, and Release settles click and drag and clears that state.
 */
namespace Fernhollow.Engine.Input;

/// <summary>Turns moves, presses and releases into the calls of the handler interfaces.</summary>
internal sealed class PointerRouter(InputQueue input)
{
    // A held pointer is followed in steps of this length, so that a quick sweep enters everything on its way.
    private const float SweepStep = 48;
    private const double DoubleClickSeconds = 0.5;

    /// <summary>
    /// The nodes that were told of an enter and not yet of an exit: the target and its parents.
    /// </summary>
    private readonly List<Node> _hovered = [];
    private bool _isInWindow;
    private Vector2 _pressPosition, _delta;
    /// <summary>
    /// Clicks and drags are searched from _pressTarget, even when the pointer has moved on.
    /// _pressed is the node still owed a pointer-up, and _dragged is set only while a drag runs.
    /// </summary>
    private Node? _pressTarget, _pressed, _dragged;

    public Vector2 Position { get; private set; }

    public Node? Target { get; private set; }

    public bool IsHeld { get; private set; }

    public long DownFrame { get; private set; } = -1;

    public double DownTime { get; private set; }

    public bool IsRepeated { get; private set; }

    private PointerEvent Event => new() { Position = Position, Delta = _delta, PressPosition = _pressPosition, Target = Target };

    public void Move(Vector2 to)
    {
        var from = Position;
        _isInWindow = true;
        _delta = to - from;
        // A held move of 100 units takes (int)(100 / 48) + 1 = 3 steps. Once a drag runs, or with
        // the button up, only the end point counts.
        var steps = IsHeld && _dragged is null ? (int)(_delta.Length() / SweepStep) + 1 : 1;
        for (var step = 1; step <= steps; step++)
        {
            Position = Vector2.Lerp(from, to, step / (float)steps);
            RefreshHover();
        }

        // The last check is needed because OnBeginDrag, called within TryBeginDrag, may have
        // hidden the node.
        if (IsHeld && to != from && (_dragged is not null || TryBeginDrag()) && _dragged!.ActiveInScene)
        {
            Send<IDragHandler>(_dragged, Event, static (handler, pointer) => handler.OnDrag(pointer));
        }
    }

    public void Press()
    {
        // Ends a press whose release never arrived, before its state is overwritten.
        Release();
        RefreshHover();
        // Must precede the new DownTime and _pressPosition, as it compares with the previous
        // press: 0.3 seconds later and 10 units away counts, 0.5 seconds later does not.
        IsRepeated = Time.Now - DownTime < DoubleClickSeconds && Vector2.Distance(Position, _pressPosition) < Input.Pointer.DragThreshold;
        IsHeld = true;
        DownFrame = Time.Frame;
        DownTime = Time.Now;
        _pressPosition = Position;
        _delta = default;
        _pressTarget = Target;
        _pressed = Nearest(Target, TakesPresses);
        // Pressing where nothing accepts focus sets null, which takes the focus from its holder.
        input.Focus = Nearest(Target, static node => node is IFocusable { AcceptsFocus: true });
        Send<IPointerDownHandler>(_pressed, Event, static (handler, pointer) => handler.OnPointerDown(pointer));
        Send<IDragHandler>(Nearest(_pressTarget, Has<IDragHandler>), Event, static (handler, pointer) => handler.OnPotentialDrag(pointer));
    }

    public void Release()
    {
        if (!IsHeld)
        {
            return;
        }

        RefreshHover();
        IsHeld = false;
        // Read before EndPress clears _pressed. It is already null if another node's drag took the
        // press over, and then no click follows.
        var clicked = _pressed is null ? null : Nearest(_pressTarget, Has<IClickHandler>);
        EndPress();
        if (clicked == Nearest(Target, Has<IClickHandler>))
        {
            Send<IClickHandler>(clicked, Event, static (handler, pointer) => handler.OnClick(pointer));
        }

        Send<IDragHandler>(_dragged, Event, static (handler, pointer) => handler.OnEndDrag(pointer), evenHidden: true);
        _pressTarget = _dragged = null;
    }

    public void Leave()
    {
        _isInWindow = false;
        RefreshHover();
    }

    public void Turn(Vector2 notches)
    {
        RefreshHover();
        var turn = Event with { Wheel = notches };
        // The node is chosen if one of its handlers accepts, but Send then calls OnWheel on all
        // its running wheel handlers.
        var node = Nearest(Target, node => Has<IWheelHandler>(node, handler => handler.AcceptsWheel(turn)));
        Send<IWheelHandler>(node, turn, static (handler, pointer) => handler.OnWheel(pointer));
    }

    public void RefreshHover()
    {
        var target = _isInWindow ? Scene.HitFirst(Position) : null;
        if (target != Target)
        {
            Hover(target);
        }
    }

    private void Hover(Node? target)
    {
        Target = target;
        // With no target the comparison holds for every node, so all are left. FindAll returns a
        // new list, which lets the loop remove from _hovered.
        foreach (var left in _hovered.FindAll(node => target?.IsWithin(node) != true))
        {
            _hovered.Remove(left);
            Send<IPointerExitHandler>(left, Event, static (handler, pointer) => handler.OnPointerExit(pointer), evenHidden: true);
        }

        // Stops at the first node already entered: going from one button to its sibling, their
        // shared parent hears nothing.
        for (var node = target; node is not null && !_hovered.Contains(node); node = node.Parent)
        {
            _hovered.Add(node);
            Send<IPointerEnterHandler>(node, Event, static (handler, pointer) => handler.OnPointerEnter(pointer));
        }
    }

    private static Node? Nearest(Node? node, Func<Node, bool> matches) =>
        node is null || matches(node) ? node : Nearest(node.Parent, matches);

    private static bool TakesPresses(Node node) =>
        Has<IPointerDownHandler>(node) || Has<IPointerUpHandler>(node) || Has<IClickHandler>(node);

    private static bool Has<T>(Node node) => Has<T>(node, static _ => true);

    private static bool Has<T>(Node node, Func<T, bool> matches) => Handlers<T>(node, evenHidden: false).Any(matches);

    private static IEnumerable<T> Handlers<T>(Node node, bool evenHidden) =>
        node.Components.Prepend<SceneObject>(node).Where(member => evenHidden ? !member.IsDestroyed : member.IsRunning).OfType<T>();

    /// <summary>Whatever ends a gesture is also told to nodes hidden meanwhile, so that none is left waiting for it.</summary>
    private static void Send<T>(Node? node, PointerEvent pointer, Action<T, PointerEvent> call, bool evenHidden = false)
    {
        // Copied first, since a handler may add or remove components while it is called.
        foreach (var handler in node is null ? [] : Handlers<T>(node, evenHidden).ToList())
        {
            Log.Guard(handler, listener => call(listener, pointer));
        }
    }

    private bool TryBeginDrag()
    {
        var start = Event with { Delta = Position - _pressPosition };
        var isFar = start.Delta.Length() >= Pointer.DragThreshold;
        // After 10 units only handlers without a threshold are asked, after 30 all are. If none
        // accepts, the next move asks again.
        _dragged = Nearest(_pressTarget, node =>
            Has<IDragHandler>(node, drag => (isFar || !drag.UsesDragThreshold) && drag.AcceptsDrag(start)));
        if (_dragged is null)
        {
            return false;
        }

        if (_dragged != _pressed)
        {
            // The pressed node hears its pointer-up now, and clearing _pressed rules out its
            // click.
            EndPress();
        }

        // Makes the first OnDrag cover the whole way since the press, as OnBeginDrag does.
        _delta = start.Delta;
        Send<IDragHandler>(_dragged, start, static (handler, pointer) => handler.OnBeginDrag(pointer));
        return true;
    }

    private void EndPress()
    {
        var pressed = _pressed;
        // Cleared before the call, so that one press gives one pointer-up.
        _pressed = null;
        Send<IPointerUpHandler>(pressed, Event, static (handler, pointer) => handler.OnPointerUp(pointer), evenHidden: true);
    }
}
