/*
 * Stacks the description over a row with cancel before okay in a small dialog; OnOpened fills in
 * the texts and hides buttons without one.
 */
namespace Fernhollow.Game.Ui.Prompts;

public sealed partial class UIInfoPopup
{
    private readonly Dialog _dialog = new(size: DialogSize.Small);
    private readonly Label _description = new Label(TextStyle.Body).AtLeast(height: 200);
    private readonly TextButton _cancelButton = new(style: ButtonStyle.Red);
    private readonly TextButton _okayButton = new();

    protected override Node Build() => _dialog.With(_description, new ButtonRow { _cancelButton, _okayButton });
}
