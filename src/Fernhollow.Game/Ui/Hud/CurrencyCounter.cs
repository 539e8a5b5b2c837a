/*
 * Lays out one currency's picture, balance and plus button, and leaves the amount blank until
 * Refresh reads the user's balance. Refresh has to be called after a change, as nothing here
 * listens for one. The last balance is kept in _shown to tell a gain from a loss.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Ui.Hud;

/// <summary>A balance between its currency's picture and the button that leads to more of it.</summary>
public sealed class CurrencyCounter : Node
{
    private const float ButtonSide = 108, IconSide = 136;

    private readonly int _currency;
    private readonly ProductIcon _icon;
    private long? _shown;

    public CurrencyCounter(int currency, string buttonName)
    {
        _currency = currency;
        _icon = new ProductIcon(IconSize.Medium, currency);
        Button = new IconButton(KitArt.Plus, ButtonStyle.Grey, ButtonSide) { Name = buttonName };
        this.High(ButtonSide).With(
            new Image(Plate.Pill).Fill(new Insets(IconSide / 3, Gap.Tiny, Gap.Tiny, Gap.Tiny)),
            Amount.Fill(new Insets(IconSide, 0, ButtonSide + Gap.Small, 0)),
            _icon.Sized(IconSide).At(Anchor.Left, Anchor.Center, IconSide / 2),
            Button.At(Anchor.Right));
    }

    public Label Amount { get; } = new Label(TextStyle.Heading).OneLine().Right();
    public IconButton Button { get; }

    public void Refresh()
    {
        var balance = GameManager.User.Money.GetValueOrDefault(_currency);
        // Only a gain punches the icon: 100 to 150 does, 150 to 100 does not. On the first call
        // _shown is null, which makes the comparison false.
        if (balance > _shown)
        {
            _icon.Punch();
        }

        _shown = balance;
        Amount.Text = CurrencyHelper.GetAmountFormated(balance);
    }
}
