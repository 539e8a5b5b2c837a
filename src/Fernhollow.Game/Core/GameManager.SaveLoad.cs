using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.Modules;
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Services.Account;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core;

// The start of the game proper, and saving.
public sealed partial class GameManager : ISaveLoad
{
    private const float FirstSongFade = 3;

    private readonly List<ISaveLoad> _participants = [];

    /// <summary>Named counters; features add their own.</summary>
    public Dictionary<string, int> Statistics { get; private set; } =
        new() { ["FieldsPlant"] = 0, ["FieldsWatered"] = 0, ["FieldsHarvested"] = 0 };

    // How often each product was planted or produced.
    public Dictionary<int, int> PlantedProductsStatistics { get; private set; } = NoProducts();
    public Dictionary<int, int> MonsterPlantStatistics { get; private set; } = NoProducts();
    public Dictionary<int, int> HoneyStatistics { get; private set; } = NoProducts();
    public Dictionary<int, int> SnailProductionStatistics { get; private set; } = NoProducts();
    public Dictionary<int, int> PlantedHerbStatistics { get; private set; } = NoProducts();

    /// <summary>Participants load, initialise and save in the order in which they were added.</summary>
    public static void AddISaveLoad(ISaveLoad participant) => Instance._participants.Add(participant);

    /// <summary>Writes everybody's state into the save blobs; the backend's own save does this and then uploads them.</summary>
    public void Save()
    {
        if (!Loaded)
        {
            return;
        }

        SaveModule.SetSaveData(nameof(Statistics), Statistics);
        SaveModule.SetSaveData(nameof(PlantedProductsStatistics), PlantedProductsStatistics);
        SaveModule.SetSaveData(nameof(MonsterPlantStatistics), MonsterPlantStatistics);
        SaveModule.SetSaveData(nameof(HoneyStatistics), HoneyStatistics);
        SaveModule.SetSaveData(nameof(SnailProductionStatistics), SnailProductionStatistics);
        SaveModule.SetSaveData(nameof(PlantedHerbStatistics), PlantedHerbStatistics);

        // One that fails must hold up neither the others nor a restart, which saves first.
        ForEachParticipant(static participant => Log.Guard(participant, static each => each.Save()));
    }

    public void Load()
    {
        PlantedProductsStatistics = LoadProducts(nameof(PlantedProductsStatistics));
        MonsterPlantStatistics = LoadProducts(nameof(MonsterPlantStatistics));
        HoneyStatistics = LoadProducts(nameof(HoneyStatistics));
        SnailProductionStatistics = LoadProducts(nameof(SnailProductionStatistics));
        PlantedHerbStatistics = LoadProducts(nameof(PlantedHerbStatistics));
        ForEachParticipant(static participant => participant.Load());
        Loaded = true;
        FirebaseService.SendLogin();
    }

    public void Initialize()
    {
        ModuleManager.OnFinishLoading();
        ForEachParticipant(static participant => participant.Initialize());
        Loaded = true;
        GameStats.LoggingHandler.LogLevel(User.Level);
    }

    // The saved form of "nothing yet" has always been this placeholder.
    private static Dictionary<int, int> NoProducts() => new() { [-1] = -1 };

    private static Dictionary<int, int> LoadProducts(string blob) => SaveModule.GetSavedData<Dictionary<int, int>>(blob) ?? NoProducts();

    // By index, since a participant may bring another one along.
    private void ForEachParticipant(Action<ISaveLoad> step)
    {
        for (var i = 0; i < _participants.Count; i++)
        {
            step(_participants[i]);
        }
    }

    private IEnumerator<Wait> CheckForStart()
    {
        SoundManager.Instance.PlayBGM(SoundNameBGM.Intro, MusicFade);
        for (var ready = 0f; ready < 1;)
        {
            ready = SaveModule.SubModulesReady();
            LoadingManager.Instance.SetLoadingPercentage(ready);
            yield return Wait.Seconds(TickSeconds);
        }

        // The age gate and the consent layer hold the services, and through them the game.
        var services = ServiceManager.GetService<LoadingService>();
        yield return Wait.Until(() => services.EveryThingInitialized);

        // A program too old for the configuration has refused it, and nothing can start without one.
        if (ConfigManager.Instance.HasConfig)
        {
            StartGame();
        }
    }

    private void StartGame()
    {
        Log.Info("START GAME");
        foreach (var currency in Enum.GetValues<CurrenciesEnum>())
        {
            User.Money.TryAdd((int)currency, 0);
        }

        // Every save writes this blob. One that cannot be read must not turn the player into a new one.
        if (User.Blobs.ContainsKey(nameof(Statistics)))
        {
            Statistics = SaveModule.GetSavedData<Dictionary<string, int>>(nameof(Statistics)) ?? Statistics;
            Load();
        }
        else
        {
            Initialize();
        }

        // Not only at the first start: that one may have been quit before a name was chosen.
        UINameUser.OpenIfNameless();
        SaveModule.OnSaving += Save;
        EventSettingsChanged += CheckPerformanceSettings;
        StartRoutine(PlayStartMusic());
        StartRoutine(TickProcesses());
        PiggybankInfo.Instance.Initialize();
        NewAchievementInfo.Instance.Initialize();
    }

    private static IEnumerator<Wait> PlayStartMusic()
    {
        SoundManager.Instance.PlayBGM(SoundNameBGM.First, FirstSongFade);
        yield return Wait.Seconds(MusicFade);
        SoundManager.Instance.PlayNormalSound(SoundName.LoadingFinished);
        SoundManager.Instance.PrepareEffects();
        yield return Wait.Seconds(FirstSongFade - MusicFade);
        SoundManager.Instance.PlayBGMLayerSong(MusicFade);
    }

    private IEnumerator<Wait> TickProcesses()
    {
        while (true)
        {
            yield return Wait.Seconds(TickSeconds);
            Processor.Update();
        }
    }
}
