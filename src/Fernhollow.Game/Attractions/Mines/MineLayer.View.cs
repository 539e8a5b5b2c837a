/*
 * Lays out one gallery as a tree of nodes. The constructor calls Build once, after storing the
 * level, because the level's skin picks the rock, face and treasure sprites. The fields keep hold
 * of the nodes that change later: Setup and its helpers switch them on and off and fill in their
 * texts, while MoveFace shifts the rock face along with everything hung on it.
 */
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Attractions.Mines;

// The buttons stand at the gallery's mouth on the left; the rock fills its right end and gives way as the dwarf digs.
public sealed partial class MineLayer
{
    /// <summary>
    /// UIMine takes this as the cell height of its grid, and Build cuts the rock's end to fit: 530
    /// less two rims of 14 leaves 502.
    /// </summary>
    public const float RowHeight = 530;

    /// <summary>
    /// Rim insets the gallery within the layer, so MoveFace has to take two rims off the layer's
    /// width to get the gallery's.
    /// </summary>
    private const float Rim = 14, FloorHeight = 44, MouthWidth = 370, DwarfWidth = 230;

    private readonly Image _wall = new() { Mode = ImageMode.Tile };
    private readonly Image[] _lamps = [new(), new()];
    /// <summary>
    /// Its left anchor is the digging edge. MoveFace rewrites its anchors, so a child placed on
    /// this node travels with the edge and needs no moving of its own.
    /// </summary>
    private readonly Node _face = new("Rock face");
    private readonly Image _rock = new() { Mode = ImageMode.Tile }, _rockEnd = new();
    private readonly DwarfFigure _dwarf = new();
    private readonly Image _liquid = new() { Mode = ImageMode.Tile };
    private readonly Image _warning = new(Art.Get("MineAtlas/Warning")), _boards = new(Art.Get("MineAtlas/Boards"));
    private readonly Label _title = new Label(TextStyle.Strong).OneLine();
    private readonly Label _timer = new Label(TextStyle.Strong).OneLine(), _timeLimit = new Label(TextStyle.Strong).OneLine();
    private readonly Pill _timerPlate = new(), _timeLimitPlate = new(), _bubble = new();
    private readonly Icon _dropIcon = new(IconSize.Tiny);
    private readonly IconAmount _need = new(style: TextStyle.Strong, size: IconSize.Tiny);
    private readonly Badge _pickaxes = new(shade: Palette.Green);

    /// <summary>
    /// CaveIn plays the whole burst of 30, while SetProgress emits two chips at a time during a
    /// run.
    /// </summary>
    private readonly Particles _dust = new(new ParticleEffect(Art.Get("MineAtlas/Chip"))
    {
        Burst = 30,
        Life = (0.6f, 1),
        Speed = (150, 380),
        Direction = (90, 190),
        Gravity = new(0, -800),
        Spin = (-300, 300),
        Scale = (0.5f, 1.2f),
    });

    public CurrencyButton UnlockButton { get; } = new CurrencyButton().Compact().Named("Unlock");

    public CurrencyButton StartButton { get; } = new CurrencyButton().Compact().Named("Dig");

    public IconButton DwarfButton { get; } = new IconButton(Art.Get("SnailAtlas/AddDwarf"), ButtonStyle.Green, 160).Named("Dwarf");

    public IconButton DwarfRemoveButton { get; } = new IconButton(KitArt.Minus, ButtonStyle.Red, 90).Named("Remove the dwarf");

    public IconButton PickaxeButton { get; } = new IconButton(Art.Get("MineAtlas/pickaxe"), side: 130).Named("Pickaxe");

    public IconButton DropsButton { get; } = new IconButton(KitArt.Info, side: 90).Named("Where drops come from");

    private void Build()
    {
        (_rock.Sprite, _rockEnd.Sprite) = (Art.Get($"MineAtlas/Rock_{_level.Skin}"), Art.Get($"MineAtlas/Face_{_level.Skin}"));
        // The dwarf, its dust and its buttons are placed from the face's left side, so they keep
        // their distance to the rock as it gives way.
        _face.Fill().With(
            _rock.Fill(),
            _rockEnd.At(Anchor.Left, Anchor.Right, Gap.Small).Sized(90, RowHeight - (2 * Rim)),
            _dwarf.Sized(DwarfWidth, 350).At(Anchor.BottomLeft, Anchor.BottomRight, -Gap.Huge, FloorHeight - Gap.Small),
            _dust.At(Anchor.Left, Anchor.Center, -Gap.Large, -Gap.Large),
            DwarfButton.At(Anchor.BottomLeft, Anchor.BottomRight, -Gap.Huge, FloorHeight + Gap.Large),
            DwarfRemoveButton.At(Anchor.BottomLeft, Anchor.Bottom, -Gap.Large, FloorHeight));
        // Clipping is needed because the face reaches to 1.02 of the gallery's width and would
        // otherwise stick out past its end.
        var gallery = new Node("Gallery") { ClipsChildren = true }.Fill(Rim).With(
            _wall.Fill(),
            _lamps[0].Sized(260).At(new Vector2(0.42f, 1), Anchor.Top),
            _lamps[1].Sized(260).At(new Vector2(0.76f, 1), Anchor.Top),
            _face,
            new Image(Art.Get($"MineAtlas/Treasure_{_level.Skin}")).Sized(170).At(Anchor.BottomRight, -Gap.Tiny, Gap.Medium),
            _warning.Sized(200, 330).At(new Vector2(0.46f, 0), Anchor.Bottom, y: FloorHeight),
            _liquid.Fill(new Insets(0, 250, 0, 0)),
            _boards.Sized(400, 460).At(new Vector2(0.56f, 0.5f), Anchor.Center));
        // The column holds the controls of all states at once, and Setup switches them by status:
        // a flooded mine, for instance, keeps only the timer.
        var controls = new Column
        {
            Spacing = Gap.Small,
            Children =
            [
                PickaxeButton.With(_pickaxes),
                _bubble.With(_dropIcon, _need, DropsButton),
                _timerPlate.With(new Icon(IconSize.Tiny, KitArt.Clock), _timer),
                StartButton.AtMost(MouthWidth),
                UnlockButton.AtMost(MouthWidth),
            ],
        };
        this.With(
            gallery,
            new Image(Art.Get("SnailAtlas/Frame")).Fill(),
            new Pill { _title }.At(Anchor.TopLeft, Gap.Medium, -Gap.Medium),
            _timeLimitPlate.With(new Icon(IconSize.Tiny, KitArt.Clock), _timeLimit).At(Anchor.TopRight, -Gap.Medium, -Gap.Medium),
            controls.At(Anchor.BottomLeft, Gap.Large - Gap.Tiny, FloorHeight + Gap.Medium));
    }
}
