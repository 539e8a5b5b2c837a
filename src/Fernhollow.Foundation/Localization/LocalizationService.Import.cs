using Fernhollow.Foundation.Services;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Localization;

public partial class LocalizationService
{
    /// <summary>The project language under which missing keys are created.</summary>
    private const int MissingKeyLanguageId = 51;

    private const float PlaceholderDelaySeconds = 2;

    private readonly HashSet<string> _keysUnderUpload = [];

    public bool AllowCreatingMissingEntries { get; set; } = true;

    /// <summary>The base address of the host that takes new keys, where that is not the one that serves the sheets.</summary>
    public string? ApiUrl { get; set; }

    public void CreateTranslations(IEnumerable<TranslationImportEntry> entries)
    {
        if (AllowCreatingMissingEntries)
        {
            StartRoutine(Upload($"{ApiUrl ?? Url}/api/project/translation/importkeys", entries, PlaceholderDelaySeconds));
        }
        else
        {
            var keys = string.Join(", ", entries.Select(entry => entry.Key));
            this.LogWarning($"Missing loca keys {keys} will not be created. (Disabled in Inspector)");
        }
    }

    public void EditTranslations(IEnumerable<TranslationImportEntry> entries) =>
        StartRoutine(Upload($"{Url}/api/project/translation/import", entries, delaySeconds: 0));

    protected void CreateNewTranslation(string key)
    {
        if (_usingResources)
        {
            this.LogInfo("Not creating because we are using resources");
            return;
        }

        CreateTranslations([new TranslationImportEntry(key, MissingKeyLanguageId, $"<{key}> translation missing!", DoNotTranslate: true)]);
    }

    private IEnumerator<Wait> Upload(string url, IEnumerable<TranslationImportEntry> offered, float delaySeconds)
    {
        // Backwards, so that of two entries for one key the later is sent.
        var entries = offered.Reverse().Where(entry => _keysUnderUpload.Add(entry.Key)).Reverse().ToList();
        if (entries.Count == 0)
        {
            yield break;
        }

        using var request = WebRequest.PostForm(url, [new("importList", JsonConvert.SerializeObject(entries))]);
        request.Headers["apiKey"] = TranslationApiKey;
        yield return request.Send();
        if (request.Result == WebResult.ConnectionError)
        {
            // The keys stay marked, so that a server out of reach is not asked again on every lookup.
            this.LogError($"Could not upload translations: {request.Error}");
            yield break;
        }

        if (delaySeconds > 0)
        {
            yield return Wait.Seconds(delaySeconds);
        }

        foreach (var entry in entries)
        {
            AddTranslation(entry.Key, entry.Translation);
            _keysUnderUpload.Remove(entry.Key);
        }
    }
}
