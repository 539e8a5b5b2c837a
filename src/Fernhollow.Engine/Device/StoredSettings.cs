using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Fernhollow.Engine.Device;

/// <summary>
/// Small values by key in an owner-only file. Every change is stored at once, and an interrupted write leaves the old file.
/// </summary>
/// <remarks>A second file holds the same, since one of them may be the only key to an account.</remarks>
public sealed class StoredSettings
{
    private readonly string _path;
    private readonly string _copyPath;
    private readonly JsonObject _values;

    public StoredSettings(string path)
    {
        (_path, _copyPath) = (path, path + ".copy");
        try
        {
            if (TryRead(_path) is { } values)
            {
                _values = values;
                WriteCopy();
            }
            else if (TryRead(_copyPath) is { } saved)
            {
                Log.Warning($"{Path.GetFileName(path)} was lost or damaged, and is restored from its copy.");
                _values = saved;
                Write();
            }
            else
            {
                _values = [];
            }
        }
        catch (IOException) when (TryRead(_copyPath) is { } same)
        {
            // Another program holds the file for the moment.
            _values = same;
        }
    }

    public bool Has(string key) => _values.ContainsKey(key);

    public string GetString(string key, string fallback = "") => _values[key]?.ToString() ?? fallback;

    public int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public void Set(string key, string value) => Set((key, value));

    /// <summary>Stores values that are good only together: an interruption leaves all the old ones.</summary>
    public void Set(params ReadOnlySpan<(string Key, string Value)> values)
    {
        var isNew = false;
        foreach (var (key, value) in values)
        {
            isNew |= _values[key]?.ToString() != value;
            _values[key] = value;
        }

        if (isNew)
        {
            Write();
        }
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public void Delete(string key)
    {
        if (_values.Remove(key))
        {
            Write();
        }
    }

    public void DeleteAll()
    {
        _values.Clear();
        Write();
    }

    /// <summary>What a file holds, or null if it is missing or damaged; it is then set aside.</summary>
    private static JsonObject? TryRead(string path)
    {
        if (!File.Exists(path))
        {
            return null;
        }

        try
        {
            if (JsonNode.Parse(File.ReadAllText(path)) is JsonObject values)
            {
                return values;
            }
        }
        catch (JsonException)
        {
            // Told below, as of any other text that holds no settings.
        }

        File.Move(path, path + ".broken", overwrite: true);
        Log.Warning($"{Path.GetFileName(path)} cannot be read and was set aside.");
        return null;
    }

    private void Write()
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
        {
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }

        var draft = _path + ".new";
        using (var file = new FileStream(draft, options))
        {
            using (var writer = new Utf8JsonWriter(file, new JsonWriterOptions { Indented = true }))
            {
                _values.WriteTo(writer);
            }

            file.Flush(flushToDisk: true);
        }

        File.Move(draft, _path, overwrite: true);
        WriteCopy();
    }

    private void WriteCopy()
    {
        try
        {
            File.Copy(_path, _copyPath, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{Path.GetFileName(_path)} has no copy for now: {error.Message}");
        }
    }
}
