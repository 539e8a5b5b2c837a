using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Content;

/// <summary>A JSON file of the data folder. It is read strictly: a repeated or unknown key is a slip that must not pass unseen.</summary>
/// <param name="Path">Where the file lies below the content folder, for messages.</param>
/// <param name="Json">What it holds.</param>
public sealed record DataFile(string Path, JToken Json)
{
    private static readonly JsonLoadSettings NoRepeatedKeys = new() { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error };
    private static readonly JsonSerializer Strict =
        new() { ContractResolver = RecordContracts.Shared, MissingMemberHandling = MissingMemberHandling.Error };

    /// <summary>The file's name without folder and extension, which says what it holds.</summary>
    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    public static DataFile Parse(string path, string text)
    {
        try
        {
            return new DataFile(path, JToken.Parse(text, NoRepeatedKeys));
        }
        catch (JsonException fault)
        {
            throw new ContentException(path, fault.Message);
        }
    }

    internal static T Read<T>(JToken json) => (T)Read(json, typeof(T));

    internal static object Read(JToken json, Type type) => json.ToObject(type, Strict) ?? throw new JsonException("a value is missing");

    /// <summary>Runs a step of reading, and blames this file and the given place in it when the step fails.</summary>
    internal T Reading<T>(string place, Func<T> step)
    {
        try
        {
            return step();
        }
        catch (Exception fault) when (fault is JsonException or OverflowException or FormatException or ArgumentException)
        {
            throw new ContentException(Path, $"{place}: {fault.Message}");
        }
    }
}
