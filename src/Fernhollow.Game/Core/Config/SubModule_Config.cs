using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Game.Core.Config;

/// <summary>Fetches and caches the configuration, and ends the running game when the server publishes a newer one.</summary>
public sealed class SubModule_Config : SubModule<SubModule_Config>
{
    public const string OldConfig = "old_config";
    public const string NotLoaded = "config_not_loaded";

    private const int VersionCheckSeconds = 300;

    private readonly AnswerCache _cache = new("config.dat");
    private ConfigAnswer? _answer;
    private bool _isFirstCall;

    /// <summary>A configuration was accepted; this happens once.</summary>
    public event Action? OnConfigLoaded;

    /// <summary>The base tuning values.</summary>
    public ConfigData ConfigData { get; private set; } = new();

    public int ActualConfigVersion => Stamp.Version;

    public DateTime ActualConfigTime => Stamp.LastUpdated;

    private ConfigStamp Stamp => _answer?.Stamp ?? new ConfigStamp(0, DateTime.MinValue);

    /// <summary>Reads the accepted configuration anew; a value that cannot be converted is logged and skipped.</summary>
    /// <exception cref="ConfigException">The configuration's indexes cannot be built.</exception>
    public T GetConfig<T>()
        where T : ConfigData, new() => ConfigReader.Read<T>(
        _answer?.Config ?? throw new InvalidOperationException("No configuration has arrived."), problem => Log.Error(problem));

    public void CheckConfigVersion() => Backend.AddGetRequest(
        Backend.BaseUrl + ApiCalls_Config.ConfigVersion, HandleCheckConfigVersion, HandleCheckConfigVersionFail, isRefresh: true);

    public void LoadConfig()
    {
        var id = Backend.IsNewUser() ? User.Id : Backend.GetUserIdFromPlayerPrefs();
        var body = Backend.Compressor.Compress(Wire.Write(new LoadConfigRequestData(id)));
        var url = Backend.BaseUrl + ApiCalls_Config.Config;
        Backend.AddPostRequest(body, url, HandleLoadConfig, _ => Backend.RaiseCriticalError(NotLoaded));
    }

    /// <summary>Gives up a configuration that cannot be used, so that the next start asks the server and not the cache.</summary>
    internal void Reject(Exception fault)
    {
        Log.Error($"The configuration cannot be used: {fault.Message}");
        _answer = null;
        _cache.Delete();
        Backend.RaiseCriticalError(NotLoaded);
    }

    protected override void OnRegister()
    {
        Initialized = true;
        if (_cache.Read(ConfigAnswer.Parse) is { } cached)
        {
            Take(cached);
            _isFirstCall = true;
            CheckConfigVersion();
        }
        else
        {
            LoadConfig();
        }

        Backend.AddTimeCheck(CheckConfigVersion, VersionCheckSeconds, repeat: true);
    }

    private void Take(ConfigAnswer answer)
    {
        _answer = answer;
        ConfigData = GetConfig<ConfigData>();
    }

    private void HandleCheckConfigVersion(string json)
    {
        var isNewer = ConfigAnswer.ReadStamp(Wire.Read<JObject>(json)).IsNewerThan(Stamp);
        var isFirstCall = _isFirstCall;
        _isFirstCall = false;
        if (isNewer && isFirstCall)
        {
            LoadConfig();
        }
        else if (isNewer)
        {
            Backend.RaiseCriticalError(OldConfig);
        }
        else if (isFirstCall)
        {
            OnConfigLoaded?.Invoke();
        }
    }

    // Without the first check the start has no configuration.
    private void HandleCheckConfigVersionFail(string error)
    {
        if (_isFirstCall && !Backend.Maintenance)
        {
            Backend.RaiseCriticalError(NotLoaded);
        }
    }

    private void HandleLoadConfig(string json)
    {
        try
        {
            Take(ConfigAnswer.Parse(json));
        }
        catch (JsonException fault)
        {
            Reject(fault);
            return;
        }

        OnConfigLoaded?.Invoke();

        // A listener may have rejected it.
        if (_answer is not null)
        {
            _cache.Write(json);
        }
    }
}
