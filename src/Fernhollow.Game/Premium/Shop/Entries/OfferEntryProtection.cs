/*
 * Sells one offer as a full-row card with a button for each tier on sale. SetEntry clears the
 * action row and adds an OfferEntryProtectionButton per amount key, with a callback that buys that
 * key. The button works out length, price and discount in its constructor, so a refill replaces
 * the buttons instead of updating them.
 */
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>Sells days of a helper's work, with a button for each price tier.</summary>
public sealed class OfferEntryProtection : OfferEntry
{
    public OfferEntryProtection() : base(Ui.Kit.Plate.Card, completeRow: true)
    {
        InfoButton.Active = false;
        Actions.Padding = default;
    }

    public override void SetEntry(IOfferEntryData entryData)
    {
        // The cast throws for other entry data, so the shop style of this entry must only be used
        // with premium offers.
        var data = (OfferEntryDataPremiumOffer)entryData;
        var offer = data.PremiumOffer;
        Name = offer.Name;
        Header.Text = offer.TranslatedName;
        Picture.Sprite = offer.IconSprite;
        ShowDescription(offer.Description);

        Actions.DestroyChildren();
        // While the data asks for the bought check and the offer is still unbought, only the first
        // price key gets a button; otherwise all keys do.
        foreach (var amountKey in data.CheckIfBought && !offer.WasBought ? offer.Prices.Keys.Take(1) : offer.Prices.Keys)
        {
            Actions.Add(new OfferEntryProtectionButton(offer, amountKey, () => Buy(new OfferSale(offer, amountKey))));
        }
    }
}

/// <summary>One tier of a protection: how long it lasts, its price and its discount.</summary>
public sealed class OfferEntryProtectionButton : Panel
{
    private const int ShortDays = 5, LongDays = 20;
    private const float LongBadgeScale = 1.2f, ExtentHeight = 82, TierWidth = 262;

    public OfferEntryProtectionButton(PremiumOffer offer, int amountKey, Action buy) : base(Ui.Kit.Plate.Well)
    {
        var price = offer.PriceOf(amountKey);
        var product = offer.Products[0];
        // The key multiplies the first product's amount: key 3 of a product worth 7 gives 21.
        var amount = amountKey * product.Amount;
        Name = $"Tier {amountKey}";
        Spacing = Gap.Tiny;
        Padding = new Insets(Gap.Tiny, Gap.Large, Gap.Tiny, Gap.Small);
        Button.SetButton(buy, price.Currency, price.Due, ButtonStyle.Gold);
        // Only garden events count as days. Other products get 0, which means no size tag and a
        // badge of normal scale.
        var days = product.Type is PremiumProductType.GardenEvents ? amount : 0;
        var extent = new Label(TextStyle.Strong) { Text = SizeTag(days) + (OfferTexts.Extent(product, amount) ?? $"{amount}") };
        this.With(extent.OneLine().High(ExtentHeight), Button.Stretch());
        this.Wide(TierWidth);
        if (price.Discount > 0)
        {
            // Days above 20 enlarge the badge: 20 keeps scale 1 and size 55, while 21 gets 1.2 and
            // size 60.
            Add(new Badge($"-{price.Discount}%").At(Anchor.Top, Anchor.Center, y: Gap.Tiny)).Scale =
                new Vector2(days > LongDays ? LongBadgeScale : 1);
        }
    }

    public CurrencyButton Button { get; } = new CurrencyButton().Compact().Named("Buy");

    // The longer a protection lasts, the louder it says so.
    private static string SizeTag(int days) => days switch
    {
        0 => "",
        <= ShortDays => "<size=50>",
        <= LongDays => "<size=55>",
        _ => "<size=60>",
    };
}
