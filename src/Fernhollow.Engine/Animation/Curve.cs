namespace Fernhollow.Engine.Animation;

/// <summary>A point of a curve with its slopes. A weight is the share of the neighbouring span that its tangent reaches over.</summary>
public readonly record struct CurveKey(
    float Time, float Value, float InTangent = 0, float OutTangent = 0,
    float InWeight = CurveKey.EvenWeight, float OutWeight = CurveKey.EvenWeight)
{
    public const float EvenWeight = 1 / 3f;
}

/// <summary>A smooth function through keys. Outside them it keeps the first or the last value.</summary>
public sealed class Curve(params IEnumerable<CurveKey> keys)
{
    private const int SolverSteps = 20;

    private readonly CurveKey[] _keys = [.. keys.OrderBy(key => key.Time)];

    /// <summary>A curve that flows through the points and never swings beyond them.</summary>
    public static Curve Through(params (float Time, float Value)[] points) => new(points.Select((point, i) =>
    {
        var slope = 0f;
        if (i > 0 && i < points.Length - 1)
        {
            var before = (point.Value - points[i - 1].Value) / (point.Time - points[i - 1].Time);
            var after = (points[i + 1].Value - point.Value) / (points[i + 1].Time - point.Time);
            slope = before * after > 0 ? 2 * before * after / (before + after) : 0;
        }

        return new CurveKey(point.Time, point.Value, slope, slope);
    }));

    public float Evaluate(float time)
    {
        var next = 0;
        while (next < _keys.Length && _keys[next].Time <= time)
        {
            next++;
        }

        if (next == 0 || next == _keys.Length)
        {
            return _keys.Length == 0 ? 0 : _keys[Math.Max(0, next - 1)].Value;
        }

        var (from, to) = (_keys[next - 1], _keys[next]);
        var span = to.Time - from.Time;
        var t = Solve((time - from.Time) / span, from.OutWeight, to.InWeight);
        return Bezier(
            from.Value, from.Value + from.OutTangent * from.OutWeight * span, to.Value - to.InTangent * to.InWeight * span, to.Value, t);
    }

    /// <summary>Uneven weights bend time too, so the Bézier parameter for a moment has to be searched.</summary>
    private static float Solve(float progress, float outWeight, float inWeight)
    {
        if (outWeight == CurveKey.EvenWeight && inWeight == CurveKey.EvenWeight)
        {
            return progress;
        }

        float low = 0, high = 1;
        for (var i = 0; i < SolverSteps; i++)
        {
            var middle = (low + high) / 2;
            (low, high) = Bezier(0, outWeight, 1 - inWeight, 1, middle) < progress ? (middle, high) : (low, middle);
        }

        return (low + high) / 2;
    }

    private static float Bezier(float a, float b, float c, float d, float t)
    {
        var u = 1 - t;
        return u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
    }
}
