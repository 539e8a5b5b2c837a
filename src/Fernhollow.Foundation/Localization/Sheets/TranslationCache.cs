using System.Text;
using Fernhollow.Foundation.Caching;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Localization.Sheets;

/// <summary>Keeps downloaded sheets on disk.</summary>
public sealed class TranslationCache : AbstractCache<TranslationSheet>
{
    /// <summary>Never raised: sheets are downloaded by the translation service, which knows their versions.</summary>
    public override event Action<string, TranslationSheet>? EventFileDownloaded
    {
        add { }
        remove { }
    }

    protected override bool UseStream => true;

    public override void AddToCache(string url, TranslationSheet sheet, string? expireDate) =>
        AddToCache(url, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(sheet)), expireDate, overwrite: true);

    /// <summary>The sheet under the key, or null when it is absent or damaged, so that it is fetched again.</summary>
    public TranslationSheet? Find(string url) => TryGetCachedEntity(url, out var sheet) ? sheet : null;

    /// <summary>Every readable sheet, in the order in which they were first stored.</summary>
    public IEnumerable<TranslationSheet> FindAll() =>
        GetCachedEntities().Select(entry => entry.Url).OfType<string>().Select(Find).OfType<TranslationSheet>();

    protected override IEnumerator<Wait> DownloadAndCache(string url, string? expireDate) =>
        throw new NotSupportedException("Don't use with method with translationsheets");

    protected override TranslationSheet ObjectFromBytes(byte[] bytes) => ObjectFromStream(new MemoryStream(bytes));

    protected override TranslationSheet ObjectFromStream(Stream stream) => TranslationSheetConverter.Read(new StreamReader(stream));
}
