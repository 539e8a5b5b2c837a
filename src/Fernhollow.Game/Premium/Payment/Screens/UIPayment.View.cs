/*
 * Lays out the payment dialog, with a receipt picture beside the description and the reload hint.
 * The dialog's own close button is left out, so a disabled Okay button leaves no button to close
 * it with.
 */
namespace Fernhollow.Game.Premium.Payment.Screens;

public sealed partial class UIPayment
{
    private readonly Dialog _dialog = new Dialog().WithoutCloseButton();
    private readonly Label _description = new(TextStyle.Body);
    private readonly Label _reloadHint = new(TextStyle.Hint, "Payment_Reload_Hint");
    private readonly TextButton _okayButton = new("Okay");

    protected override Node Build() => _dialog.With(
        new Split
        {
            new Spotlight { new Icon(IconSize.Huge, Art.Get("PremiumAtlas/Receipt")) },
            new Section { _description, _reloadHint },
        },
        new ButtonRow { _okayButton });
}
