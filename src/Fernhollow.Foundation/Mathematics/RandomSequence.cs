namespace Fernhollow.Foundation.Mathematics;

/// <summary>Random numbers of their own, which a seed makes repeatable.</summary>
public sealed class RandomSequence(int seed)
{
    private readonly Random _random = new(seed);

    public RandomSequence() : this(Chance.Source.Next())
    {
    }

    public float Range(float min, float max) => (float)(_random.NextDouble() * (max - min) + min);

    public int Range(int min, int max) => _random.Next(min, max);

    public float NextDouble() => _random.NextSingle();
}
