namespace Fernhollow.Game.Attractions.Snails;

/// <summary>The xorshift generator that gives a track's level the same rivals and landscape on every visit.</summary>
public struct RaceGenerator
{
    private const uint One = 0x3f800000;

    private uint _state;

    public RaceGenerator(uint seed)
    {
        _state = seed;
        Draw();
    }

    public uint Below(uint limit) => (uint)(((ulong)Draw() * limit) >> 32);

    /// <summary>A whole number from <paramref name="least"/> to below <paramref name="limit"/>.</summary>
    public int Between(int least, int limit) => least + (int)Below((uint)(limit - least));

    public float Fraction(float limit) => (BitConverter.UInt32BitsToSingle(One | (Draw() >> 9)) - 1) * limit;

    private uint Draw()
    {
        var drawn = _state;
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return drawn;
    }
}
