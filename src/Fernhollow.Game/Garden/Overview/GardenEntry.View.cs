/*
 * Builds the widgets of a garden row as three alternatives in one stack: the card of a usable
 * garden, the locked card and the buy card. Build assembles them once, from the constructor; after
 * that SetEntry and Refresh switch them on and off and fill in their contents. The badge for a new
 * garden is a child of the row itself and not of a card, so it has to be switched separately.
 */
using Fernhollow.Game.Garden.Storage;

namespace Fernhollow.Game.Garden.Overview;

public sealed partial class GardenEntry
{
    public const float RowHeight = 240;

    /// <summary>
    /// A garden with more products shows its first four: the slots are created once and SetToBought
    /// walks the slots, so a fifth product is left out.
    /// </summary>
    private const int ProductSlots = 4;
    private const float PictureSide = 190;

    private readonly StockIcon _icon = new(140);
    private readonly Label _name = new Label(TextStyle.Strong).Left().OneLine().Literal();
    private readonly Label _place = new Label(TextStyle.Hint).Left().OneLine();
    private readonly Row _strip = new() { Spacing = Gap.Small, Alignment = Anchor.Left };
    private readonly ProductSlot[] _slots = [.. Enumerable.Range(0, ProductSlots).Select(_ => new ProductSlot())];
    private readonly Icon _here =
        new Icon(IconSize.Small, Art.Get("MainElementsAtlas/icon_here")).IgnoreLayout().At(Anchor.TopLeft, -Gap.Small);
    private readonly Badge _new = new Badge("new".Translate(), Palette.Orange).At(Anchor.TopLeft, Gap.Tiny, -Gap.Tiny);
    private readonly Image _lockedPicture = new Image { Alpha = 0.6f }.Sized(PictureSide);
    private readonly Label _lockedText = new Label(TextStyle.Small).Left();
    private readonly Icon _lock = new Icon(IconSize.Small, KitArt.Lock).At(Anchor.BottomRight);
    private readonly ListRow _locked = new() { Plate = Plate.CardLocked };

    public CardButton ChangeGardenButton { get; } = new(Axis.Horizontal);

    public IconButton ChangeNameButton { get; } = new(KitArt.Edit, side: 112);

    public IconButton QuestButton { get; } = new(KitArt.Right, side: 112);

    public CardButton BuyNewGardenButton { get; } = new(Axis.Horizontal) { Plate = Plate.CardSpecial };

    private void Build() => this.With(
        ChangeGardenButton.With(
            new Spotlight(PictureSide) { _icon, _here },
            new Section { Spacing = 0, Children = [_name, _place, _strip.With(_slots)] },
            ChangeNameButton),
        _locked.With(_lockedPicture.With(_lock), _lockedText.Grow(), QuestButton),
        BuyNewGardenButton.With(
            new Image(Art.Get("MainElementsAtlas/icon_newgarden")).Sized(PictureSide),
            new Label(TextStyle.Heading, "Header_AddNewGardenButtonText").Left().Grow()),
        _new);

    /// <summary>A product that grows in the garden, ticked when some of it is ripe.</summary>
    private sealed class ProductSlot : Image
    {
        /// <summary>
        /// Property initializers run before the constructor body, so both marks exist when they are
        /// added as children.
        /// </summary>
        public ProductSlot() => this.Sized(84).With(Ready, Hungry);

        public Image Ready { get; } = new Image(KitArt.Done).Named(nameof(Ready)).Sized(48).At(Anchor.BottomRight, Gap.Tiny);

        public Image Hungry { get; } =
            new Image(Art.Get("MainElementsAtlas/icon_hungry")).Named(nameof(Hungry)).Sized(56).At(Anchor.BottomRight, Gap.Tiny);
    }
}
