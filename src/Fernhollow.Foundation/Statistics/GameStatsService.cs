using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.PlayerData;

namespace Fernhollow.Foundation.Statistics;

/// <summary>Starts the statistics client as soon as the player is known, without holding the loading.</summary>
public class GameStatsService : Component, IInitializeableService
{
    private NotifySubscriptionHandle<PlayerLevel>? _levelUps;

    public string UrlLive { get; init; } = "";

    public string UrlDev { get; init; } = "";

    /// <summary>The key for either server.</summary>
    public string LiveApiKey { get; init; } = "";

    /// <summary>Whether the levels that the player-data provider announces are logged.</summary>
    public bool AutoSendLevelUp { get; init; }

    public LoggingHandler LoggingHandler => Stats.LoggingHandler;

    public bool IsInitialized { get; private set; }

    public float Progress => IsInitialized ? 1 : 0;

    public string InitializeMessage => "gamestats";

    public GameInitializingPriorities Priority => GameInitializingPriorities.SavegameOther + 2;

    protected virtual bool IsDev => false;

    private GameStats Stats => field ??= new GameStats(UrlLive, UrlDev);

    public IEnumerator<Wait> Initialize()
    {
        if (CanInitializeGameStats())
        {
            InitStats();
        }
        else
        {
            After(Wait.Until(CanInitializeGameStats), InitStats);
        }

        IsInitialized = true;
        yield break;
    }

    public void InitStats()
    {
        this.LogInfo("Initializing GameStats");
        // Before the client starts, since its very first upload already states both.
        LoggingHandler.LogPlayer(GetReferer(), GetUserRole());
        Stats.Init(LiveApiKey, GetPlayerId(), GetSupportKey(), GetUserLevel(), IsDev);
        Stats.OneTimeLogs();
        Stats.LoadOfflineData();
    }

    public void OnAllRegistered()
    {
        if (PlayerDataUtility.TrySubscribeNotification<UserRole>(role => UpdateUserRole(role.Id), immediateInvoke: false))
        {
            this.LogInfo("Registered automatic update of UserRole");
        }
    }

    public void OnBeforeSceneChanged()
    {
        if (!AutoSendLevelUp)
        {
            return;
        }

        _levelUps?.Dispose();
        if (!PlayerDataUtility.TrySubscribeNotification(level => SendLevelUp(level.Value), out _levelUps, immediateInvoke: false))
        {
            this.LogError($"Failed to find {nameof(INotifyPlayerDataProvider<>)}");
        }
    }

    public void OnUnRegister() => _levelUps?.Dispose();

    public void UpdateUserRole(int role) => LoggingHandler.EditPlayerRole(role);

    public void SendLevelUp(int level)
    {
        this.LogInfo($"Log LevelUp {level}");
        LoggingHandler.LogLevel(level);
    }

    protected virtual int GetUserLevel() => PlayerDataUtility.GetRequiredData<PlayerLevel>().Value;

    protected virtual int GetUserRole() => PlayerDataUtility.GetRequiredData<UserRole>().Id;

    protected virtual string? GetPlayerId() => PlayerDataUtility.GetRequiredData<UserId>().Id;

    protected virtual string? GetSupportKey() => PlayerDataUtility.GetRequiredData<SupportId>().Id;

    protected virtual string GetReferer() => "";

    protected virtual bool CanInitializeGameStats() => !string.IsNullOrEmpty(GetPlayerId()) && !string.IsNullOrEmpty(GetSupportKey());
}
