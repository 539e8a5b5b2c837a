/*
 * Lays out a speaking figure beside a speech bubble and exposes the bubble's parts, so that a
 * screen can fill in texts, button and countdown itself. The constructor arranges the nodes once;
 * Show then fills them for an offer, and starts with Clear so that a bubble can be used again.
 * Clear leaves header, speech, button and countdown alone, so those stay in the hands of the
 * screen.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Triggers;

/// <summary>Somebody who holds out an offer: a figure, and a speech bubble with a picture, texts and one button.</summary>
public sealed class OfferBubble : Stack
{
    private const float FigureAspect = 280f / 445, TileSide = 220;

    public OfferBubble(string figure)
    {
        var landscape = GameSettings.Current.Landscape;
        // The orientation is read once, here, so a bubble keeps the layout it was built with. The
        // width follows from the aspect: a height of 1000 gives about 629, and 460 gives about
        // 289.
        var height = landscape ? 1000 : 460;
        var speaker = new Figure(figure, loop: "talk").Sized(height * FigureAspect, height);
        var bubble = new SpeechBubble(landscape ? Anchor.Left : Anchor.Bottom)
        {
            HitTarget = true,
            Padding = Gap.Large,
            StretchChildren = true,
            Children =
            [
                Header,
                Speech,
                new Row { Spacing = Gap.Medium, Children = [new Spotlight(landscape ? 420 : 300) { Picture, Discount }, Details] },
                Goods,
                new ButtonRow { OldPrice, Button },
                CloseButton.IgnoreLayout().At(Anchor.TopRight, Anchor.Center, -Gap.Large, -Gap.Small),
            ],
        }.Wide(landscape ? 1400 : 1020);
        Details.With(Headline, Description, Amounts, Countdown.With(new Icon(IconSize.Tiny, KitArt.Clock), Timer));
        // In landscape the figure comes before the bubble; otherwise the bubble comes first and
        // the figure after it.
        this.Fill().Add(new Split { Spacing = Gap.Large, Children = landscape ? [speaker, bubble] : [bubble, speaker] });
    }

    public Label Header { get; } = new(TextStyle.Heading);
    public Label Speech { get; } = new(TextStyle.Body);
    public Label Headline { get; } = new(TextStyle.Strong);
    public Label Description { get; } = new(TextStyle.Small);
    public Label Timer { get; } = new Label(TextStyle.Amount).OneLine();
    public Row Countdown { get; } = new Row { Spacing = Gap.Small }.Hidden();
    public Row Amounts { get; } = new Row { Spacing = Gap.Small }.Hidden();
    public Icon Picture { get; } = new(IconSize.Large);
    public Badge Discount { get; } = new Badge().At(Anchor.TopLeft).Hidden();
    public OldPrice OldPrice { get; } = new();
    public CurrencyButton Button { get; } = new CurrencyButton().Named("Buy");
    public IconButton CloseButton { get; } = new(KitArt.Close, ButtonStyle.Red) { Name = "Close" };

    private Section Details { get; } = new() { Spacing = Gap.Small };
    private Row Goods { get; } = new() { Spacing = Gap.Small };

    /// <summary>Shows an offer's picture, goods and description.</summary>
    /// <param name="days">How long a single product lasts, on a screen that tells it.</param>
    public void Show(PremiumOffer offer, int? days = null)
    {
        // Tiles are appended below, so those of the offer shown before have to go first. This also
        // hides the headline, description and goods, which are switched on again as needed.
        Clear(offer.IconSprite);
        (Headline.Text, Description.Text) = OfferTexts.Pitch(offer, days);
        // The headline appears only on screens that pass a number of days.
        Headline.Active = days is not null;
        Description.Active = Goods.Active = true;
        foreach (var product in offer.Products)
        {
            Goods.Add(new RewardEntry(TileSide)).SetToPremiumProduct(product, 0, offer.FirstTier);
        }
    }

    /// <summary>Empties the bubble but for a picture.</summary>
    public void Clear(Sprite? picture)
    {
        Picture.Sprite = picture;
        Goods.DestroyChildren();
        Amounts.DestroyChildren();
        Headline.Active = Description.Active = Goods.Active = Amounts.Active = false;
        ShowDiscount(null, null);
    }

    /// <summary>
    /// A null badge hides the badge, so passing null twice, as Clear does, takes back an earlier
    /// discount.
    /// </summary>
    public void ShowDiscount(string? badge, string? oldPrice)
    {
        Discount.Label.Text = badge ?? "";
        Discount.Active = badge is not null;
        OldPrice.Show(oldPrice);
    }
}
