using Fernhollow.Foundation.Ui.Flex;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Widgets;

/// <summary>A list entry with buttons that fold out below it. A subclass adds its own content, then <see cref="ButtonParent"/>.</summary>
public class SubButtonBase : Column
{
    private readonly List<SubButton> _subButtons = [];
    private int _inUse, _baseIndex;
    private bool _unfolded;

    /// <summary>Raised with the entry's index, so that its list can fold the others in.</summary>
    public event Action<int>? EventButtonsUnfolded;

    public event Action<int>? EventButtonsCollapsed;

    /// <summary>Points the way in which a click folds the buttons.</summary>
    protected Image? Arrow { get; init; }

    protected Node ButtonParent { get; } = new FlexHorizontalLayoutGroup
    {
        Spacing = new Vector2(Gap.Small),
        Alignment = Anchor.Top,
        ControlChildSizeWidth = true,
        WrappingStyle = WrappingStyle.KnuthPlass,
    };

    /// <summary>Fills the next button.</summary>
    public void SetSubButton(Action buttonAction, string buttonText, string iconName, int index, ButtonStyle style = ButtonStyle.Blue)
    {
        _baseIndex = index;
        if (_inUse == _subButtons.Count)
        {
            _subButtons.Add(ButtonParent.Add(new SubButton()));
        }

        var button = _subButtons[_inUse++];
        button.SetButton(style, buttonAction);
        button.Icon.Sprite = SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, iconName);
        button.Text = buttonText.Translate();
        button.Active = _unfolded;
    }

    /// <summary>Folds in and forgets the buttons, which are kept for reuse.</summary>
    public void Reset()
    {
        _inUse = 0;
        Fold(unfolded: false);
    }

    public void Toggle() => Fold(!_unfolded);

    private void Fold(bool unfolded)
    {
        _unfolded = unfolded;
        Arrow?.Sprite = unfolded ? KitArt.Up : KitArt.Down;
        foreach (var (index, button) in _subButtons.Index())
        {
            button.Active = unfolded && index < _inUse;
        }

        (unfolded ? EventButtonsUnfolded : EventButtonsCollapsed)?.Invoke(_baseIndex);
    }
}

/// <summary>One of the buttons that fold out of a list entry.</summary>
public sealed class SubButton : TextButton
{
    public SubButton() : base(style: ButtonStyle.Blue) => Compact().Icon.Active = true;
}
