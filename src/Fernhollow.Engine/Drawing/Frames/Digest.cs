namespace Fernhollow.Engine.Drawing.Frames;

/// <summary>A hash of values in their order, wide enough to be compared in place of them.</summary>
internal readonly record struct Digest(ulong Value)
{
    private const ulong GoldenRatio = 0x9e3779b97f4a7c15;

    public Digest With(ulong value)
    {
        var mixed = ((Value ^ value) + 1) * GoldenRatio;
        return new Digest(mixed ^ (mixed >> 32));
    }

    public Digest With(uint a, uint b) => With((ulong)a << 32 | b);

    public Digest With(float a, float b) => With(BitConverter.SingleToUInt32Bits(a), BitConverter.SingleToUInt32Bits(b));

    public Digest With(Matrix3x2 m) => With(m.M11, m.M12).With(m.M21, m.M22).With(m.M31, m.M32);
}
