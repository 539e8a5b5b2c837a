using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Fernhollow.Server.Translations;

/// <summary>The texts of one language: all the files of its folder, joined.</summary>
public sealed class TextSheet
{
    private readonly Dictionary<string, string> _texts = new(StringComparer.OrdinalIgnoreCase);

    public IReadOnlyDictionary<string, string> Texts => _texts;

    /// <summary>Gzip of the texts as a JSON object's last member, with that object's end.</summary>
    public byte[] PackedEnd => field ??= Wire.Gzip($"{Wire.Write(_texts)}}}");

    /// <summary>Changes with the keys and texts, but not with their order or the files that they stand in.</summary>
    public string Fingerprint => field ??= Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(
        string.Join('\0', _texts.Keys.Order(StringComparer.Ordinal).Select(key => $"{key}\0{_texts[key]}")))));

    public static List<string> Languages(string contentFolder) =>
        [.. new DirectoryInfo(Path.Combine(contentFolder, "text")).GetDirectories().Select(folder => folder.Name).Order()];

    /// <summary>Changes whenever a text is edited, and is quicker to find out than the texts.</summary>
    public static string Stamp(string contentFolder) => string.Join('\n', new DirectoryInfo(Path.Combine(contentFolder, "text"))
        .EnumerateFiles("*.json", SearchOption.AllDirectories)
        .Select(file => $"{file.FullName} {file.Length} {file.LastWriteTimeUtc.Ticks}").Order(StringComparer.Ordinal));

    /// <exception cref="InvalidDataException">A key is given twice, in whatever case.</exception>
    public static TextSheet Load(string contentFolder, string language)
    {
        var sheet = new TextSheet();
        foreach (var path in Directory.GetFiles(Path.Combine(contentFolder, "text", language), "*.json").Order())
        {
            using var file = JsonDocument.Parse(File.ReadAllText(path));
            foreach (var entry in file.RootElement.EnumerateObject())
            {
                if (!sheet._texts.TryAdd(entry.Name, entry.Value.GetString() ?? ""))
                {
                    throw new InvalidDataException($"The text key '{entry.Name}' in {Path.GetFileName(path)} is already taken.");
                }
            }
        }

        return sheet;
    }
}
