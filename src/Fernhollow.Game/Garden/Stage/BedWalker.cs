namespace Fernhollow.Game.Garden.Stage;

/// <summary>A dwarf who walks along one of the bed's rows, and fades away beyond its frame.</summary>
public abstract class BedWalker : Node
{
    /// <summary>How far beyond the frame he is out of sight.</summary>
    protected const float FadeDistance = 200;

    private const float FootDepth = 95;

    /// <param name="stature">The figure's scale.</param>
    protected BedWalker(float stature) =>
        Figure = Add(new Figure("Helper") { Scale = new Vector2(stature) }.At(Anchor.Center, Anchor.Bottom, y: -FootDepth));

    /// <summary>How far from the middle of his row the frame lies.</summary>
    public float HalfWidth { get; init; } = FieldsUi.Instance.Width / 2;

    protected Figure Figure { get; }

    /// <param name="x">The distance from the middle of the row.</param>
    /// <param name="facesRight">Which way he looks.</param>
    protected void Place(float x, bool facesRight)
    {
        Position = new Vector2(x, 0);
        Figure.Mirrored = facesRight;
        Alpha = 1 - Math.Clamp((Math.Abs(x) - HalfWidth) / FadeDistance, 0, 1);
    }

    /// <summary>Walks at a speed in units a second, with the animation played at a pace.</summary>
    protected Wait WalkTo(float x, string animation, float speed, float pace = 1) => Wait.For(Walk(x, animation, speed, pace));

    private IEnumerator<Wait> Walk(float x, string animation, float speed, float pace)
    {
        Figure.Play(animation);
        Figure.Speed = pace;
        while (Position.X != x)
        {
            yield return Wait.Frame;
            var ahead = x - Position.X;
            var step = speed * Time.Delta;
            Place(Math.Abs(ahead) <= step ? x : Position.X + (Math.Sign(ahead) * step), facesRight: ahead > 0);
        }

        Figure.Speed = 1;
    }
}
