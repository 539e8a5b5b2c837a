using Fernhollow.Foundation.Extensions;

namespace Fernhollow.Foundation.Mathematics;

/// <summary>A random order of the indexes below a length: by formula, which takes no memory, or as a shuffled table.</summary>
public sealed class Permutation
{
    // Six is the last length with no coprime number from 3 to two below it.
    private const int ShortestWithLargeMultiplier = 7;

    public Permutation(int len, RandomSequence sequence)
    {
        Len = len;
        Init = sequence.Range(0, len - 1);
        // A multiplier that shares a factor with the length would repeat indexes.
        do
        {
            Mul = len < ShortestWithLargeMultiplier ? sequence.Range(1, len) : sequence.Range(3, len - 1);
        }
        while (MathUtilities.GetGreatestCommonFactor(Mul, len) != 1);
    }

    private Permutation(int[] table)
    {
        Len = table.Length;
        Sequence = table;
    }

    public int Len { get; }

    public int Init { get; }

    public int Mul { get; } = 1;

    /// <summary>The table; empty in the formula's form.</summary>
    public IReadOnlyList<int> Sequence { get; } = [];

    public static Permutation Table(int len) => new([.. Enumerable.Range(0, len).ShuffledWithEngineRandom()]);

    public int GetPermutatedIndex(int i) => (int)(((long)i + Init) * Mul % Len);

    public int GetPermutatedIndexAlt(int i) => Sequence[i];
}
