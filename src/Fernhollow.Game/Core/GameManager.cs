using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Services.Modules;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Core.Timing.Processes;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Core;

/// <summary>The heart of the main scene: it starts, saves and reloads the game, and is the way to every service and screen.</summary>
public sealed partial class GameManager : Manager<GameManager>
{
    private const float TickSeconds = 0.2f;
    private const float ReloadDelay = 1;
    private const float LongestReloadWait = 20;
    private const int LongestAbsenceSeconds = 900;
    private const float MusicFade = 0.5f;
    private const float ElfSongSeconds = 15;
    private const int UncappedFrameRate = 10000;
    private const int NormalFrameRate = 60;
    private const int SparingFrameRate = 30;

    private Routine? _elfSong;
    private Routine? _reload;

    /// <summary>Raised once the start-up has registered its sub-modules.</summary>
    public event Action? EventSubModulesRegistered;

    public event Action? EventSettingsChanged;

    /// <summary>The timed processes, ticked five times a second once the game has started.</summary>
    public Processor Processor { get; } = new();

    public bool Landscape { get; } = GameSettings.Current.Landscape;

    /// <summary>False when the game speaks to a development server.</summary>
    public bool UseLive { get; } = GameSettings.Current.UseLive;

    /// <summary>Whether the game has started; nothing is saved before.</summary>
    public bool Loaded { get; private set; }

    /// <summary>Whether the player's account was created by this start.</summary>
    public bool FirstStart { get; set; }

    /// <summary>Whether this scene is about to be replaced by a fresh one.</summary>
    public bool IsReloading => _reload is not null;

    /// <summary>Tells everything that the player changed a setting.</summary>
    public void RaiseSettingsChanged() => EventSettingsChanged?.Invoke();

    /// <summary>Starts the game afresh from the loading screen.</summary>
    public void ReloadScene(bool save)
    {
        LoadingManager.Instance.StartLoadingScreen();
        SaveModule.RepeatReports();
        if (save)
        {
            SaveModule.Save();
        }

        _reload ??= StartRoutine(Reload());
        PopUpModule.CloseAllPopups();
    }

    /// <summary>Plays the elves' layer of the music for a while.</summary>
    public void StartElfSong()
    {
        _elfSong?.Stop();
        SoundManager.Instance.PlayBGMElfSong(MusicFade);
        _elfSong = After(ElfSongSeconds, () => SoundManager.Instance.PlayBGMLayerSong(MusicFade));
    }

    public void RemoveProcesses()
    {
        while (Processor.Processes is [.., var last])
        {
            Processor.RemoveProcess(last);
        }
    }

    protected override void OnCreate()
    {
        ModuleManager.IsDevMode = false;
        ModuleManager.OnFinishLoading();
        ProcessModule.SetTime(FernDateTime.UtcNow);
        RegisterServices();
        PrepareQuitScreen();
        CurrentCulture = LanguageHelper.GetDefaultCultureInfo(LanguageHelper.DeviceLanguage);
    }

    private IEnumerator<Wait> Reload()
    {
        yield return Wait.Seconds(ReloadDelay);

        // What the server has not heard by now dies with the scene. After sleep the network takes a while to come back, and the
        // fresh start would have to wait for it too.
        var giveUp = Time.Now + LongestReloadWait;
        yield return Wait.Until(() => SaveModule.IsIdle || IsCutOff || Time.Now >= giveUp);
        yield return Wait.EndOfFrame;
        SaveModule.Dispose();
        ServiceManager.Find<SerializationService>()?.OnBeforeSceneChanged();
        ModuleManager.UnregisterAllModules();
        ServiceManager.UnRegisterAll();
        Scene.Load(MainScene.NameFor(Landscape));
    }

    private void HandleTimePassed(int seconds)
    {
        if (seconds > LongestAbsenceSeconds)
        {
            ReloadScene(save: false);
        }
    }

    private static void CheckPerformanceSettings()
    {
        if (Application.TargetFrameRate != UncappedFrameRate)
        {
            Application.TargetFrameRate = User.Settings.PerformanceMode ? SparingFrameRate : NormalFrameRate;
        }
    }
}
