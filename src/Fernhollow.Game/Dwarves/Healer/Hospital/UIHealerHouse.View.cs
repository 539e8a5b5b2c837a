/*
 * Lays out the hospital screen once for the current orientation: the room at the back, then beds,
 * healer and patients, with the header and footer over them. The containers for beds, patients and
 * boosters start empty; Initialize fills the beds and boosters, and AddPatients the line. Sizes
 * and places come from WardLayout, so that the room fits the figures that stand in it.
 */
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Dwarves.Healer.Hospital;

public sealed partial class UIHealerHouse
{
    private const float PanellingHeight = 200;

    /// <summary>
    /// Hold switches off interaction for this whole node during placing. Beds and patients are
    /// inside it, and those that must stay clickable opt out through IgnoreParentGroups.
    /// </summary>
    private readonly Node _ward = new Node("Ward") { HitTarget = true }.Fill(), _beds = new Node("Beds").Fill();
    private readonly Node _patients = new Node("Patients").Fill();
    private readonly CurrencyInfoPart _coins = new(), _gems = new();
    private readonly Row _boosters = new() { Spacing = Gap.Small };
    private readonly Label _nextPatientText = new Label(TextStyle.Strong).OneLine();
    private readonly Pill _nextPatient = new();
    private readonly TextButton _cityButton = new("main_button_traveltext", ButtonStyle.Blue, KitArt.Left) { Name = "Close" };
    private readonly IconButton _addMoneyButton = new(KitArt.Plus, ButtonStyle.Green, 90), _addPremiumButton = new(KitArt.Plus, side: 90);

    public DwarfHealer DwarfHealer { get; } = new();
    public TextButton BoosterButton { get; } = new TextButton("button_hospitalbooster_selection", ButtonStyle.Gold).Compact();
    public TextButton MedicineButton { get; } = new TextButton("button_medicine_selection", ButtonStyle.Green).Compact();
    public TextButton QuestButton { get; } = new TextButton("button_herbquest", ButtonStyle.Orange).Compact();

    protected override Node Build()
    {
        var layout = WardLayout.Current;
        var title = new Label(TextStyle.Button, "healerHouse_header").Left();
        var heading = new Row { Spacing = Gap.Medium, Children = [_cityButton.Compact(), title.Grow()] };
        var balances = new Row { Spacing = Gap.Tiny, Children = [_coins, _addMoneyButton, _gems, _addPremiumButton] };
        var header = Beam(Landscape ? Axis.Horizontal : Axis.Vertical).With(Landscape ? heading.Grow() : heading.Stretch(), balances);
        var footer = Beam(Axis.Horizontal).With(MedicineButton, BoosterButton, QuestButton);
        // The empty node in the middle grows into the spare height and so pushes the header to the
        // top and the footer to the bottom.
        var frame = new Column { StretchChildren = true, Children = [header, new Node().Grow(), footer] };

        return _ward.With(
            Tiled(Art.Get("DwarfHealer/Wall"), layout.Scale).Fill(),
            Band(Tiled(Art.Get("DwarfHealer/Floor"), layout.Scale), 0, layout.FloorDepth),
            Band(Tiled(Art.Get("DwarfHealer/Panelling"), layout.Scale), layout.FloorDepth, PanellingHeight * layout.Scale),
            new Image(Art.Get("DwarfHealer/WallPieces")) { Active = Landscape }.At(Anchor.Bottom, y: layout.FloorDepth + PanellingHeight),
            new Image(Art.Get("DwarfHealer/Rug")).Sized(2000 * layout.Scale, 260 * layout.Scale)
                .At(Anchor.Bottom, Anchor.Center, layout.Line[2].X, layout.Line[2].Y + Gap.Large),
            _beds,
            DwarfHealer,
            _patients,
            _nextPatient.With(new Icon(IconSize.Tiny, KitArt.Clock), _nextPatientText)
                .At(Anchor.Bottom, layout.Line[2].X, layout.Line[2].Y),
            frame.Fill(),
            Landscape ? _boosters.At(Anchor.BottomLeft, Gap.Large, Gap.Medium) : _boosters.At(Anchor.BottomRight, -Gap.Small, 892));
    }

    private static Panel Beam(Axis direction) =>
        new(Plate.Of(new PlateLook(Palette.Wood, 0)), direction) { Padding = new Insets(Gap.Medium, Gap.Small) };

    /// <summary>
    /// The tiles follow the scale of the ward: one of 100 units is drawn at 68 in portrait. Without
    /// a sprite the tile size is null too.
    /// </summary>
    private static Image Tiled(Sprite? tile, float scale) => new(tile) { Mode = ImageMode.Tile, TileSize = tile?.Size * scale };

    /// <summary>
    /// Spans the full width, from foot up to foot + height above the lower edge. In landscape the
    /// floor reaches from 0 to 1080 and the panelling from 1080 to 1280.
    /// </summary>
    private static Image Band(Image image, float foot, float height)
    {
        (image.AnchorMin, image.AnchorMax) = (Anchor.BottomLeft, Anchor.BottomRight);
        image.SetOffsets(new Vector2(0, foot), new Vector2(0, foot + height));
        return image;
    }
}
