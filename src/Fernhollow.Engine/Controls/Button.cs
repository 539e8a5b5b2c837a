namespace Fernhollow.Engine.Controls;

/// <summary>A control that is clicked.</summary>
public class Button : Control, IClickHandler, IFocusable
{
    public Button(Action? clicked = null) => Clicked.Set(clicked);

    public Listeners Clicked { get; } = new();

    bool IFocusable.AcceptsFocus => IsUsable;

    /// <summary>Clicks from code, which works on a hidden or locked button too.</summary>
    public void Click()
    {
        OnClicked();
        Clicked.Invoke();
    }

    void IClickHandler.OnClick(PointerEvent pointer)
    {
        if (IsUsable)
        {
            OnPlayerClick();
        }
    }

    bool IFocusable.OnKey(KeyPress press)
    {
        // The focus stays behind when a click opens a dialog, and the key must not reach through that.
        if (press.Key != Key.Enter || Scene.HitFirst(WorldCenter)?.IsWithin(this) != true)
        {
            return false;
        }

        OnPlayerClick();
        return true;
    }

    /// <summary>Runs before the listeners on every click, and is not lost when they are cleared.</summary>
    protected virtual void OnClicked() { }

    /// <summary>A click by the player, as opposed to one from code.</summary>
    protected virtual void OnPlayerClick() => Click();
}
