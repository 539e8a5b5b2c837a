namespace Fernhollow.Foundation.Extensions;

// Picks and shuffles, all drawn from the engine's seedable source.
public static partial class ListExtensions
{
    public static T GetRandom<T>(this IEnumerable<T> source)
    {
        var list = Indexable(source);
        return list[Chance.Range(0, list.Count)];
    }

    public static T? GetRandomOrDefault<T>(this IEnumerable<T> source) => GetRandomOrDefault<T?>(source, default);

    public static T GetRandomOrDefault<T>(this IEnumerable<T> source, T defaultValue) =>
        Indexable(source) is { Count: > 0 } list ? list.GetRandom() : defaultValue;

    public static T? GetRandomOrNull<T>(this IEnumerable<T> source) where T : class => source.GetRandomOrDefault();

    public static void Shuffle<T>(this IList<T> list)
    {
        for (var n = list.Count; n > 1; n--)
        {
            list.Swap(Chance.Range(0, n), n - 1);
        }
    }

    public static void ShuffleWithEngineRandom<T>(this IList<T> list) => list.Shuffle();

    public static List<T> ShuffledWithEngineRandom<T>(this IEnumerable<T> source)
    {
        var copy = source.ToList();
        copy.Shuffle();
        return copy;
    }

    private static IReadOnlyList<T> Indexable<T>(IEnumerable<T> source) => source as IReadOnlyList<T> ?? [.. source];
}
