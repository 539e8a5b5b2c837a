/*
 * Runs one visit from start to end: once created, the dwarf fades in some cells before the way
 * begins, walks along its middle line to the well, plays the wish, walks back, fades out and is
 * destroyed. Visit sets the order, and Walk moves the dwarf through StandAt, which keeps Position
 * and _cell in step.
 */
using Fernhollow.Engine.Tiles;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Game.Park.World;

/// <summary>A dwarf who walks in along the way, throws a coin into the well and goes home.</summary>
public sealed class WishingWellDwarf : ParkThing
{
    private const int AnimationRow = 1006, CellsOutside = 10;
    private const float CellsPerSecond = 1.3f, WishSeconds = 0.75f, FadeSeconds = 0.5f;

    private static readonly Vector2 s_size = new(130, 190);

    private readonly DataAnimation _look = ConfigManager.Config.Animations[AnimationRow];
    private readonly Particles _sparkles = new(Sparkles.Burst);
    private readonly Figure _figure;
    private readonly GridRect _way;
    private GridPoint _cell;

    public WishingWellDwarf(GridRect way)
    {
        _way = way;
        _figure = new Figure("Helper", _look.SkinName);
        this.With(_figure.Sized(s_size.X, s_size.Y).At(Anchor.Center, Anchor.Bottom), _sparkles.At(Anchor.Center, y: s_size.Y));
    }

    public override GridRect Footprint => new(_cell, GridPoint.One);

    public override bool IsDrawnAt(Vector2 point) => _figure.Rect.Contains(point - Position);

    public void OnButtonClick() => _sparkles.Play();

    protected override void OnCreate() => StartRoutine(Visit());

    private IEnumerator<Wait> Visit()
    {
        // A way that starts at x 0 and ends at 4 gives -9.5 here and 3.5 for the well; that is 13
        // cells, walked in 10 seconds.
        var home = _way.Origin.X - CellsOutside + 0.5f;
        var well = _way.End.X - 0.5f;
        Alpha = 0;
        this.Tween(FadeSeconds, t => Alpha = t);
        yield return Walk(home, well, _look.Walk);
        _figure.Play(_look.Use, loop: false);
        yield return Wait.Seconds(WishSeconds);
        yield return Walk(well, home, _look.WalkPremium);
        this.Tween(FadeSeconds, t => Alpha = 1 - t).Then(Destroy);
    }

    private Wait Walk(float fromX, float toX, string animation)
    {
        var seconds = Math.Abs(toX - fromX) / CellsPerSecond;
        _figure.Mirrored = toX > fromX;
        _figure.Play(animation);
        StandAt(fromX);
        this.Tween(seconds, t => StandAt(float.Lerp(fromX, toX, t)), Ease.Linear);
        // Lasts as long as the tween started above, so that Visit goes on just as the dwarf
        // arrives.
        return Wait.Seconds(seconds);
    }

    private void StandAt(float x)
    {
        Position = ParkWorld.Grid.ToPoint(new Vector2(x, _way.Center.Y));
        // Footprint follows _cell, so the layer is asked to sort again only when the dwarf enters
        // another cell, not at each step of the tween.
        if (Change(ref _cell, ParkWorld.Grid.CellAt(Position)))
        {
            NoteMoved();
        }
    }
}
