/*
 * Lays out the racecourse: a header with title, goal and timer, one row per lane below it, and a
 * large countdown text over the middle. The controls are created once with the screen, and Build
 * only arranges them for landscape or portrait. The race logic writes to the same labels, buttons
 * and lanes while a race is set up and run.
 */
namespace Fernhollow.Game.Attractions.Snails;

public sealed partial class UISnailrace
{
    /// <summary>
    /// The player's lane and up to three rivals. A level with fewer competitors switches the spare
    /// lanes off.
    /// </summary>
    private const int LaneCount = 4;
    private const float CallWidth = 1000;

    private readonly Label _title = new Label(TextStyle.Button).Left().OneLine();
    private readonly Label _timerText = new Label(TextStyle.Strong).OneLine();
    private readonly Label _goal = new Label(TextStyle.Strong).OneLine();
    private readonly Label _countdownText = new Label(TextStyle.Hero with { Size = 420 }).OneLine().AtMost(CallWidth);

    /// <summary>The first is the player's.</summary>
    public RaceTrack[] Lanes { get; } = [.. Enumerable.Range(0, LaneCount).Select(lane => new RaceTrack(isPlayer: lane == 0))];

    public TextButton StartButton { get; } = new("start");

    public TextButton CityButton { get; } =
        new TextButton("Main_Button_TravelText", ButtonStyle.Blue, KitArt.Left).Compact().Named("Close");

    protected override Node Build()
    {
        var facts = new Row
        {
            Spacing = Gap.Medium,
            Children = [new Pill { new Icon(IconSize.Tiny, Art.Get("SnailAtlas/Flag")), _goal }, new Pill { _timerText.Wide(400) }],
        };
        var heading = new Row { Spacing = Gap.Medium, Children = [CityButton, _title.Grow()] };
        var header = new Panel(Plate.Of(new PlateLook(Palette.Wood, 0)), Landscape ? Axis.Horizontal : Axis.Vertical)
        {
            Padding = new Insets(Gap.Medium, Gap.Small + Gap.Tiny),
            Children = [Landscape ? heading.Grow() : heading.Stretch(), facts],
        };
        // The button sits inside the player's lane, at an offset that depends on the orientation.
        Lanes[0].Add(StartButton.At(Anchor.Left, Anchor.Center, Landscape ? 1000 : 760, -Gap.Large));
        var course = new Column { StretchChildren = true, Children = [header, .. Lanes.Select(lane => lane.Grow())] };
        // The countdown is a sibling of the course, so it takes no height from the lanes.
        return new Node("Racecourse") { HitTarget = true }.Fill().With(course.Fill(), _countdownText.At(Anchor.Center));
    }
}
