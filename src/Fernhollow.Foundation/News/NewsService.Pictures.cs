/*
 * Gives news entries their pictures and keeps those pictures as files. LoadPictures tries the
 * cache first and calls LoadSprite for the rest, which starts RequestPicture; that sets the
 * picture, stores it and raises the events. _downloading holds the entries still under way, and
 * _saveData ties addresses and expiry times to cache names. Storing a picture, or forgetting one
 * that cannot be read, clears Serialized, and Serialize drops expired pictures before it writes
 * the record.
 */
using Fernhollow.Foundation.Helpers;
using Fernhollow.Foundation.Serialization;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.News;

// The entries' pictures, which are kept as files until their news ends, and the save record that lists them.
public partial class NewsService : IGameSerializer
{
    private const int LongestCacheName = 100;

    /// <summary>
    /// Entries compare by reference, and Add returns false for one already present, so an entry is
    /// not requested twice at once.
    /// </summary>
    private readonly HashSet<NewsData> _downloading = [];
    private NewsServiceSaveData _saveData = new();

    public event Action<NewsData>? EventLoadSpriteSuccess;

    public event Action<string>? EventLoadSpriteFail;

    /// <summary>Every download that was started has ended, one way or the other.</summary>
    public event Action? EventAllSpritesLoadedSuccess;

    public static string CacheFolder => Path.Combine(Application.DataFolder, "NewsPackageFolder", "NewsSaveData");

    public bool Serialized { get; set; }

    public bool DeSerialized { get; set; }

    /// <summary>A picture's name in the cache: the last segment of its address, without the extension.</summary>
    public static string CreateNewImageHash(string imagePath)
    {
        var segment = imagePath[(imagePath.LastIndexOf('/') + 1)..];
        // Only the last dot ends the name: news/summer sale.v2.png becomes summer_sale.v2, and a
        // segment without a dot stays whole.
        return SafeName(segment.LastIndexOf('.') is var dot and >= 0 ? segment[..dot] : segment);
    }

    public void LoadSprite(int index)
    {
        var entry = _news[index];
        if (entry.Sprite is not null)
        {
            EventLoadSpriteSuccess?.Invoke(entry);
        }
        else if (entry.ImagePath is { Length: > 0 } address && _downloading.Add(entry))
        {
            StartRoutine(RequestPicture(entry, address));
        }
    }

    public string Serialize()
    {
        RemoveObsoleteData();
        return JsonConvert.SerializeObject(_saveData);
    }

    /// <summary>
    /// A JSON null gives an empty record, while malformed JSON throws.
    /// </summary>
    public void Deserialize(string json) => _saveData = JsonConvert.DeserializeObject<NewsServiceSaveData>(json) ?? new();

    public string ConvertOldJson(string oldJson, int gameVersion, int patchVersion) => oldJson;

    public void OnAllDeserialized() { }

    // The name comes from a server or a save file, and must not lead out of the folder.
    private static string SafeName(string name) => string.Concat(
        name.Take(LongestCacheName).Select(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '.' ? letter : '_'));

    /// <summary>
    /// Applies SafeName again because names loaded from a save file reach this point directly; a
    /// name that already went through it is unchanged.
    /// </summary>
    private static string FileOf(string cacheName) => Path.Combine(CacheFolder, $"{SafeName(cacheName)}.png");

    private void LoadPictures()
    {
        foreach (var (index, entry) in _news.Index())
        {
            if (entry.ImagePath is { Length: > 0 } address)
            {
                entry.Sprite ??= ReadCached(address);
                if (entry.Sprite is null)
                {
                    LoadSprite(index);
                }
            }
        }

        // When the pictures all come from the cache no routine runs, so this call is what raises
        // the event.
        ReportIfAllLoaded();
    }

    private Texture? ReadCached(string address)
    {
        // Find returns a default pair for an unknown address, and its null Value skips the read.
        var picture = _saveData.NewsImageHashes.Find(pair => pair.Key == address).Value is { } name
            ? SpareFile.Read(FileOf(name), path => Texture.Decode(File.ReadAllBytes(path), name))
            : null;

        // Forgetting the address lets a later Store add a new pair; a leftover one would come
        // first and be found instead.
        if (picture is null && _saveData.NewsImageHashes.RemoveAll(pair => pair.Key == address) > 0)
        {
            Serialized = false;
        }

        return picture;
    }

    private IEnumerator<Wait> RequestPicture(NewsData entry, string address)
    {
        using var request = WebRequest.Get(address);
        yield return request.Send();

        // The entry leaves the set before any event, so that a handler can request it again and
        // the final check no longer counts it.
        _downloading.Remove(entry);
        var name = CreateNewImageHash(address);
        if (request is { Succeeded: true, Data: { } bytes } && Texture.Decode(bytes, name) is { } picture)
        {
            entry.Sprite = picture;
            SpareFile.TryUse(() => Store(picture, address, name, entry.EndDate));
            EventLoadSpriteSuccess?.Invoke(entry);
        }
        else
        {
            EventLoadSpriteFail?.Invoke("load_sprite_fail");
        }

        ReportIfAllLoaded();
    }

    private void Store(Texture picture, string address, string name, DateTime expiry)
    {
        Directory.CreateDirectory(CacheFolder);
        // The file comes before the lists: if writing it throws, neither list names a picture that
        // was not stored.
        AtomicFile.Write(FileOf(name), picture.EncodePng());
        _saveData.NewsImageHashes.Add(new(address, name));
        _saveData.NewsImageExpirationDate.Add(new(expiry, name));
        Serialized = false;
    }

    private void ReportIfAllLoaded()
    {
        if (_downloading.Count == 0)
        {
            EventAllSpritesLoadedSuccess?.Invoke();
        }
    }

    private void RemoveObsoleteData()
    {
        // FindAll returns a new list, which lets the loop remove from the one it searched.
        foreach (var expired in _saveData.NewsImageExpirationDate.FindAll(pair => pair.Key < Time.UtcNow))
        {
            SpareFile.TryUse(() => File.Delete(FileOf(expired.Value ?? "")));
            _saveData.NewsImageHashes.Remove(_saveData.NewsImageHashes.Find(pair => pair.Value == expired.Value));
            _saveData.NewsImageExpirationDate.Remove(expired);
        }
    }
}
