using Fernhollow.Game.Core.Backend.Json;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests;
using Newtonsoft.Json;

namespace Fernhollow.Game.Core.Player;

/// <summary>Knows which features the player has unlocked, and tells each feature when its time has come.</summary>
public sealed class FeatureManager : SaveLoadManager<FeatureManager>
{
    public const string BlobKey = "UnlockedFeaturesData";

    /// <summary>The storage has no rule: a lesson opens it at this level.</summary>
    private const int StorageLevel = 2;

    public event Action? OnInitialized;

    public event Action<FeatureType>? OnFeatureUnlock;

    /// <summary>When each feature was unlocked, or its building last entered. What is won in play has no date until it is entered.</summary>
    public Dictionary<FeatureType, DateTime> UnlockedFeatures { get; } = [];

    public bool Initialized { get; private set; }

    private static FernConfigData Config => ConfigManager.Instance.FernConfigData;

    public static bool IsUnlocked(FeatureType feature) => Instance.UnlockedFeatures.ContainsKey(feature);

    /// <summary>Tells the chapter or the level that unlocks a feature.</summary>
    public static string UnlockHint(FeatureType feature, Func<int, string> describeLevel) => Config.GetDataFeatureUnlock(feature) switch
    {
        { NeededQuest: { } id } =>
            $"{Config.Quests[id].QuestLineName}<br>{"Quest_Chapter".Translate()} {QuestManager.Instance.GetQuestPosition(id) + 1}",
        { NeededLevel: { } level } => describeLevel(level),
        _ when feature == FeatureType.Storage => describeLevel(StorageLevel),
        _ => "CANT UNLOCK THIS FEATURE",
    };

    /// <summary>Starts a feature, once: as the game starts or now if the player has it, and otherwise when it is unlocked.</summary>
    public static void WhenUnlocked(FeatureType feature, Action start)
    {
        var manager = Instance;
        if (manager.Initialized)
        {
            Check();
        }
        else
        {
            manager.OnInitialized += Check;
        }

        void Check()
        {
            manager.OnInitialized -= Check;
            manager.OnFeatureUnlock += StartIfOurs;
            if (IsUnlocked(feature))
            {
                StartIfOurs(feature);
            }
        }

        void StartIfOurs(FeatureType unlocked)
        {
            if (unlocked == feature)
            {
                manager.OnFeatureUnlock -= StartIfOurs;
                start();
            }
        }
    }

    /// <summary>Starts something, once, with the first of several features.</summary>
    public static void WhenAnyUnlocked(FeatureType[] features, Action start)
    {
        var isStarted = false;
        Array.ForEach(features, feature => WhenUnlocked(feature, () =>
        {
            if (!isStarted)
            {
                isStarted = true;
                start();
            }
        }));
    }

    public void AddFeatureUnlock(FeatureType feature)
    {
        // Only what a start catches up on is no news.
        if (!UnlockedFeatures.TryAdd(feature, Initialized ? default : FernDateTime.UtcNow))
        {
            return;
        }

        OnFeatureUnlock?.Invoke(feature);
        if (Initialized)
        {
            GameManager.SaveModule.Save();
        }

        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.FeatureUnlock, feature.ToString());
    }

    public void RemoveFeatureUnlock(FeatureType feature)
    {
        if (UnlockedFeatures.Remove(feature))
        {
            GameManager.Instance.Save();
        }
    }

    public DataFeatureUnlock? GetDataFeatureUnlock(FeatureType feature) => Config.GetDataFeatureUnlock(feature);

    public List<FeatureType> GetUnlockedFeaturesByLevel(int level) => Config.GetUnlockedFeaturesByLevel(level);

    public List<FeatureType> GetUnlockedFeaturesByQuest(int questId) => Config.GetUnlockedFeaturesByQuest(questId);

    public override void Initialize()
    {
        // Set first, so that a feature that asks from inside the event is not left waiting for it.
        Initialized = true;
        OnInitialized?.Invoke();
    }

    public override void Load()
    {
        GameManager.SaveModule.TryToGetSaveData<FeatureSaveData>(BlobKey, out var saved);
        foreach (var (feature, time) in saved?.UnlockedFeatures ?? [])
        {
            UnlockedFeatures[feature] = time;
        }

        foreach (var rule in Config.FeatureUnlock.Values.Where(IsEarned))
        {
            AddFeatureUnlock(rule.Feature);
        }

        Initialize();
    }

    public override void Save()
    {
        if (UnlockedFeatures.Count > 0)
        {
            GameManager.SaveModule.SetSaveData(BlobKey, new FeatureSaveData(UnlockedFeatures));
        }
    }

    private static bool IsEarned(DataFeatureUnlock rule) =>
        rule.NeededQuest is { } quest ? IsQuestFinished(quest) : GameManager.User.Level >= rule.NeededLevel;

    private static bool IsQuestFinished(int quest) => QuestManager.Instance.GetQuestState(quest) == QuestState.Finished;
}

/// <summary>The save blob of the <see cref="FeatureManager"/>: unlock times of the features that this version knows.</summary>
public sealed record FeatureSaveData([JsonConverter(typeof(UnknownEnumConverter))] Dictionary<FeatureType, DateTime>? UnlockedFeatures);
