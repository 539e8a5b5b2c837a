namespace Fernhollow.Engine.Animation;

/// <summary>Maps even progress from 0 to 1 to eased progress.</summary>
public delegate float Easing(float t);

/// <summary>The usual easings.</summary>
public static class Ease
{
    private const float Overshoot = 1.70158f;

    public static float Linear(float t) => t;

    public static float InQuad(float t) => t * t;

    public static float OutQuad(float t) => 1 - InQuad(1 - t);

    public static float OutCubic(float t) => 1 - (1 - t) * (1 - t) * (1 - t);

    public static float InQuart(float t) => t * t * t * t;

    public static float OutQuart(float t) => 1 - InQuart(1 - t);

    public static float InSine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);

    public static float OutSine(float t) => MathF.Sin(t * MathF.PI / 2);

    public static float InOutSine(float t) => (1 - MathF.Cos(t * MathF.PI)) / 2;

    public static float InBack(float t) => t * t * ((Overshoot + 1) * t - Overshoot);

    public static float OutBack(float t) => 1 - InBack(1 - t);

    /// <summary>From 0 up to 1 and back to 0: a hop, a pulse.</summary>
    public static float Hump(float t) => t is <= 0 or >= 1 ? 0 : MathF.Sin(t * MathF.PI);

    /// <summary>Swings about 0 and dies away.</summary>
    public static float Wobble(float t) => MathF.Sin(t * 3 * MathF.PI) * (1 - t);

    /// <summary>The progress within a stretch of the whole: 0 before it, 1 after it.</summary>
    public static float Between(float t, float start, float end) => Math.Clamp((t - start) / (end - start), 0, 1);
}
