namespace Fernhollow.Testing;

// What a player does. All of it goes through the engine's input queue and hit-testing.
public partial class TestHost
{
    private const int DragFrames = 6;
    private const int MostWheelTurns = 200;
    private const double MostSettleSeconds = 0.6;
    private const float SettledDistance = 2;

    /// <summary>Clicks a node, or the control it lies in, after scrolling to it. Fails if it is hidden, locked or covered.</summary>
    public void Click(Node target)
    {
        var point = Hover(target);
        var button = target.FindAbove<Button>();
        var place = button?.WorldCenter ?? default;
        Press();
        if (button is null || Reach.Hits(button, point))
        {
            Release();
            return;
        }

        // A note slid over it just then, and a player clicks again beside that. A button that jumps away is a fault.
        Release();
        if (Vector2.Distance(button.WorldCenter, place) > SettledDistance || !CanClick(target))
        {
            throw Failure($"{button} moved away or was covered in the middle of the click.");
        }

        ClickAt(Hover(target));
    }

    /// <summary>Clicks what has a name or shows a text. Of several, it takes the first that a player could click.</summary>
    public void Click(string nameOrText, Node? within = null)
    {
        var first = Find<Node>(nameOrText, within);
        Node? open = null;
        TryWaitUntil(() => (open = Matches(nameOrText, within).Find(Reach.IsOpenOrScrolledAway)) is not null, Patience);
        Click(open ?? first);
    }

    public void Click<T>(Func<T, bool>? where = null, Node? within = null) where T : Node => Click(Find(where, within));

    /// <summary>Clicks a world point, whatever is there.</summary>
    public void ClickAt(Vector2 point)
    {
        MoveTo(point);
        Press();
        Release();
    }

    /// <summary>Whether a click would reach the node right now, without scrolling.</summary>
    public bool CanClick(Node target) => Reach.Obstacle(target, out _) is null;

    /// <summary>The world point at which a click reaches the node right now. Fails if there is none.</summary>
    public Vector2 PointToClick(Node target) =>
        Reach.Obstacle(target, out var point) is { } obstacle ? throw Failure($"Cannot click {target}: {obstacle}.") : point;

    /// <summary>Moves the pointer onto a node, with the checks of <see cref="Click(Node)"/>.</summary>
    /// <returns>The world point that it rests on.</returns>
    public Vector2 Hover(Node target)
    {
        var point = Aim(target);
        MoveTo(point);
        return point;
    }

    /// <summary>Moves the pointer onto a node if a click can get at it, after scrolling if need be.</summary>
    public Vector2? TryHover(Node target)
    {
        if (!Reach.IsOpenOrScrolledAway(target))
        {
            return null;
        }

        ScrollIntoView(target);
        if (Reach.Obstacle(target, out var point) is not null)
        {
            return null;
        }

        MoveTo(point);
        return point;
    }

    public void Hold(Node target, double seconds)
    {
        Hover(target);
        Press();
        Wait(seconds);
        Release();
    }

    public void MoveTo(Vector2 point) => Send(input => input.MovePointer(point));

    public void Press() => Send(input => input.PressPointer());

    public void Release() => Send(input => input.ReleasePointer());

    /// <summary>Presses at the first world point, moves through the others and lets go at once, which flings a list.</summary>
    public void Drag(Vector2 from, params IEnumerable<Vector2> path)
    {
        MoveTo(from);
        Press();
        foreach (var to in path)
        {
            for (var frame = 1; frame <= DragFrames; frame++)
            {
                MoveTo(Vector2.Lerp(from, to, frame / (float)DragFrames));
            }

            from = to;
        }

        Release();
    }

    /// <summary>Presses on the first node and sweeps over the others.</summary>
    public void DragOver(IEnumerable<Node> nodes)
    {
        var points = nodes.Select(Aim).ToList();
        Drag(points[0], points[1..]);
    }

    public void Slide(Slider slider, float value) => Drag(Aim(slider), slider.PointOf(value));

    /// <summary>Turns the wheel over a node, towards the end of a list for positive notches, and waits for lists to come to rest.</summary>
    public void Scroll(Node over, float notches)
    {
        MoveTo(Reach.PointOver(over) ?? throw Failure($"Cannot scroll {over}: {Reach.Obstacle(over, out _)}."));
        Send(input => input.TurnWheel(new Vector2(0, -notches)));
        WaitUntil(() => !FindAll<ScrollView>().Exists(view => view.IsMoving));
    }

    /// <summary>Wheels through a list from its start until a node that fits is there, as is needed where cells are recycled.</summary>
    public T ScrollUntil<T>(ScrollView view, Func<T, bool> where) where T : Node
    {
        Scroll(view, -view.Offset / ScrollView.WheelStep - 1);
        for (var turn = 0; !FindAll<T>(view).Any(where); turn++)
        {
            var before = view.Offset;
            Scroll(view, view.Direction.Of(view.Size) / 2 / ScrollView.WheelStep);
            if (view.Offset == before || turn == MostWheelTurns)
            {
                throw Failure($"No such {typeof(T).Name} is in {view}.");
            }
        }

        // Bringing it to the middle now keeps the cell from being recycled on the way to a click.
        var found = FindAll<T>(view).First(where);
        ScrollIntoView(found);
        return found;
    }

    /// <summary>Drags a view until a point of its world is in the middle, or as near as the view allows.</summary>
    public void PanTo(PanZoomView view, Vector2 point)
    {
        for (var hasMoved = true; hasMoved && Reach.PointOver(view) is { } grip;)
        {
            var before = view.Focus;
            var way = Vector2.Clamp(view.WorldCenter - view.Content.ToWorld(point), -view.Size / 2, view.Size / 2);
            if (way.Length() > 2 * Pointer.DragThreshold)
            {
                Drag(grip, grip + way);
            }

            // The world lies on whole pixels, so along an edge it would go to and fro by one for ever.
            hasMoved = Vector2.Distance(before, view.Focus) * view.Zoom > Pointer.DragThreshold;
        }
    }

    /// <summary>Turns the wheel at a point, inwards for positive notches, and waits for the view to come to rest.</summary>
    public void Zoom(PanZoomView view, Vector2 at, float notches)
    {
        MoveTo(at);
        Send(input => input.TurnWheel(new Vector2(0, notches)));
        WaitUntil(() => !view.IsZooming);
    }

    /// <summary>Clicks into a field and replaces what it holds.</summary>
    public void Type(TextInput field, string text)
    {
        Click(field);
        PressKey(Key.SelectAll);
        PressKey(Key.Backspace);
        Type(text);
    }

    /// <summary>Types at the caret of the focused field.</summary>
    public void Type(string text)
    {
        if (!Host.Input.WantsText)
        {
            throw Failure("No text field has the focus.");
        }

        Send(input => text.EnumerateRunes().ToList().ForEach(rune => input.TypeText(rune.ToString())));
    }

    public void PressKey(Key key, bool shift = false) => Send(input => input.PressKey(new KeyPress(key, shift)));

    private void Send(Action<InputQueue> gesture)
    {
        gesture(Host.Input);
        Step();
    }

    private Vector2 Aim(Node target)
    {
        AwaitRest(target);
        if (target.Parent?.FindAbove<PanZoomView>() is { } world && !CanClick(target))
        {
            PanTo(world, world.Content.ToLocal(target.WorldCenter));
        }

        if (TryWaitUntil(() => Reach.IsOpenOrScrolledAway(target), Patience))
        {
            ScrollIntoView(target);
            AwaitRest(target);
        }

        return PointToClick(target);
    }

    /// <summary>What never stops moving, such as a bouncing button, is clicked where it is.</summary>
    private void AwaitRest(Node target)
    {
        var last = new Vector2(float.PositiveInfinity);
        TryWaitUntil(IsAtRest, MostSettleSeconds);

        bool IsAtRest()
        {
            var distance = Vector2.Distance(last, target.WorldBounds.Min);
            last = target.WorldBounds.Min;
            return distance < SettledDistance;
        }
    }

    private void ScrollIntoView(Node target)
    {
        for (var turn = 0; turn < MostWheelTurns && Reach.ViewHiding(target) is { } view; turn++)
        {
            var away = view.ToLocal(target.WorldCenter) - view.Rect.Center;
            var before = view.Offset;
            Scroll(view, (view.Direction == Axis.Vertical ? -away.Y : away.X) / ScrollView.WheelStep);
            if (view.Offset == before)
            {
                return;
            }
        }
    }
}
