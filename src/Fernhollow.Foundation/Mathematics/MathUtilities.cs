namespace Fernhollow.Foundation.Mathematics;

/// <summary>Number helpers and plane geometry; three-dimensional points lie on the x-z ground plane unless stated otherwise.</summary>
public static class MathUtilities
{
    private const float ShortestDirection = 1e-5f;
    private const float NearlyZero = 8 * float.Epsilon;

    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    public static int GetGreatestCommonFactor(int z1, int z2) => z1 % z2 == 0 ? z2 : GetGreatestCommonFactor(z2, z1 % z2);

    public static float Normalize(float min, float max, float value) => value > max ? 1 : value < min ? 0 : (value - min) / (max - min);

    /// <summary>Whether the value lies between the bounds, which may come in either order.</summary>
    public static bool InBetween(float min, float max, float value) => Math.Min(min, max) <= value && value <= Math.Max(min, max);

    /// <summary>Whether a point known to be on the line lies between its two points: only their bounding box is tested.</summary>
    public static bool IsPointOnLine(Vector3 linePoint1, Vector3 linePoint2, Vector3 point) =>
        InBetween(linePoint1.X, linePoint2.X, point.X)
        && InBetween(linePoint1.Y, linePoint2.Y, point.Y)
        && InBetween(linePoint1.Z, linePoint2.Z, point.Z);

    public static Vector2 NearestPointOnLine(Vector2 linePnt, Vector2 lineDir, Vector2 pnt)
    {
        var direction = lineDir.Length() > ShortestDirection ? Vector2.Normalize(lineDir) : Vector2.Zero;
        return linePnt + direction * Vector2.Dot(pnt - linePnt, direction);
    }

    /// <summary>-1 when a ray from a to the right crosses the edge b-c, 0 when a lies on the edge, else 1.</summary>
    public static int CrossProdTest(Vector2 a, Vector2 b, Vector2 c)
    {
        if (a.Y == b.Y && b.Y == c.Y)
        {
            return InBetween(b.X, c.X, a.X) ? 0 : 1;
        }

        if (b.Y > c.Y)
        {
            Swap(ref b, ref c);
        }

        if (a == b)
        {
            return 0;
        }

        if (a.Y <= b.Y || a.Y > c.Y)
        {
            return 1;
        }

        return -Math.Sign(Cross(b - a, c - a));
    }

    public static int CrossProdTest(Vector3 a, Vector3 b, Vector3 c) => CrossProdTest(OnGround(a), OnGround(b), OnGround(c));

    /// <summary>1 when the point is inside the closed polygon, -1 outside, 0 on its boundary.</summary>
    public static int JordanAlgorithm(Vector2 point, IReadOnlyList<Vector2> points)
    {
        var side = -1;
        for (var i = 0; i < points.Count; i++)
        {
            side *= CrossProdTest(point, points[i], points[(i + 1) % points.Count]);
        }

        return side;
    }

    public static int JordanAlgorithm(Vector3 point, IEnumerable<Vector3> points) =>
        JordanAlgorithm(OnGround(point), [.. points.Select(OnGround)]);

    public static Vector2 GetCentroidIn2D(IReadOnlyList<Vector3> corners)
    {
        var weighted = Vector2.Zero;
        var doubleArea = 0f;
        for (var i = 0; i < corners.Count; i++)
        {
            var (corner, next) = (OnGround(corners[i]), OnGround(corners[(i + 1) % corners.Count]));
            doubleArea += Cross(corner, next);
            weighted += (corner + next) * Cross(corner, next);
        }
        return weighted / (3 * doubleArea);
    }

    /// <summary>Where two lines in space cross; false when they are skew or parallel.</summary>
    public static bool LineLineIntersection(
        Vector3 linePoint1, Vector3 lineDir1, Vector3 linePoint2, Vector3 lineDir2, out Vector3 intersectionPoint)
    {
        var between = linePoint2 - linePoint1;
        var normal = Vector3.Cross(lineDir1, lineDir2);
        var crosses = Math.Abs(Vector3.Dot(between, normal)) < NearlyZero && normal.LengthSquared() >= NearlyZero;
        intersectionPoint = crosses
            ? linePoint1 + lineDir1 * (Vector3.Dot(Vector3.Cross(between, lineDir2), normal) / normal.LengthSquared())
            : Vector3.Zero;
        return crosses;
    }

    public static bool LineLineIntersectionPoints(
        Vector3 line1Point1, Vector3 line1Point2, Vector3 line2Point1, Vector3 line2Point2, out Vector3 intersectionPoint) =>
        LineLineIntersection(line1Point1, line1Point2 - line1Point1, line2Point1, line2Point2 - line2Point1, out intersectionPoint);

    private static Vector2 OnGround(Vector3 point) => new(point.X, point.Z);

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
