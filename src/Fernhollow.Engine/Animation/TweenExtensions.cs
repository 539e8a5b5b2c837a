/*
 * Turns changes of node and image properties into tweens and hands them to the current host's
 * runner. Most methods go through Blend, which reads the starting value only when the tween begins
 * and then writes a mix of start and goal at each advance. The property name given to Start is the
 * key by which a beginning tween stops those already moving the same property of the same node, so
 * methods that write one property must pass one name. A tween without a name runs beside all
 * others.
 */
namespace Fernhollow.Engine.Animation;

/// <summary>Starts tweens, which ease out unless told otherwise. A sequence is made with delays, <c>Then</c> or a routine.</summary>
public static class TweenExtensions
{
    extension(Node node)
    {
        /// <summary>Calls <paramref name="apply"/> with the eased progress every frame.</summary>
        public Tween Tween(float seconds, Action<float> apply, Easing? ease = null) => Start(node, null, seconds, ease, () => apply);

        public Tween ScaleTo(float scale, float seconds, Easing? ease = null) => node.ScaleTo(new Vector2(scale), seconds, ease);

        public Tween ScaleTo(Vector2 scale, float seconds, Easing? ease = null) =>
            Blend(node, nameof(Node.Scale), () => node.Scale, value => node.Scale = value, scale, Vector2.Lerp, seconds, ease);

        // Shares the key of ScaleTo, so each replaces the other. X is read again at every step and
        // keeps whatever value it has then.
        public Tween ScaleYTo(float scale, float seconds, Easing? ease = null) =>
            Blend(node, nameof(Node.Scale), () => node.Scale.Y,
                y => node.Scale = node.Scale with { Y = y }, scale, float.Lerp, seconds, ease);

        /// <summary>Swells and settles at scale 1.</summary>
        public Tween Punch(float strength = 0.2f, float seconds = 0.35f) =>
            Start(node, nameof(Node.Scale), seconds, Ease.Wobble, () => t => node.Scale = new Vector2(1 + strength * t));

        public Tween MoveTo(Vector2 position, float seconds, Easing? ease = null) =>
            Blend(node, nameof(Node.Position), () => node.Position, value => node.Position = value, position, Vector2.Lerp, seconds, ease);

        // Keyed as Position, so it and MoveTo replace each other. The world point is written anew
        // at each step rather than converted once at the start.
        public Tween MoveToWorld(Vector2 point, float seconds, Easing? ease = null) =>
            Blend(node, nameof(Node.Position), () => node.WorldPosition,
                value => node.WorldPosition = value, point, Vector2.Lerp, seconds, ease);

        /// <summary>Moves along a smooth (Catmull-Rom) path from where the node is through the positions.</summary>
        public Tween MoveThrough(IEnumerable<Vector2> positions, float seconds, Easing? ease = null) =>
            Start(node, nameof(Node.Position), seconds, ease ?? Ease.Linear, () =>
            {
                // The positions are enumerated here, when the delay is over, and not when the
                // tween is made. With none given the path is a single point and the node stays
                // put.
                Vector2[] path = [node.Position, .. positions];
                return t => node.Position = PointOnPath(path, t);
            });

        public Tween ShiftTo(Vector2 shift, float seconds, Easing? ease = null) =>
            Blend(node, nameof(Node.Shift), () => node.Shift, value => node.Shift = value, shift, Vector2.Lerp, seconds, ease);

        public Tween ResizeTo(Vector2 size, float seconds, Easing? ease = null) =>
            Blend(node, nameof(Node.Size), () => node.Size, value => node.Size = value, size, Vector2.Lerp, seconds, ease);

        // Blends the plain numbers and seeks no shorter way round: from 350 to 10 it turns back
        // through 340 degrees.
        public Tween RotateTo(float degrees, float seconds, Easing? ease = null) =>
            Blend(node, nameof(Node.Rotation), () => node.Rotation, value => node.Rotation = value, degrees, float.Lerp, seconds, ease);

        public Tween FadeTo(float alpha, float seconds, Easing? ease = null) =>
            Blend(node, nameof(Node.Alpha), () => node.Alpha, value => node.Alpha = value, alpha, float.Lerp, seconds, ease);

        public void StopTweens() => GameHost.Current.Tweens.StopAll(node);
    }

    extension(Image image)
    {
        public Tween TintTo(Color color, float seconds, Easing? ease = null) =>
            Blend(image, nameof(Image.Color), () => image.Color, value => image.Color = value, color, Color.Lerp, seconds, ease);

        public Tween FillTo(float amount, float seconds, Easing? ease = null) =>
            Blend(image, nameof(Image.FillAmount), () => image.FillAmount,
                value => image.FillAmount = value, amount, float.Lerp, seconds, ease);
    }

    /// <summary>
    /// The goal is fixed at the call but the start is read on beginning, so a delayed tween follows
    /// on from whatever ran before it.
    /// </summary>
    private static Tween Blend<T>(
        Node node, string property, Func<T> get, Action<T> set, T to, Func<T, T, float, T> mix, float seconds, Easing? ease) =>
        Start(node, property, seconds, ease, () =>
        {
            var from = get();
            return t => set(mix(from, to, t));
        });

    private static Tween Start(Node node, string? property, float seconds, Easing? ease, Func<Action<float>> begin) =>
        GameHost.Current.Tweens.Start(new Tween(node, property, seconds, ease ?? Ease.OutQuad, begin));

    private static Vector2 PointOnPath(Vector2[] path, float progress)
    {
        // The whole part picks the stretch and the fraction the place within it: three points at
        // progress 0.75 give 1.5, halfway from the second to the third. Clamping keeps an easing
        // that overshoots on the path.
        var place = Math.Clamp(progress, 0, 1) * (path.Length - 1);
        var (index, t) = ((int)place, place % 1);
        // Beyond either end the end point is repeated, so the first and last stretches have
        // neighbours too.
        Vector2 At(int offset) => path[Math.Clamp(index + offset, 0, path.Length - 1)];
        var (a, b, c, d) = (At(-1), At(0), At(1), At(2));
        // Gives b at t = 0 and c at t = 1, so neighbouring stretches meet exactly at the given
        // points.
        return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }
}
