namespace Fernhollow.Testing;

/// <summary>Chance that can begin anew, so that whatever was drawn before has no say in what comes next.</summary>
public sealed class Dice : Random
{
    private Random _source = new(1);

    /// <param name="occasion">The same one always gives the same luck.</param>
    public void Begin(string occasion) =>
        _source = new Random(occasion.Aggregate(17, static (seed, letter) => unchecked((seed * 31) + letter)));

    public override int Next() => _source.Next();

    public override int Next(int maxValue) => _source.Next(maxValue);

    public override int Next(int minValue, int maxValue) => _source.Next(minValue, maxValue);

    public override long NextInt64() => _source.NextInt64();

    public override long NextInt64(long maxValue) => _source.NextInt64(maxValue);

    public override long NextInt64(long minValue, long maxValue) => _source.NextInt64(minValue, maxValue);

    public override float NextSingle() => _source.NextSingle();

    public override double NextDouble() => _source.NextDouble();

    public override void NextBytes(byte[] buffer) => _source.NextBytes(buffer);

    public override void NextBytes(Span<byte> buffer) => _source.NextBytes(buffer);
}
