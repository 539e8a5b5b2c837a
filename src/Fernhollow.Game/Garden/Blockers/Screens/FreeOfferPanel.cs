/*
 * Builds a panel with the speaking dwarf above a card that holds the gift, its usual price and the
 * button to take it. Show fills it from an offer and makes it visible; hiding it again and
 * handling the button's click are left to the screen that owns it.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>A protection that is given away, and the dwarf who brings it.</summary>
internal sealed class FreeOfferPanel : Section
{
    private readonly Icon _icon = new(IconSize.Medium), _oldPriceIcon = new(IconSize.Tiny);
    private readonly Label _headline = new Label(TextStyle.Heading).Left(), _description = new Label(TextStyle.Hint).Left();
    private readonly Label _speech = new(TextStyle.Small);
    private readonly OldPrice _oldPrice = new();

    public FreeOfferPanel()
    {
        // Read once, so the arrangement stays as it was when the panel was made: gift and price
        // side by side in landscape, one above the other otherwise.
        var landscape = GameSettings.Current.Landscape;
        var giver = new Stack { new Figure("Helper", "weed", "happy") { Scale = new Vector2(0.6f), Mirrored = true }.IgnoreLayout() };
        var text = new Section { Spacing = Gap.Tiny, Children = [_headline, _description] };
        var price = new Row { Spacing = Gap.Small, Children = [_oldPriceIcon, _oldPrice, new Spacer(Gap.Small), FreeButton] };
        var gift = new Row { Spacing = Gap.Medium, Children = [_icon, text] };
        this.With(
            new Row { Spacing = Gap.Large, Children = [giver.Sized(180, 250), new SpeechBubble(Anchor.Left) { _speech }] },
            new Panel(Plate.CardSpecial, landscape ? Axis.Horizontal : Axis.Vertical) { landscape ? gift.Grow() : gift.Stretch(), price });
    }

    public BaseButton FreeButton { get; } = new("button_free_summer_storm", ButtonStyle.Green);

    public void Show(PremiumOffer offer)
    {
        // The first tier's listed price is shown as the old price, to tell the player what the
        // gift would otherwise cost.
        var price = offer.PriceOf(offer.FirstTier);
        _icon.Sprite = offer.IconSprite;
        _oldPriceIcon.Sprite = SpriteService.IconOf(price.Currency);
        // Text keys are built from the offer's name, so an offer "X" needs both
        // "FreeOffer_Headline_X" and "FreeOffer_X_Speechbubble".
        _headline.Text = $"FreeOffer_Headline_{offer.Name}".Translate();
        _description.Text = offer.Description;
        _speech.Text = $"FreeOffer_{offer.Name}_Speechbubble".Translate();
        _oldPrice.Show($"{price.Listed}");
        Active = true;
        this.Punch(0.06f);
    }
}
