/*
 * Builds the cards from which the bank sells its exchanges: a plain one, and a wide one with a
 * countdown. The base constructor fills picture, header, amount and button from the config row;
 * the special constructor then runs over that finished card, replaces its plate, direction,
 * padding and header, and adds to its amounts and details. Neither class exchanges or refreshes
 * anything itself, but calls the actions it was given.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Premium.Bank;

/// <summary>One exchange of the bank: what it pays, with its bonus, and a button with the price.</summary>
public class ExchangeEntry : Panel
{
    public ExchangeEntry(DataCurrencyExchange row, Action exchange) : base(Ui.Kit.Plate.Card, Landscape ? Axis.Vertical : Axis.Horizontal)
    {
        Name = $"Exchange {row.Id}";
        StretchesAcross = true;
        Padding = Landscape ? Gap.Medium : Gap.Small;
        Header.Text = $"CurrencyName_{row.TargetCurrency}".Translate();
        Picture.Sprite = row.IconSprite;
        Button.SetButton(exchange, row.SourceCurrency, row.Price, ButtonStyle.Gold);

        var amount = CurrencyHelper.GetAmountFormated(Prices.WithExchangeBonus(row.TargetAmount, row.Bonus));
        Amounts.With(
            new Icon(IconSize.Tiny, SpriteService.IconOf(row.TargetCurrency)), new Label(TextStyle.Amount) { Text = amount }.OneLine());
        this.With(Picture, Details.With(Header, Amounts), Button);
        // A null bonus means no badge; a bonus of 20 reads "+20%".
        if (row.Bonus is { } bonus)
        {
            Add(new Badge($"+{bonus}%").At(Anchor.TopLeft, Gap.Tiny, -Gap.Tiny));
        }
    }

    public CurrencyButton Button { get; } = new CurrencyButton().Compact().Named("Exchange");

    protected static bool Landscape => GameSettings.Current.Landscape;

    /// <summary>
    /// Initializers run before the constructor bodies, so these parts exist when the constructor
    /// arranges them. They can use Landscape only because it is static.
    /// </summary>
    protected Icon Picture { get; } = new Icon(IconSize.Large).Sized(Landscape ? (float)IconSize.Large : 210);
    protected Section Details { get; } = new() { Spacing = Gap.Tiny };
    protected Label Header { get; } = new(TextStyle.Strong);
    protected Row Amounts { get; } = new() { Spacing = Gap.Small };
}

/// <summary>An exchange that lasts a day, across the bank's whole width.</summary>
public sealed class ExchangeEntry_Special : ExchangeEntry
{
    private readonly Label _time = new Label(TextStyle.Amount).OneLine();

    public ExchangeEntry_Special(DataCurrencyExchange row, DateTime end, Action exchange, Action expired) : base(row, exchange)
    {
        Plate = Ui.Kit.Plate.CardSpecial;
        Direction = Landscape ? Axis.Horizontal : Axis.Vertical;
        Padding = Gap.Medium;
        Header.Text = $"BankOffer{row.Id}".Translate();
        // With a bonus, the amount before it stands beside the raised one; without a bonus, null
        // is passed, as there is nothing to compare.
        Amounts.Add(new OldPrice()).Show(row.Bonus is null ? null : CurrencyHelper.GetAmountFormated(row.TargetAmount));
        Details.With(
            new Label(TextStyle.Hint, $"BankOffer{row.Id}_SpeechBubble"),
            new Row { Spacing = Gap.Small, Children = [new Icon(IconSize.Tiny, KitArt.Clock), _time] });
        Add(new SecondTicker(ShowTimer));
        // Sets the text at once, so that the label does not depend on the ticker's first call.
        _time.Text = OfferTexts.TimeLeft(end);

        void ShowTimer()
        {
            _time.Text = OfferTexts.TimeLeft(end);
            // The offer is over at the very moment of its end. UIBank passes Refresh as the
            // action, which clears the special offers, this entry among them.
            if (end <= FernDateTime.UtcNow)
            {
                expired();
            }
        }
    }
}
