namespace Fernhollow.Foundation.Extensions;

/// <summary>Swizzles and one-component changes of vectors; the ground plane is x-z.</summary>
public static class VectorExtensions
{
    extension(Vector3 v)
    {
        public Vector2 xy() => new(v.X, v.Y);
        public Vector2 xz() => new(v.X, v.Z);
        public Vector2 yz() => new(v.Y, v.Z);
        public Vector3 SetX(float x) => v with { X = x };
        public Vector3 SetY(float y) => v with { Y = y };
        public Vector3 SetZ(float z) => v with { Z = z };
        public Vector2 ToVector2() => v.xz();
        public float Average() => (v.X + v.Y + v.Z) / 3;
    }

    extension(Vector2 v)
    {
        public Vector2 SetX(float x) => v with { X = x };
        public Vector2 SetY(float y) => v with { Y = y };
        public Vector3 ToVector3() => new(v.X, 0, v.Y);
    }
}
