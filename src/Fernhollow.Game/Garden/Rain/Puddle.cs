/*
 * Shows one puddle for nine seconds, with a single linear tween from OnCreate driving size and
 * opacity before the node destroys itself.
 */
namespace Fernhollow.Game.Garden.Rain;

/// <summary>A puddle on a field, which fills and dries up again.</summary>
public sealed class Puddle() : Image(Art.Get($"Weather/puddle{Chance.Range(1, Shapes + 1)}"))
{
    private const int Shapes = 2;
    private const float Seconds = 9, FullAt = 0.3f, DryingFrom = 0.75f;

    protected override void OnCreate()
    {
        Scale = Vector2.Zero;
        this.Tween(Seconds, Show, Ease.Linear).Then(Destroy);
    }

    /// <summary>
    /// Age runs from 0 to 1: full size at 0.3 (2.7 seconds), fading from 0.75 (6.75 seconds).
    /// </summary>
    private void Show(float age)
    {
        Scale = new Vector2(Ease.OutQuad(Ease.Between(age, 0, FullAt)));
        Alpha = 1 - Ease.Between(age, DryingFrom, 1);
    }
}
