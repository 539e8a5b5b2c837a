/*
 * Draws the ground of the town and sets moving scenery on it: turning sails, clouds, a boat and
 * ducks that drift, and strollers on their lanes. Places are measured on the drawing, where y runs
 * down, while nodes have y running up, so they all pass through Point, which negates y. The
 * constructor lays the ground, and OnCreate adds the rest on top of it.
 */
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Community.City;

/// <summary>The land that the town stands on, with the things that move in it.</summary>
internal sealed class Valley : Node
{
    private const float Breadth = 7600, Depth = 4700, SailSpeed = -0.26f;

    public Valley()
    {
        var ground = Add(new SceneryLayer(Area) { Background = Palette.Grass.Top });
        ground.Place(Art.Get("City/Valley"), Vector2.Zero);
    }

    /// <summary>
    /// The rectangle starts at its lower left corner: Point(0, 4700) gives (0, -4700), and a height
    /// of 4700 reaches up to 0, the drawing's upper edge.
    /// </summary>
    public static Rect Area { get; } = new(Point(0, Depth), new Vector2(Breadth, Depth));

    /// <summary>A point of the valley's drawing, whose y runs down.</summary>
    public static Vector2 Point(float x, float y) => new(x, -y);

    protected override void OnCreate()
    {
        Put("City/Sails", Point(330, 2390)).Add(new Rotator(SailSpeed));
        Drift(Put("City/Cloud", Point(700, 330), 1.5f), new Vector2(900, 0), 50);
        Drift(Put("City/Cloud", Point(3400, 260), 1.2f), new Vector2(-800, 0), 42);
        Drift(Put("City/Cloud", Point(5200, 280), 1.6f), new Vector2(1500, 0), 70);
        Drift(Put("City/Boat", Point(4480, 4540), 0.55f), new Vector2(300, 20), 16);
        // The way is a shift in node units that does not pass through Point, so -260 takes this
        // duck down the drawing and the 300 of the next one takes it up.
        Drift(Put("City/Duck", Point(4780, 2000), 0.7f), new Vector2(-30, -260), 9);
        Drift(Put("City/Duck", Point(4720, 3150), 0.7f), new Vector2(-20, 300), 11);
        Add(new Stroller("Schoolgirl", Point(2900, 2740), Point(3600, 2760)));
        Add(new Stroller("Farmer", Point(950, 2340), Point(1720, 2410)));
        Add(new Stroller("Painter", Point(1480, 4150), Point(2980, 4390)));
        Add(new Stroller("Grandma", Point(5520, 2440), Point(6270, 2480)));
    }

    private static void Drift(Node thing, Vector2 way, float seconds) => thing.ShiftTo(way, seconds, Ease.InOutSine).Looping();

    private Image Put(string address, Vector2 place, float scale = 1)
    {
        var sprite = Art.Get(address);
        // The product is formed before the ?? applies, so a missing sprite yields null and then
        // the default size, instead of failing.
        return Add(new Image(sprite) { Size = scale * sprite?.Size ?? default, Pivot = sprite?.Pivot ?? default, Position = place });
    }
}
