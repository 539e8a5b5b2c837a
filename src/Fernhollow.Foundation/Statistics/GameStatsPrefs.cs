using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Statistics;

/// <summary>Typed values by key, which last as long as the program runs.</summary>
public static class GameStatsPrefs
{
    private static readonly PerHost<Dictionary<string, object>> s_values = new();

    public static void Set(string key, object value, bool autoReplace) =>
        s_values.Value[key] = autoReplace || !s_values.Value.ContainsKey(key)
            ? value
            : throw new GameStatsPrefException($"Key already exists! {key}");

    /// <summary>The stored value; a missing one becomes the fall-back from now on.</summary>
    public static T Get<T>(string key, T fallbackValue) where T : notnull
    {
        s_values.Value.TryAdd(key, fallbackValue);
        return s_values.Value[key] is T value
            ? value
            : throw new GameStatsPrefException($"Value of '{key}' doesn't match the required Type '{typeof(T).Name}'!");
    }
}

/// <summary>A misuse of <see cref="GameStatsPrefs"/>.</summary>
public sealed class GameStatsPrefException(string message) : Exception(message);
