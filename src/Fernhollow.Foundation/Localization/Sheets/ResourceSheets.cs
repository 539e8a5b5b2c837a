/*
 * Finds, reads and stores translation sheets below one content folder. Codes lists what is there,
 * and Load accepts just a code on that list, preferring a saved download to the text files. After
 * Save, Load returns the download for that code and no longer reads its text folder.
 */
using System.Text;
using Fernhollow.Foundation.Helpers;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Localization.Sheets;

/// <summary>The sheets that ship with the game: the text files under text/CODE joined, or a saved download Loca/CODE.json.</summary>
internal sealed class ResourceSheets(string contentFolder)
{
    private const string ResourceLocaPath = "Loca/";

    private DirectoryInfo Texts => new(Path.Combine(contentFolder, "text"));

    private DirectoryInfo Downloads => new(Path.Combine(contentFolder, ResourceLocaPath));

    public List<string> Codes()
    {
        var written = Texts.Exists ? Texts.GetDirectories().Select(folder => folder.Name) : [];
        var downloaded = JsonFiles(Downloads).Select(file => Path.GetFileNameWithoutExtension(file.Name));
        return [.. written.Union(downloaded).Order(StringComparer.Ordinal)];
    }

    public TranslationSheet? Load(string? code)
    {
        // The match is exact in case, and a null or unlisted code gives null instead of an
        // exception.
        if (code is null || !Codes().Contains(code))
        {
            return null;
        }

        if (File.Exists(DownloadPath(code)))
        {
            return TranslationSheetConverter.Read(File.OpenText(DownloadPath(code)));
        }

        var sheet = new TranslationSheet { LanguageCode = code };
        // Files are read in ordinal name order into one map that ignores case, so when a.json has
        // Shop and b.json has SHOP, the text from b.json stays. A folder without files gives an
        // empty sheet, whereas an empty download throws.
        foreach (var file in JsonFiles(new DirectoryInfo(Path.Combine(Texts.FullName, code))))
        {
            using var reader = new JsonTextReader(file.OpenText()) { DateParseHandling = DateParseHandling.None };
            new JsonSerializer().Populate(reader, sheet.KeyTranslationDictionary);
        }

        return sheet;
    }

    public void Save(string code, TranslationSheet sheet)
    {
        Downloads.Create();
        AtomicFile.Write(DownloadPath(code), Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(sheet)));
    }

    private static IEnumerable<FileInfo> JsonFiles(DirectoryInfo folder) =>
        folder.Exists ? folder.GetFiles("*.json").OrderBy(file => file.Name, StringComparer.Ordinal) : [];

    private string DownloadPath(string code) => Path.Combine(Downloads.FullName, $"{code}.json");
}
