/*
 * Stacks the illustration, the description and a row with decline before accept in a small dialog.
 * The illustration is empty as built here; being protected, it is there for a subclass to fill.
 */
namespace Fernhollow.Game.Ui.Prompts;

public partial class UISimplePopup
{
    private readonly Dialog _dialog = new(size: DialogSize.Small);
    private readonly Label _description = new Label(TextStyle.Body).AtLeast(height: 200);

    public TextButton AcceptButton { get; } = new() { Name = "Accept" };
    public TextButton DeclineButton { get; } = new(style: ButtonStyle.Red) { Name = "Decline" };

    /// <summary>The room above the question, for a picture.</summary>
    protected Stack Illustration { get; } = new();

    protected override Node Build() => _dialog.With(Illustration, _description, new ButtonRow { DeclineButton, AcceptButton });
}
