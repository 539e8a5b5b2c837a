using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Localization.Sheets;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Localization;

// A tool for preparing a release. It blocks, so the running game never calls it.
public partial class LocalizationService
{
    /// <summary>Saves the latest sheet of a language among the shipped ones.</summary>
    public void LoadTranslationToResources(SystemLanguage systemLanguage)
    {
        this.LogInfo("Downloading loca...");
        if (GetLatestTranslationSynchronously() is not { } version)
        {
            this.LogError("No translation data available.. but don't ask me why..");
            return;
        }

        this.LogInfo($"Latest version is {version.Version}");
        var code = CodeOf(systemLanguage);
        if (BeginDownload(code, version) is { } url && SendRequestSynchronously(url) is { } text
            && ReadDownloadedSheet(code, text) is { } sheet)
        {
            new ResourceSheets(Application.ContentFolder).Save(code, sheet);
        }
        else
        {
            this.LogError("Translation could not be downloaded");
        }
    }

    public VersionMeta? GetLatestTranslationSynchronously() =>
        SendRequestSynchronously(VersionsUrl) is { } text && ReadOrNull<VersionMeta[]>(text) is { } metas ? Choose(metas) : null;

    private string? SendRequestSynchronously(string url)
    {
        using var client = GameHost.Current.Options.Http is { } handler ? new HttpClient(handler, disposeHandler: false) : new HttpClient();
        client.DefaultRequestHeaders.Add("Accept-Encoding", "gzip");
        try
        {
            return Decompress(client.GetByteArrayAsync(url).GetAwaiter().GetResult());
        }
        catch (Exception exception) when (exception is HttpRequestException or OperationCanceledException)
        {
            this.LogError($"Request error: {url}\n\nException:{exception}");
            return null;
        }
    }
}
