namespace Fernhollow.Engine.Input;

/// <summary>The keys that mean something by themselves, and the editing shortcuts. Letters arrive as text.</summary>
public enum Key { Back, Enter, Tab, Backspace, Delete, Left, Right, Home, End, SelectAll, Copy, Cut, Paste }

/// <summary>One press of a key, or one repeat of a held key.</summary>
public readonly record struct KeyPress(Key Key, bool Shift = false);

/// <summary>The running host's keyboard.</summary>
public static class Keyboard
{
    /// <summary>The <see cref="IFocusable"/> node that keys and text go to.</summary>
    public static Node? Focus
    {
        get => GameHost.Current.Input.Focus;
        set => GameHost.Current.Input.Focus = value;
    }

    /// <summary>Whether the back key (Escape) was pressed in this frame and the focused node had no use for it.</summary>
    public static bool BackPressed => GameHost.Current.Input.BackPressed;
}
