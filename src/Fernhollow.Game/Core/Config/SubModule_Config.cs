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

    private static readonly ConfigStamp s_none = new(0, DateTime.MinValue);

    private readonly AnswerCache _cache = new("config.dat");
    private ConfigStamp _stamp = s_none;
    private JObject? _config;
    private bool _isFirstCall;

    /// <summary>A configuration was accepted; this happens once.</summary>
    public event Action? OnConfigLoaded;

    /// <summary>The base tuning values.</summary>
    public ConfigData ConfigData { get; private set; } = new();

    public int ActualConfigVersion => _stamp.Version;

    public DateTime ActualConfigTime => _stamp.LastUpdated;

    /// <summary>Reads the configuration while it is being announced; a value that cannot be converted is logged and skipped.</summary>
    /// <exception cref="ConfigException">The configuration's indexes cannot be built.</exception>
    public T GetConfig<T>()
        where T : ConfigData, new() => ConfigReader.Read<T>(
        _config ?? throw new InvalidOperationException("No configuration has arrived."), problem => Log.Error(problem));

    public void CheckConfigVersion() => Backend.AddGetRequest(
        Backend.BaseUrl + ApiCalls_Config.ConfigVersion, HandleCheckConfigVersion, HandleCheckConfigVersionFail, isRefresh: true);

    public void LoadConfig()
    {
        var id = Backend.IsNewUser() ? User.Id : Backend.GetUserIdFromPlayerPrefs();
        var body = Backend.Compressor.Compress(Wire.Write(new LoadConfigRequestData(id)));
        var url = Backend.BaseUrl + ApiCalls_Config.Config;
        Backend.AddPostRequest(body, url, HandleLoadConfig, GiveUp);
    }

    /// <summary>Gives up a configuration that cannot be used, so that the next start asks the server and not the cache.</summary>
    internal void Reject(Exception fault)
    {
        Log.Error($"The configuration cannot be used: {fault.Message}");
        _stamp = s_none;
        _config = null;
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
        (_stamp, _config) = answer;
        ConfigData = GetConfig<ConfigData>();
    }

    private void HandleCheckConfigVersion(string json)
    {
        var isNewer = ConfigAnswer.ReadStamp(Wire.Read<JObject>(json)).IsNewerThan(_stamp);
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
            Announce();
        }
    }

    // Without the first check the start has no configuration.
    private void HandleCheckConfigVersionFail(string error)
    {
        if (_isFirstCall && !Backend.Maintenance)
        {
            GiveUp(error);
        }
    }

    // The error screen has named a wrong key by now, and to try again would not help.
    private void GiveUp(string error)
    {
        if (error != BackendErrors.InvalidApiKey)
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

        if (Announce())
        {
            _cache.Write(json);
        }
    }

    /// <returns>False if a listener has rejected the configuration.</returns>
    private bool Announce()
    {
        OnConfigLoaded?.Invoke();
        var isAccepted = _config is not null;

        // Its JSON is large, and whoever needs it has made records of it by now.
        _config = null;
        return isAccepted;
    }
}
