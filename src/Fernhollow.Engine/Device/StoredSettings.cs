using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Fernhollow.Engine.Device;

/// <summary>
/// Small values by key in an owner-only file. Every change is stored at once, and an interrupted write leaves the old file.
/// </summary>
public sealed class StoredSettings
{
    private readonly string _path;
    private readonly JsonObject _values;

    public StoredSettings(string path)
    {
        _path = path;
        _values = Read(path);
    }

    public bool Has(string key) => _values.ContainsKey(key);

    public string GetString(string key, string fallback = "") => _values[key]?.ToString() ?? fallback;

    public int GetInt(string key, int fallback = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public float GetFloat(string key, float fallback = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public void Set(string key, string value)
    {
        if (_values[key]?.ToString() != value)
        {
            _values[key] = value;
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

    private static JsonObject Read(string path)
    {
        try
        {
            return File.Exists(path) ? JsonNode.Parse(File.ReadAllText(path)) as JsonObject ?? [] : [];
        }
        catch (JsonException)
        {
            // The file may hold the only key to an account, so it is set aside and not overwritten.
            File.Move(path, path + ".broken", overwrite: true);
            Log.Warning($"{Path.GetFileName(path)} cannot be read and was set aside.");
            return [];
        }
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
    }
}
