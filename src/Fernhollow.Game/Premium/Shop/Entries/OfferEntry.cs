/*
 * Lays out the nodes that the cards derived from it share, and gives them helpers to fill these.
 * The constructor picks one of three arrangements from the orientation and completeRow. SetEntry,
 * which each concrete card supplies, then fills the card, mostly through ShowDescription,
 * ShowDisturber and ShowAction. A sale made through Buy raises EventButtonClicked once it has
 * started.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>A card that sells something: a picture, a name, some details and what to click.</summary>
public abstract class OfferEntry : Panel
{
    private const float InfoSide = 84;

    /// <param name="completeRow">Whether it has the shop's whole width, or shares it with another.</param>
    protected OfferEntry(Sprite plate, bool completeRow) : base(plate, Landscape ? Axis.Horizontal : Axis.Vertical)
    {
        Spacing = Landscape ? Gap.Medium : Gap.Small;
        // Created here and not at the property, since the style depends on completeRow. It must
        // exist before Details takes it in.
        Header = new Label(Landscape && completeRow ? TextStyle.Heading : TextStyle.Strong);
        // The method is virtual, so a click reaches the override of the derived card.
        InfoButton.Clicked.Add(OnInfoButtonClick);
        Actions.With(OldPrice, BuyButton);
        Details.With(Header, Description);
        if (Landscape)
        {
            Padding = new Insets(Gap.Large, Gap.Small, Gap.Large, Gap.Small);
            this.With(Picture, Details, Actions);
        }
        else if (completeRow)
        {
            var top = new Row { Spacing = Gap.Medium, Padding = new Insets(0, 0, Gap.Medium, 0), Children = [Picture, Details] };
            this.With(top.Stretch(), Actions);
        }
        else
        {
            this.With(Picture, Details.Grow(), Actions);
        }

        // Text is centred only on the narrow portrait card, where the picture stands above it; in
        // the other two arrangements it stands beside the picture.
        Header.Alignment = Description.Alignment = Landscape || completeRow ? Anchor.Left : Anchor.Center;
        this.With(InfoButton, Disturber);
    }

    /// <summary>A purchase has started; a screen locks itself until the answer.</summary>
    public event Action? EventButtonClicked;

    public CurrencyButton BuyButton { get; } = new CurrencyButton().Compact().AtLeast(Landscape ? 300 : 260, 120).Named("Buy");

    public IconButton InfoButton { get; } =
        new IconButton(KitArt.Info, side: InfoSide).Named("Info").IgnoreLayout().At(Anchor.TopRight, -Gap.Tiny, -Gap.Tiny);

    /// <summary>
    /// The constructor reads this once for the arrangement, so a card that already exists keeps its
    /// layout if the setting changes.
    /// </summary>
    protected static bool Landscape => GameSettings.Current.Landscape;

    protected Icon Picture { get; } = new(IconSize.Large);
    protected Section Details { get; } = new() { Spacing = Gap.Tiny };
    protected Label Header { get; }
    protected Label Description { get; } = new Label(TextStyle.Hint).Hidden();
    protected Row Actions { get; } = new() { Spacing = Gap.Small, Padding = new Insets(0, 0, Landscape ? Gap.Large : 0, 0) };
    protected OldPrice OldPrice { get; } = new();

    /// <summary>The mark on the corner that calls out a discount or a gift.</summary>
    protected Badge Disturber { get; } = new Badge().At(Anchor.TopLeft, Gap.Small, -Gap.Small).Hidden();

    public abstract void SetEntry(IOfferEntryData entryData);

    /// <summary>
    /// The event is raised only if the sale reports that it has started; otherwise a listening
    /// screen would lock itself with no answer to wait for.
    /// </summary>
    protected void Buy(OfferSale sale)
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
        if (sale.Buy(entry: this))
        {
            RaiseButtonClicked();
        }
    }

    protected virtual void OnInfoButtonClick() => SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);

    protected void RaiseButtonClicked() => EventButtonClicked?.Invoke();

    /// <summary>
    /// Null hides the label, whereas an empty string leaves it active without text.
    /// </summary>
    protected void ShowDescription(string? text) => (Description.Text, Description.Active) = (text ?? "", text is not null);

    protected void ShowDisturber(string? text) => (Disturber.Label.Text, Disturber.Active) = (text ?? "", text is not null);

    /// <summary>Gives the buy button a text in place of a price.</summary>
    protected void ShowAction(string text, ButtonStyle style, Action? action)
    {
        // A null action turns the button into a mere notice that can't be clicked. Interactable is
        // set either way, so that a card filled again recovers from an earlier notice.
        BuyButton.SetButton(style, action);
        BuyButton.Text = text;
        BuyButton.CurrencyIcon.Active = false;
        BuyButton.Interactable = action is not null;
    }
}
