/*
 * Lays out the name dialog: a figure beside the prompt, the input and the response line, with the
 * button below; the line's minimum height keeps its place while it has no text.
 */
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Services.Account;

public sealed partial class UINameUser
{
    private readonly Dialog _dialog = new();
    private readonly Label _prompt = new(TextStyle.Heading);
    private readonly Label _response = new Label(TextStyle.Small).AtLeast(height: 64);

    public TextField NameInput { get; } = new("Name_InputPlaceholder");

    public CurrencyButton NameButton { get; } = new();

    protected override Node Build() => _dialog.With(
        new Split { new Spotlight { new Figure("Pip", loop: "idle") }, new Section { _prompt, NameInput, _response } },
        new ButtonRow { NameButton });
}
