/*
 * Fills a button from its record in Init, after which frame updates run the lock down and clicks
 * run the record's action. Until Init is called both do nothing, since Data is null. Calling Init
 * again replaces record, pop-up and timer, so a button can be reused.
 */
namespace Fernhollow.Foundation.Ui.Popups.Library;

/// <summary>Makes a button do what its record says, and counts its lock down.</summary>
public class PopupButton : Component, IUpdate
{
    private readonly TextNode _label;
    private IPopup? _popup;
    private float _lockTimer;

    /// <summary>Attaches itself to the button.</summary>
    public PopupButton(Button button, TextNode label)
    {
        (Button, _label) = (button, label);
        button.Add(this);
        button.Clicked.Add(OnClick);
    }

    public Button Button { get; }

    public BasePopupButtonData? Data { get; private set; }

    public virtual void Init(BasePopupButtonData data, IPopup popup)
    {
        Data = data;
        _popup = popup;
        _lockTimer = data.LockTime;
        _label.Text = data.Text;
        Button.Interactable = _lockTimer <= 0;
        Button.Enabled = true;
    }

    public void Disable() => Button.Enabled = false;

    void IUpdate.Update()
    {
        if (_lockTimer <= 0 || Data is null)
        {
            return;
        }

        // With a LockTime of 3 and frames of 0.5 s, the label reads "( 2 )" after the first,
        // because 2.5 rounds to the even number.
        _lockTimer -= Time.Delta;
        Button.Interactable = _lockTimer <= 0;
        _label.Text = Button.Interactable ? Data.Text : $"( {MathF.Round(_lockTimer)} )";
    }

    private void OnClick()
    {
        if (!Button.Enabled || Data is not { } data || _popup is null)
        {
            return;
        }

        // Set before the callback, so that a callback which calls Init leaves the button enabled.
        Button.Enabled = !data.DisableOnClick;
        data.OnClicked?.Invoke(_popup);
        if (data.ClosesPopup)
        {
            _popup.OnClickClose();
        }
    }
}

/// <summary>A <see cref="PopupButton"/> that also shows the amount and the picture of a <see cref="ValueButtonData"/>.</summary>
public sealed class ValuePopupButton(Button button, TextNode label, TextNode counter, Image image) : PopupButton(button, label)
{
    /// <summary>
    /// Needs a ValueButtonData; the cast throws for other records.
    /// </summary>
    public override void Init(BasePopupButtonData data, IPopup popup)
    {
        base.Init(data, popup);
        var value = (ValueButtonData)data;
        counter.Text = value.CounterText;
        image.Sprite = value.Sprite;
        image.Active = value.Sprite is not null;
    }
}
