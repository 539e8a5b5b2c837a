/*
 * Keeps a row of text buttons in the order they were added, each with its own action; GetButton
 * takes that order as its index, counted from 0, and throws outside it.
 */
namespace Fernhollow.Game.Ui.Selection;

/// <summary>A row of amounts to choose from.</summary>
public sealed class AmountButtons : Row
{
    private readonly List<AmountButton> _buttons = [];

    public AmountButtons() => Spacing = Gap.Small;

    public void AddButton(Action? buttonAction, string text)
    {
        var button = Add(new AmountButton { Text = text });
        button.Clicked.Set(buttonAction);
        _buttons.Add(button);
    }

    public AmountButton GetButton(int index) => _buttons[index];

    /// <summary>
    /// Reaches the buttons added so far; one added later is not affected.
    /// </summary>
    public void ActivateButtons() => _buttons.ForEach(button => button.Interactable = true);

    public void DeactivateButtons() => _buttons.ForEach(button => button.Interactable = false);
}

/// <summary>One choice of an <see cref="AmountButtons"/> row.</summary>
public sealed class AmountButton : TextButton
{
    public AmountButton() : base(style: ButtonStyle.Blue) => Compact().AtLeast(160, 120);
}
