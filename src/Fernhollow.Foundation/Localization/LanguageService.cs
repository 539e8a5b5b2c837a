using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Services;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Localization;

/// <summary>Decides which language the game speaks: the player's choice or else the device's, if every service supports it.</summary>
public class LanguageService : Component, IInitializeableService, IGameSerializer
{
    private readonly HashSet<SystemLanguage> _supportedLanguages = [.. Enum.GetValues<SystemLanguage>()];
    private readonly SystemLanguage _fallbackLanguage = SystemLanguage.English;
    private SaveData _saveData = new(null);
    private Action? _whenLoaded;
    private int _totalConstraints;
    private int _finishedConstraints;

    public event Action? EventUsedLanguageChanged;

    /// <summary>Raised once, when the stored choice has been loaded; a later subscriber is called at once.</summary>
    public event Action EventLoadedLanguageData
    {
        add
        {
            if (HasLoadedLanguage)
            {
                value();
            }
            else
            {
                _whenLoaded += value;
            }
        }
        remove => _whenLoaded -= value;
    }

    public static string PrefsKey => $"{Application.Identifier}_languageData";

    public bool IsInitialized { get; private set; }

    public float Progress => _finishedConstraints / (_totalConstraints + 1f);

    public string InitializeMessage => "Configuring languages";

    public GameInitializingPriorities Priority => GameInitializingPriorities.LanguageService;

    public bool HasLoadedLanguage { get; set; }

    public bool Serialized { get; set; }

    public bool DeSerialized
    {
        get => true;
        set { }
    }

    public IReadOnlySet<SystemLanguage> SupportedLanguages => OnceInitialized(_supportedLanguages);

    public SystemLanguage SystemLanguage => OnceInitialized(LanguageHelper.DeviceLanguage);

    public SystemLanguage FallbackLanguage
    {
        get => OnceInitialized(_fallbackLanguage);
        init => _fallbackLanguage = value;
    }

    public virtual SystemLanguage? SelectedLanguage
    {
        get
        {
            if (OnceInitialized(HasLoadedLanguage))
            {
                return _saveData.SelectedLanguage;
            }

            this.LogWarning("Attempting to read selected language before save data has been loaded! Assuming null.");
            return null;
        }
    }

    public SystemLanguage CurrentLanguage
    {
        get
        {
            if (!OnceInitialized(HasLoadedLanguage))
            {
                this.LogWarning("Reading language before data has been loaded! This ignores the user language selection!");
            }

            var language = SelectedLanguage ?? SystemLanguage;
            if (_supportedLanguages.Contains(language))
            {
                return language;
            }

            this.LogWarning($"Language {language} is not supported! Defaulting to {FallbackLanguage}");
            return FallbackLanguage;
        }
    }

    public IEnumerator<Wait> Initialize()
    {
        var constraints = ServiceManager.GetServices<ILanguageConstraint>();
        this.LogInfo($"Found {constraints.Count} constraints: {string.Join("\n- ", constraints.Select(each => each.GetType().Name))}");
        _totalConstraints = constraints.Count;
        _finishedConstraints = 0;
        foreach (var constraint in constraints)
        {
            constraint.GetValidLanguages(languages =>
            {
                _supportedLanguages.IntersectWith(languages);
                _finishedConstraints++;
            });
        }

        while (_finishedConstraints < _totalConstraints)
        {
            yield return Wait.Frame;
        }

        this.LogInfo($"Supported languages ({_supportedLanguages.Count}): {string.Join(", ", _supportedLanguages)}");
        Load();
        if (_saveData.SelectedLanguage is { } selected && !_supportedLanguages.Contains(selected))
        {
            Log.Warning("Selected language is not supported. Clearing selection!");
            SetSelectedLanguage(null);
        }

        IsInitialized = HasLoadedLanguage = true;
        Interlocked.Exchange(ref _whenLoaded, null)?.Invoke();
    }

    public void UseLanguage(SystemLanguage language)
    {
        if (!SupportedLanguages.Contains(language))
        {
            this.LogError($"Attempted to unsupported language {language}! Ignoring selection.");
            return;
        }

        SetSelectedLanguage(language);
        EventUsedLanguageChanged?.Invoke();
    }

    public virtual void SetSelectedLanguage(SystemLanguage? language)
    {
        _saveData = new SaveData(language);
        Save();
    }

    public void Save()
    {
        Application.Settings.Set(PrefsKey, Serialize());
        Serialized = false;
    }

    public void Load()
    {
        _saveData = new SaveData(null);
        try
        {
            if (JsonConvert.DeserializeObject<SaveData>(Application.Settings.GetString(PrefsKey)) is { } stored)
            {
                _saveData = stored;
                this.LogInfo($"Loaded selected language: {stored.SelectedLanguage?.ToString() ?? "NONE"}");
            }
        }
        catch (JsonException exception)
        {
            // A damaged setting would otherwise stop every start for good.
            this.LogWarning($"Ignoring the stored language: {exception.Message}");
        }
    }

    public string Serialize() => JsonConvert.SerializeObject(_saveData);

    public void Deserialize(string json)
    {
        Application.Settings.Set(PrefsKey, json);
        Load();
    }

    public string ConvertOldJson(string oldJson, int gameVersion, int patchVersion) => oldJson;

    public void OnAllDeserialized()
    {
    }

    private T OnceInitialized<T>(T value) =>
        IsInitialized ? value : throw new InvalidOperationException("Attempted to use language service before initialization");

    private sealed record SaveData(SystemLanguage? SelectedLanguage);
}
