using System.Globalization;
using System.IO.Compression;
using System.Text;
using Fernhollow.Foundation.Localization.Sheets;
using Fernhollow.Foundation.Services;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Localization;

public partial class LocalizationService
{
    private const float RequestTimeoutSeconds = 5;

    /// <summary>The text of an answer, which may or may not be gzipped.</summary>
    public static string Decompress(byte[] data)
    {
        try
        {
            using var reader = new StreamReader(new GZipStream(new MemoryStream(data), CompressionMode.Decompress));
            return reader.ReadToEnd();
        }
        catch (InvalidDataException)
        {
            return Encoding.UTF8.GetString(data);
        }
    }

    /// <summary>Fetches the project's languages, or takes them from the offline sheets.</summary>
    public IEnumerator<Wait> SendProjectRequest(Action? onDone)
    {
        if (!OfflineMode)
        {
            yield return Wait.For(SendRequest(LocaUrl, text =>
            {
                if (ReadOrNull<ProjectMeta>(text) is { Languages: { } languages } project && languages.All(each => each is not null))
                {
                    CurrentProjectMeta = project;
                }
            }));
        }

        if (CurrentProjectMeta is null)
        {
            UseOfflineLocas();
        }

        onDone?.Invoke();
    }

    public void DownloadTranslation(string languageCode, VersionMeta versionMeta, Action<TranslationSheet?> onFinished) =>
        StartRoutine(LoadTranslationRoutine(languageCode, versionMeta, onFinished));

    /// <summary>Downloads a sheet into the cache; the answer is null when none could be had.</summary>
    public IEnumerator<Wait> LoadTranslationRoutine(string languageCode, VersionMeta versionMeta, Action<TranslationSheet?> onFinished)
    {
        TranslationSheet? sheet = null;
        if (BeginDownload(languageCode, versionMeta) is { } url)
        {
            yield return Wait.For(SendRequest(url, text => sheet = ReadDownloadedSheet(languageCode, text)));
        }

        if (sheet is not null)
        {
            _cache.AddToCache(LocaUrl + languageCode, sheet, null);
        }

        onFinished(sheet);
    }

    protected virtual string GetTranslationUrl(string languageCode, VersionMeta? versionMeta, bool withoutTimestamp = false)
    {
        if (versionMeta is null)
        {
            return "not an url";
        }

        if (!DateTimeOffset.TryParse(versionMeta.LastTranslationModification?.Date, CultureInfo.InvariantCulture, out var modified))
        {
            throw new FormatException("Could not parse datetime, check format! ");
        }

        var timestamp = withoutTimestamp ? "" : $"${modified.ToUnixTimeSeconds()}";
        return $"{Url}/api/project/get/{TranslationApiKey}/{versionMeta.Version}/{languageCode}{timestamp}";
    }

    private static T? ReadOrNull<T>(string text)
        where T : class
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private string? BeginDownload(string languageCode, VersionMeta versionMeta)
    {
        InitializeMessage = "Downloading translation...";
        this.LogInfo($"Downloading translation {languageCode} with version {versionMeta.Version}!");
        try
        {
            return GetTranslationUrl(languageCode, versionMeta);
        }
        catch (FormatException exception)
        {
            this.LogError($"Error while downloading translations: {exception}");
            return null;
        }
    }

    private TranslationSheet? ReadDownloadedSheet(string languageCode, string text)
    {
        try
        {
            var sheet = TranslationSheetConverter.Read(new StringReader(text));
            sheet.LanguageCode = languageCode;
            return sheet;
        }
        catch (JsonException)
        {
            this.LogError($"Could not deserialize translations: {text}");
            return null;
        }
    }

    private IEnumerator<Wait> SendRequest(string url, Action<string> onSuccess)
    {
        using var request = WebRequest.Get(url);
        request.Headers["Accept-Encoding"] = "gzip";
        request.Send();

        // The limit starts after the first frame, which is a long one while the scene is being built.
        yield return Wait.Frame;
        var deadline = Time.Now + RequestTimeoutSeconds;
        yield return Wait.Until(() => request.IsDone || Time.Now >= deadline);

        var body = Decompress(request.Data ?? []);
        if (request.Succeeded)
        {
            onSuccess(body);
        }
        else
        {
            this.LogError(request.IsDone ? $"Request error: {Reason(request, body)}" : "request timeout");
        }
    }

    private static string? Reason(WebRequest request, string body)
    {
        try
        {
            return JsonConvert.DeserializeObject<ServerErrorResponse>(body)?.Message ?? request.Error;
        }
        catch (JsonException exception)
        {
            return $"{request.Error}\n\nException:{exception}";
        }
    }
}
