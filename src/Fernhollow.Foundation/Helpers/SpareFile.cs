using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Helpers;

/// <summary>Files that the game can do without, such as caches: what is wrong with one costs its content, and never the caller.</summary>
public static class SpareFile
{
    /// <summary>What a file holds, or null if it is missing or cannot be used.</summary>
    /// <inheritdoc cref="TryUse"/>
    public static T? Read<T>(string path, Func<string, T?> read, Action<Exception>? report = null) where T : class
    {
        T? content = null;
        TryUse(() => content = File.Exists(path) ? read(path) : null, report);
        return content;
    }

    /// <returns>False if the file is held by another program, damaged or of another shape, or the disk is full.</returns>
    /// <param name="report">Logs the failure; without it, that is a warning.</param>
    public static bool TryUse(Action access, Action<Exception>? report = null)
    {
        try
        {
            access();
            return true;
        }
        catch (Exception exception) when (IsFailure(exception))
        {
            (report ?? Warn)(exception);
            return false;
        }
    }

    private static void Warn(Exception exception) => Log.Warning($"The game goes on without a file: {exception.Message}");

    // Readers of damaged files fail in all these ways.
    private static bool IsFailure(Exception exception) => exception is IOException or UnauthorizedAccessException
        or InvalidDataException or JsonException or SerializationException or NotSupportedException or InvalidOperationException
        or InvalidCastException or KeyNotFoundException or ArgumentException or FormatException;
}
