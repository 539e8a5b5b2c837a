using Fernhollow.Foundation.Helpers;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Localization.Sheets;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Localization;

/// <summary>Turns keys into the texts of the current language, from the translation server, the disk cache or the shipped sheets.</summary>
public partial class LocalizationService : Component, IInitializeableService, ILanguageConstraint
{
    public const string CurrentLanguagePrefsKey = "Language";
    public const string DefaultLanguage = "en";

    private readonly TranslationCache _cache = new();
    private string _currentLanguage = "";
    private bool _usingResources;
    private bool _announced;

    /// <summary>Raised with the key on every lookup that finds no text, by whichever service is running.</summary>
    public static event Action<string>? KeyMissing;

    /// <summary>Raised once, when texts can be looked up.</summary>
    public event Action? EventLocalizationInitialized;

    public event Action? EventLanguageChanged;

    /// <summary>The translation project's key.</summary>
    public string TranslationApiKey { get; set; } = "";

    /// <summary>The base address of the translation server that this build was made for.</summary>
    public string LiveUrl { get; set; } = "";

    public string? OverrideUrl { get; set; }

    public string Url => (string.IsNullOrWhiteSpace(OverrideUrl) ? LiveUrl : OverrideUrl).TrimEnd('/');

    /// <summary>The project's address, which also begins every cache key.</summary>
    public string LocaUrl => $"{Url}/api/project/{TranslationApiKey}";

    /// <summary>Set when the server cannot be used; set before the start-up, it keeps the service from asking.</summary>
    public bool OfflineMode { get; set; }

    public Language? CurrentLanguage { get; private set; }

    public ProjectMeta? CurrentProjectMeta { get; private set; }

    public TranslationSheet? CurrentTranslationSheet { get; set; }

    public string GameVersion => $"{GameVersionUtilities.GetGameRelease()}.0";

    public bool IsInitialized { get; private set; }

    public float Progress { get; private set; }

    public string InitializeMessage { get; private set; } = "";

    public GameInitializingPriorities Priority => GameInitializingPriorities.LocalizationService;

    /// <summary>The key's text. It never fails: a missing key is reported, and answered with a marked placeholder.</summary>
    public string GetTranslation(string? key)
    {
        if (UsableTexts() is not { } texts)
        {
            return "";
        }

        if (string.IsNullOrWhiteSpace(key))
        {
            this.LogWarning("Translationkey should not be empty!");
            return "";
        }

        key = key.Trim();
        if (texts.TryGetValue(key, out var text))
        {
            return text ?? "";
        }

        this.LogWarning("Translation could not be found. Creating one");
        KeyMissing?.Invoke(key);
        CreateNewTranslation(key);
        return $"<{key}> missing!";
    }

    public bool HasTranslation(string key) => UsableTexts()?.ContainsKey(key) ?? false;

    /// <summary>Sets a text in memory only.</summary>
    public void AddTranslation(string key, string translation) => CurrentTranslationSheet?.KeyTranslationDictionary[key] = translation;

    /// <summary>Stores the language code; the sheet in use stays until the next start.</summary>
    public void SetLanguage(string languageCode)
    {
        if (CurrentProjectMeta is not null)
        {
            if (FindLanguage(languageCode) is not { } language)
            {
                this.LogError($"Cannot set language with code \"{languageCode}\" because it's not supported by the project!");
                _currentLanguage = DefaultLanguage;
                return;
            }

            CurrentLanguage = language;
        }

        if (languageCode != _currentLanguage)
        {
            _currentLanguage = languageCode;
            Application.Settings.Set(CurrentLanguagePrefsKey, languageCode);
            EventLanguageChanged?.Invoke();
        }
    }

    public void ClearLocalization() => _cache.ClearCacheDirectory();

    public void GetValidLanguages(Action<IReadOnlyCollection<SystemLanguage>> onCompletion)
    {
        if (CurrentProjectMeta is null)
        {
            StartRoutine(SendProjectRequest(Answer));
        }
        else
        {
            Answer();
        }

        void Answer() => onCompletion([.. ProjectLanguages.Select(each => each.AsSystemLanguage).OfType<SystemLanguage>().Distinct()]);
    }

    public void OnRegister()
    {
        if (Application.Settings.Has(CurrentLanguagePrefsKey))
        {
            _currentLanguage = Application.Settings.GetString(CurrentLanguagePrefsKey).ToLowerInvariant();
        }
        else
        {
            SetLanguage(CodeOf(LanguageHelper.DeviceLanguage));
        }

        Node.Add(_cache).LoadCache("Translations");
    }

    private IReadOnlyList<Language> ProjectLanguages => CurrentProjectMeta?.Languages ?? [];

    private static string CodeOf(SystemLanguage language) => LanguageHelper.GetLanguageCode(language).ToLowerInvariant();

    private Language? FindLanguage(string code) => ProjectLanguages.FirstOrDefault(language => language.Code == code);

    private Dictionary<string, string>? UsableTexts()
    {
        if (IsInitialized && CurrentTranslationSheet is { } sheet)
        {
            return sheet.KeyTranslationDictionary;
        }

        this.LogError("Localization is not yet initialized!");
        return null;
    }
}
