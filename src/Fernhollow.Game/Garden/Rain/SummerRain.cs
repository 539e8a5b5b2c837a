/*
 * Plays a storm in two phases. OnCreate builds a row of clouds wide enough for the viewport,
 * lowers it into view, darkens the scene and starts the drops. The rain then goes on until ClearUp
 * is called, which reverses these steps and adds a rainbow whose tween destroys the node.
 */
namespace Fernhollow.Game.Garden.Rain;

/// <summary>The rain as it is seen: clouds roll in and pour, and leave a rainbow behind.</summary>
public sealed class SummerRain : Node
{
    private const float GatherSeconds = 0.7f, ClearSeconds = 0.6f, RainbowSeconds = 2.2f, Gloom = 0.24f;
    private const float CloudSpacing = 520, CloudLift = 420, CloudSway = 40, DropsPerCloud = 34;

    private readonly ColorFill _shade = new(Palette.Blue.Toward(Palette.Ink, 0.5f).Bottom) { Alpha = 0 };
    private readonly Node _clouds = new("Clouds") { Shift = new Vector2(0, CloudLift) };
    private readonly Particles _drops = new(new ParticleEffect(Art.Get("Weather/raindrop"))
    {
        Life = (0.7f, 1.05f),
        Speed = (1700, 2100),
        Direction = (259, 261),
        Scale = (0.7f, 1.2f),
    });

    /// <summary>Ends the rain; the node destroys itself when the rainbow has faded.</summary>
    public void ClearUp()
    {
        _drops.Stop();
        _shade.FadeTo(0, ClearSeconds);
        _clouds.ShiftTo(new Vector2(0, CloudLift), ClearSeconds, Ease.InQuad);
        var rainbow = Add(new Image(Art.Get("Weather/bow")) { Alpha = 0 }.At(Anchor.Top, y: -2 * Gap.Huge));
        rainbow.Tween(RainbowSeconds, t => rainbow.Alpha = Ease.Hump(t), Ease.Linear).Then(Destroy);
    }

    protected override void OnCreate()
    {
        // Counts the clouds needed on each side of the middle one, rounded up. A width of 1920
        // gives 960 / 520, so 2, and places -2 to 2 make five clouds.
        var reach = (int)MathF.Ceiling(Viewport.Current.Bounds.Width / 2 / CloudSpacing);
        for (var place = -reach; place <= reach; place++)
        {
            var isLow = place % 2 == 0;
            var cloud = _clouds.Add(new Image(Art.Get("Weather/cloud")));
            cloud.At(Anchor.Top, Anchor.Center, place * CloudSpacing, isLow ? -Gap.Huge : -Gap.Small);
            cloud.ShiftTo(new Vector2(isLow ? CloudSway : -CloudSway, 0), 2, Ease.InOutSine).Looping();
        }

        // Has to follow the loop, since rate and emitter width grow with the cloud count: five
        // clouds give 170 drops a second across 2600 units.
        _drops.Effect = _drops.Effect with { PerSecond = DropsPerCloud * _clouds.Children.Count };
        this.Fill().With(_shade.Fill(), _drops.Sized(_clouds.Children.Count * CloudSpacing, Gap.Huge).At(Anchor.Top), _clouds.Fill());
        _drops.Play();
        _shade.FadeTo(Gloom, GatherSeconds);
        _clouds.ShiftTo(Vector2.Zero, GatherSeconds, Ease.OutQuad);
    }
}
