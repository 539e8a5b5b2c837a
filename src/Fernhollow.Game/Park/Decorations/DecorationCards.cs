/*
 * Draws decorations as clickable cards. DecorationCard holds the shared picture, name, popularity
 * and corner badges, and its Show fills them. The two sealed cards call Show first in SetEntry and
 * then add what is theirs: a price tag, or a stored amount and a parts bar. Show keeps the piece
 * in Piece and the click handlers read it only at the click, so one card can be filled again for
 * another piece.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Decorations;

/// <summary>A piece in a list, with its picture, name and popularity.</summary>
public abstract class DecorationCard : CardButton
{
    public const float Breadth = 400;

    // The marks on the two corners differ in length.
    private const float BetweenMarks = 26;

    // The pins' line stands before the foot of the picture.
    private const float PictureWidth = 300, PictureHeight = 220, HeightAbovePins = 185;

    private readonly Image _icon = new();
    private readonly Label _name = new Label(TextStyle.Small).OneLine();
    private readonly IconAmount _popularity = new(style: TextStyle.Strong, size: IconSize.Tiny);
    private readonly Badge _new = new("New".Translate(), Palette.Orange), _contest = new("contest_disturber".Translate(), Palette.Violet);
    private readonly PinFacts _pins = new();

    protected DecorationCard()
    {
        _popularity.Icon.Sprite = ParkArt.Heart;
        this.With(
            new Node("Picture") { _icon.At(Anchor.Top), _pins.At(Anchor.Bottom) }.Sized(PictureWidth, PictureHeight),
            _name,
            new Row { _popularity, new Spacer(), Amount }.Stretch());
        _new.At(Anchor.TopRight, -Gap.Tiny, -Gap.Tiny).SetParent(this);
        _contest.At(Anchor.TopLeft, Gap.Tiny, -Gap.Tiny).SetParent(this);
    }

    /// <summary>
    /// Null until Show has run for the first time.
    /// </summary>
    public ParkPiece? Piece { get; private set; }

    /// <summary>
    /// The base class only places this label at the end of the popularity row. The subclasses write
    /// its text, and DecorationEntry hides it on cards for parts.
    /// </summary>
    protected Label Amount { get; } = new Label(TextStyle.Strong).OneLine();

    protected void Show(ParkPiece piece, bool isNew)
    {
        Piece = piece;
        Name = piece.Data.Name;
        _icon.Sprite = piece.Data.DecorationIcon;
        _name.Text = piece.Data.TranslatedName;
        _popularity.Label.Text = $"{piece.Data.Popularity}";
        _new.Active = isNew;
        _pins.Show(piece);
        // Read after _pins.Show, because the pins' own Active decides here whether the piece gets
        // the contest badge.
        _contest.Active = _pins.Active;
        // With pins the picture is 185 high instead of 220, which leaves 35 free at the foot of
        // its frame, and it moves 26 sideways. Both branches set size and shift, so a card that
        // showed pins before is put back for a piece without them.
        _icon.Sized(PictureWidth, _pins.Active ? HeightAbovePins : PictureHeight).Shift =
            _pins.Active ? new Vector2(BetweenMarks, 0) : default;
    }
}

/// <summary>A piece in the shop: its price, or why it cannot be bought.</summary>
public sealed class DecorationShopEntry : DecorationCard
{
    public const float Length = 500;

    private readonly IconAmount _price = new(style: TextStyle.Caption, size: IconSize.Tiny);
    private readonly Panel _tag = new(null, Axis.Horizontal) { Padding = new Insets(Gap.Small, Gap.Small, Gap.Small, Gap.Medium) };

    public DecorationShopEntry()
    {
        Add(_tag.With(_price).Stretch().High(108));
        Clicked.Add(() => GameManager.OpenPopup<UIBuyDecoration>(Piece));
    }

    public void SetEntry(ParkPiece piece, bool isNew)
    {
        Show(piece, isNew);
        // Must be set before the plates, which read it: a card that can be clicked gets the normal
        // plate and a green tag, a locked or maxed-out one the locked plate and a grey tag.
        Enabled = piece is { IsUnlocked: true, MaximumReached: false };
        (Plate, _tag.Plate) = Enabled ? (Ui.Kit.Plate.Card, Tag(Palette.Green)) : (Ui.Kit.Plate.CardLocked, Tag(Palette.Grey));
        // A limit above 0 reads like "3 / 10". Without a limit, contest pieces show a translated
        // text and the others "3 / ∞". In the price switch below, the lock is tested first, so a
        // locked piece shows its unlock level even if its maximum is reached too.
        Amount.Text = piece.MaxAmount > 0 ? $"{piece.Item.AmountBought} / {piece.MaxAmount}"
            : piece.Type is ParkDecorationType.contestdecoration ? "decoration_amount_infinite".Translate()
            : $"{piece.Item.AmountBought} / ∞";
        (_price.Icon.Sprite, _price.Label.Text) = piece switch
        {
            { IsUnlocked: false } => (KitArt.Lock, $"{"Level".Translate()} {piece.Data.UnlockLevel}"),
            { MaximumReached: true } => (KitArt.Done, "ParkDecoration_MaximumReached".Translate()),
            _ => (SpriteService.IconOf(piece.Data.Currency), CurrencyHelper.GetAmountFormated(piece.Data.Amount)),
        };
    }

    private static Plate Tag(Shade shade) => Ui.Kit.Plate.Raised(shade, 34);
}

/// <summary>A piece in the inventory: how many are in store, or how many of its parts.</summary>
public sealed class DecorationEntry : DecorationCard
{
    public const float Length = 400, PartLength = 470;

    private readonly PartsBar _parts = new();

    /// <summary>
    /// The choice between bar and amount is made once per card, so a list needs cells built for its
    /// own kind. The click relies on SetEntry having filled the card, since Piece is null before.
    /// </summary>
    public DecorationEntry(bool showsParts, Action<ParkPiece> chosen)
    {
        (_parts.Active, Amount.Active) = (showsParts, !showsParts);
        Add(_parts);
        Clicked.Add(() => chosen(Piece!));
    }

    public void SetEntry(ParkPiece piece, bool isNew)
    {
        Show(piece, isNew);
        // Both the bar and the amount are filled, although only one of them is active.
        _parts.Show(piece);
        Amount.Text = $"× {piece.Stored}";
    }
}

/// <summary>How many of a decoration's parts the player holds, in the colour of its rarity.</summary>
public sealed class PartsBar : ProgressBar
{
    public void Show(ParkPiece piece)
    {
        var needed = ConfigManager.Config.DecorationPartAmount;
        // The cast comes before the division: 3 of 10 parts give 0.3, where whole numbers would
        // give 0.
        Value = (float)piece.PartsHeld / needed;
        Label.Text = $"{piece.PartsHeld} / {needed}";
        (Shade, Label.Outline) = piece.Data.Rarity switch
        {
            2 => (Palette.Blue, StyleHelper.BlueOutline),
            3 => (Palette.Violet, StyleHelper.PinkOutline),
            4 => (Palette.Gold, StyleHelper.GoldOutline),
            _ => (Palette.Green, StyleHelper.GreenOutline),
        };
    }
}
