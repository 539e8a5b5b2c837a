namespace Fernhollow.Foundation.Caching;

/// <summary>A download cache of pictures.</summary>
public class TextureCache : AbstractCache<Texture>
{
    public override event Action<string, Texture>? EventFileDownloaded;

    public override string PathToCache() => $"{Application.DataFolder}/Cache/Textures/{CacheName}/";

    public override void AddToCache(string url, Texture item, string? expireDate) =>
        AddToCache(url, url.EndsWith("jpg", StringComparison.Ordinal) ? item.EncodeJpeg() : item.EncodePng(), expireDate, overwrite: false);

    protected override IEnumerator<Wait> DownloadAndCache(string url, string? expireDate)
    {
        using var request = WebRequest.Get(url);
        yield return request.Send();
        if (request is { Succeeded: true, Data: { } bytes } && Texture.Decode(bytes, url) is { } texture)
        {
            AddToCache(url, texture, expireDate);
            EventFileDownloaded?.Invoke(url, texture);
        }
    }

    /// <summary>A file that is no picture any more gives a small blank one.</summary>
    protected override Texture ObjectFromBytes(byte[] bytes) => Texture.Decode(bytes) ?? new Texture(2, 2);
}
