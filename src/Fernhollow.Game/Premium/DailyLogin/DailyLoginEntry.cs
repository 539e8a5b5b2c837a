/*
 * Draws the card of one day with its label, the icon of the first product and the amount. The
 * constructor compares the day with the last one collected, and Collect adds the mark later
 * without a rebuild. UIDailyLogin uses the two text helpers for its large display too.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.DailyLogin;

/// <summary>One day in the cycle of daily gifts.</summary>
public sealed class DailyLoginEntry : Card
{
    private readonly Icon _collected = new Icon(IconSize.Small, KitArt.Done).At(Anchor.BottomRight, Gap.Medium, -Gap.Tiny);

    public DailyLoginEntry(PremiumOffer offer, int day, int lastDayCollected)
    {
        var product = offer.Products[0];
        // With 3 as the last day collected, day 4 gets the special plate and days 1 to 3 carry the
        // mark.
        Plate = day == lastDayCollected + 1 ? Ui.Kit.Plate.CardSpecial : Plate;
        Padding = Gap.Small;
        _collected.Active = lastDayCollected >= day;
        this.Wide(GameSettings.Current.Landscape ? 306 : 220).With(
            new Label(TextStyle.Strong) { Text = DayText(day) },
            new Icon(IconSize.Medium, product.IconSprite) { _collected },
            new Label(TextStyle.Small) { Text = AmountText(product) }.OneLine());
    }

    public static string DayText(int day) => $"{GameManager.CurrentCulture.TextInfo.ToTitleCase("Day".Translate())} {day}";

    /// <summary>
    /// A BoostField skips OfferTexts.Extent. For other types a null from there falls back to the
    /// formatted amount.
    /// </summary>
    public static string AmountText(PremiumProduct product) =>
        (product.Type is PremiumProductType.BoostField ? null : OfferTexts.Extent(product, product.Amount))
        ?? CurrencyHelper.GetAmountFormated(product.Amount);

    public void Collect()
    {
        _collected.Active = true;
        _collected.Punch(0.6f);
    }
}
