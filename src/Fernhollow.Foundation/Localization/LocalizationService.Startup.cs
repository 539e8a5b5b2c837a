using Fernhollow.Foundation.Localization.Sheets;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Localization;

public partial class LocalizationService
{
    public IEnumerator<Wait> Initialize()
    {
        if (OfflineMode)
        {
            UseOfflineLocas();
            yield break;
        }

        if (Url.Length == 0 || string.IsNullOrEmpty(TranslationApiKey))
        {
            yield break;
        }

        Progress = 0;
        InitializeMessage = "Checking translation...";
        if (CurrentProjectMeta is null)
        {
            yield return Wait.For(SendProjectRequest(null));
        }

        ChooseLanguage();

        (VersionMeta? Version, bool Cached) latest = default;
        yield return Wait.For(GetLastTranslationRoutine(_currentLanguage, (version, cached) => latest = (version, cached)));

        TranslationSheet? sheet = null;
        if (latest.Cached)
        {
            this.LogInfo("Loca already cached!");
            sheet = CurrentTranslationSheet;
        }
        else if (latest.Version is not null)
        {
            // Stepped here, not nested, so that the loading screen reads the download's message.
            for (var download = LoadTranslationRoutine(_currentLanguage, latest.Version, loaded => sheet = loaded); download.MoveNext();)
            {
                yield return download.Current;
            }
        }

        if (sheet is null)
        {
            UseOfflineLocas();
        }
        else
        {
            UseSheet(sheet);
        }
    }

    private void ChooseLanguage()
    {
        var code = CodeOf(ServiceManager.GetService<LanguageService>().CurrentLanguage);
        if (!code.Equals(_currentLanguage, StringComparison.OrdinalIgnoreCase))
        {
            SetLanguage(code);
        }

        CurrentLanguage = FindLanguage(_currentLanguage) ?? FindLanguage(DefaultLanguage)
            ?? throw new InvalidOperationException("Default language is not supported!!! This should not happen!");
    }

    private void UseOfflineLocas()
    {
        OfflineMode = true;
        var resources = new ResourceSheets(Application.ContentFolder);
        var codes = resources.Codes();
        var newestFirst = _cache.FindAll().Reverse().ToList();

        var sheet = newestFirst.Find(cached => cached.LanguageCode == _currentLanguage);
        if (sheet is not null)
        {
            this.LogInfo("Loca offline -> using cached loca");
            codes = [.. newestFirst.Select(cached => cached.LanguageCode ?? "").Where(code => code.Length > 0).Union(codes)];
        }
        else
        {
            this.LogInfo("Using resource loca");
            sheet = resources.Load(_currentLanguage) ?? newestFirst.FirstOrDefault()
                ?? resources.Load(DefaultLanguage) ?? resources.Load(codes.FirstOrDefault())
                ?? throw new InvalidOperationException(
                    "NO usable loca could be found, neither online, cached or resources! "
                    + "consider downloading loca to resources to prevent this!");
        }

        if (newestFirst.Contains(sheet) && resources.Load(sheet.LanguageCode) is { } shipped)
        {
            // A cached sheet may be older than the game and lack its new texts.
            foreach (var (key, text) in shipped.KeyTranslationDictionary)
            {
                sheet.KeyTranslationDictionary.TryAdd(key, text);
            }
        }

        CurrentProjectMeta = new ProjectMeta([.. codes.Select(code => new Language(code))]);
        CurrentLanguage = new Language(_currentLanguage);
        _usingResources = true;
        UseSheet(sheet);
    }

    private void UseSheet(TranslationSheet sheet)
    {
        CurrentTranslationSheet = sheet;
        Progress = 1;
        IsInitialized = true;
        if (!_announced)
        {
            _announced = true;
            EventLocalizationInitialized?.Invoke();
        }
    }
}
