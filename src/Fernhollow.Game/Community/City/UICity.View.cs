/*
 * Creates the town's controls and lays them out, with a map to pan and zoom below and the title
 * and buttons fixed over its corners. The controls are made by initializers, so that Build only
 * has to place them and the other methods of the class can rely on them. Buildings with a door
 * come from CityDoor.All; the inert ones from CitySite are made in Build and only answer with a
 * text. Places on the map go through Valley.Point, as they are measured on the drawing.
 */
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.City;

public sealed partial class UICity
{
    private const float LeastZoom = 0.5f, GreatestZoom = 1.25f;

    private static readonly ParticleEffect s_bees = new(Art.Get("City/Bee"))
    {
        PerSecond = 2,
        Life = (4, 6),
        Speed = (50, 110),
        Direction = (-40, 40),
        Scale = (0.7f, 1),
    };

    /// <summary>
    /// Holds the whole content, so that the opening clip can fade the town separately from the
    /// screen around it.
    /// </summary>
    private readonly Node _town = new("Town");

    public PanZoomView Map { get; } = new() { MinZoom = LeastZoom, MaxZoom = GreatestZoom, Bounds = Valley.Area, OpaqueWithin = 0 };

    /// <summary>The buildings that lead somewhere.</summary>
    public IReadOnlyList<CityButtonData> Buildings { get; } = [.. CityDoor.All.Select(door => new CityButtonData(door.Site))];

    /// <summary>
    /// The order matters: the first point is the landing stage, which IsAtHouse compares with, and
    /// the last is where an absent balloon is put. That one lies at x = -300, beyond the valley's
    /// left edge at 0. A landing flies the same points in reverse.
    /// </summary>
    public BalloonHandler Balloon { get; } =
        new(Valley.Point(1305, 1284), Valley.Point(1380, 900), Valley.Point(1000, 620), Valley.Point(400, 560), Valley.Point(-300, 500));

    /// <summary>On the park, for decoration parts that the player has not seen.</summary>
    public Node PuzzleMarker { get; } = new Icon(IconSize.Medium, Art.Get("MainElementsAtlas/Puzzle")).IgnoreLayout().Hidden();

    public Node BeeSwarm { get; } =
        new Particles(s_bees) { PlayOnEnable = true, Position = Valley.Point(6200, 2800) }.Sized(1500, 600).Hidden();

    /// <summary>Somebody who hides by the river.</summary>
    public PlainButton HiddenQuestButton { get; } = new() { Name = "Stranger", Position = Valley.Point(5080, 2900) };

    public TextButton ShowNamesButton { get; } = new("City_ShowNames", ButtonStyle.Blue);

    public TextButton ToGardenButton { get; } = new("Button_ToGarden");

    public IconButton CloseButton { get; } = new(KitArt.Close, ButtonStyle.Red, Landscape ? 150 : 132) { Name = "Close" };

    /// <summary>
    /// Searches only buildings that have a door. A feature that is merely scenic throws here.
    /// </summary>
    public CityButtonData Building(FeatureType feature) =>
        Buildings.FirstOrDefault(building => building.Feature == feature)
        ?? throw new ArgumentOutOfRangeException(nameof(feature), feature, $"The town has no {nameof(CityDoor)} for it.");

    private static CityButtonData Scenic(CitySite site)
    {
        var building = new CityButtonData(site);
        // This answer lasts because CheckButtons goes through Buildings only, so nothing replaces
        // the click action of a scenic building or locks it.
        building.Clicked.Add(() => building.Say(site.AnswerKey.Translate()));
        return building;
    }

    protected override Node Build()
    {
        var margin = Landscape ? Gap.Large : Gap.Medium;
        // The marker becomes a child of the park's building and so moves and zooms with the map.
        Building(FeatureType.Park).Add(PuzzleMarker.At(Anchor.TopLeft, Anchor.Center, 130, -130));
        // Later children cover earlier ones. The valley therefore comes first, then the scenic
        // buildings, then those with doors, sorted by how far down they stand, and the balloon and
        // the bees above them all. In the corner offsets y runs up, so -margin moves down from the
        // top edge and margin up from the bottom one.
        return _town.With(
            Map.Fill()
                .With(new Valley(), HiddenQuestButton.With(new Image(Art.Get("City/Stranger")).Sized(208, 184)))
                .With([.. CitySite.Inert.Select(Scenic), .. Buildings])
                .With(Balloon, BeeSwarm),
            new Panel(Plate.Raised(Palette.Green, 56))
            {
                Padding = new Insets(Gap.Huge, Gap.Small, Gap.Huge, Gap.Medium + Gap.Tiny),
                Children = [new Label(TextStyle.Title, "Header_City").OneLine()],
            }.At(Anchor.TopLeft, margin, -margin),
            CloseButton.At(Anchor.TopRight, -margin, -margin),
            ShowNamesButton.At(Anchor.BottomLeft, margin, margin),
            ToGardenButton.At(Anchor.BottomRight, -margin, margin)).Fill();
    }
}
