namespace Fernhollow.Engine.Input;

// Nodes and components implement these. An event starts at the frontmost hit target and goes to the nearest node, from there
// upwards, that has a running handler for it.

/// <summary>Hears the press of the primary button.</summary>
public interface IPointerDownHandler
{
    void OnPointerDown(PointerEvent pointer);
}

/// <summary>Hears the end of a press that began on it, wherever that is, or when a drag of another node takes the pointer over.</summary>
public interface IPointerUpHandler
{
    void OnPointerUp(PointerEvent pointer);
}

/// <summary>Hears a press and release that both lie on it.</summary>
public interface IClickHandler
{
    void OnClick(PointerEvent pointer);
}

/// <summary>Hears the pointer come onto the node or any of its children, also while the button is held.</summary>
public interface IPointerEnterHandler
{
    void OnPointerEnter(PointerEvent pointer);
}

/// <summary>Hears the pointer leave the node and its children.</summary>
public interface IPointerExitHandler
{
    void OnPointerExit(PointerEvent pointer);
}

/// <summary>Hears the pointer move while it is held.</summary>
public interface IDragHandler
{
    /// <summary>False starts the drag with the first move, in place of after <see cref="Pointer.DragThreshold"/>.</summary>
    bool UsesDragThreshold => true;

    /// <summary>A press that may become a drag.</summary>
    void OnPotentialDrag(PointerEvent pointer) { }

    /// <summary>False leaves the drag to a handler further up, as a list does with a drag across it.</summary>
    bool AcceptsDrag(PointerEvent pointer) => true;

    void OnBeginDrag(PointerEvent pointer) { }

    void OnDrag(PointerEvent pointer);

    void OnEndDrag(PointerEvent pointer) { }
}

/// <summary>Hears the wheel.</summary>
public interface IWheelHandler
{
    /// <summary>False leaves the wheel to a handler further up.</summary>
    bool AcceptsWheel(PointerEvent pointer) => true;

    void OnWheel(PointerEvent pointer);
}

/// <summary>A node that takes the keyboard's focus when it is pressed.</summary>
public interface IFocusable
{
    bool AcceptsFocus { get; }

    /// <summary>Whether the window should turn key presses into text for it.</summary>
    bool WantsText => false;

    void OnFocusChanged(bool focused) { }

    /// <returns>Whether the key was used.</returns>
    bool OnKey(KeyPress press);

    void OnText(string text) { }
}
