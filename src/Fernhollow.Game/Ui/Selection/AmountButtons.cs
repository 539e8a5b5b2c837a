namespace Fernhollow.Game.Ui.Selection;

/// <summary>A row of amounts to choose from.</summary>
public sealed class AmountButtons : Row
{
    private readonly List<TextButton> _buttons = [];

    public AmountButtons() => Spacing = Gap.Small;

    public void AddButton(Action? buttonAction, string text)
    {
        var button = Add(new TextButton(style: ButtonStyle.Blue) { Text = text }.Compact().AtLeast(160, 120));
        button.Clicked.Set(buttonAction);
        _buttons.Add(button);
    }

    public TextButton GetButton(int index) => _buttons[index];

    public void ActivateButtons() => _buttons.ForEach(button => button.Interactable = true);

    public void DeactivateButtons() => _buttons.ForEach(button => button.Interactable = false);
}
