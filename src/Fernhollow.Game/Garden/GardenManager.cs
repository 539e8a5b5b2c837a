using System.Globalization;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Reminders;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Garden;

/// <summary>Decides which garden the player is looking at, and takes them from one to another.</summary>
public sealed partial class GardenManager : SaveLoadManager<GardenManager>
{
    private const float QuestTextSeconds = 1.5f, GlimpseSeconds = 0.1f;

    private static readonly Color s_defaultGardenColor = Color.Rgb(0xa2ff49);

    private (GardenType Kind, int Id) _onBed;
    private GardenType _beforeCity;
    private Routine? _building;
    private bool _liftsLoadingScreen;

    /// <summary>The shown garden was put away, for another one or for the town.</summary>
    public event Action? OnGardenLeft;

    /// <summary>The bed and the customers are about to be hidden; unlike <see cref="OnGardenLeft"/>, the garden stays loaded.</summary>
    public event Action? OnLoadGardenWithoutFields;

    /// <summary>The town is about to take the shown garden's place.</summary>
    public event Action? OnOpenCity;

    /// <summary>The kind that is shown; none during a switch, in the town and in the park.</summary>
    public GardenType ActiveGardenType { get; private set; }

    /// <summary>Whether the bed holds the shown garden's fields, ready to be worked.</summary>
    public bool AreFieldsInPlay { get; private set; }

    /// <summary>The normal garden that was loaded last, also while another kind is shown.</summary>
    public GardenRecord? ActualGarden => SubModule_Garden.Instance.ActualGarden;

    public HerbGardenData? ActualHerbGarden => Submodule_DwarfHealer.Instance.HerbGardenData;

    // TODO(monster plants): ActualMonsterGarden and ActualBeeGarden. TODO(attractions): ActualSnailProductionGarden, ActualAnimalGarden.
    public ContestGarden? ActualContestGarden => SubModule_Contest.Instance.ActualGarden;

    public DataGarden ActualConfigDataGarden => Config.Garden[ActualGarden?.Id ?? GardenRules.FirstGarden];

    /// <summary>The id of the shown garden, or of its contest; -1 while none is shown.</summary>
    public int ActualGardenId => ActiveGardenType switch
    {
        GardenType.Normal => ActualGarden?.Id,
        GardenType.Herb => ActualHerbGarden?.GardenId,
        GardenType.Contest => ActualContestGarden?.ContestId,
        _ => null,
    } ?? -1;

    private static FernConfigData Config => ConfigManager.Config;
    private static GardenStage Stage => GardenStage.Instance;

    private static int SelectedGardenId =>
        GameManager.SaveModule.TryToGetSaveData<GardenManagerSaveData>(GardenManagerSaveData.BlobKey, out var saved)
        && SubModule_Garden.Instance.IsGardenUnlocked(saved.GardenId)
            ? saved.GardenId
            : GardenRules.FirstGarden;

    /// <param name="showLoadingScreen">The loading screen is up, and is lifted when the garden is there.</param>
    public void ChangeGarden(int gardenId, bool showLoadingScreen = false)
    {
        _liftsLoadingScreen = showLoadingScreen;
        UnloadGarden(disableGarden: false);
        SubModule_Garden.Instance.LoadGarden(gardenId);
    }

    public void ChangeHerbGarden(bool showLoadingScreen = false)
    {
        if (!Submodule_DwarfHealer.Instance.HasHerbGarden)
        {
            GameManager.ShowNotOpenYet();
            return;
        }

        _liftsLoadingScreen = showLoadingScreen;
        UnloadGarden(disableGarden: false);
        Submodule_DwarfHealer.Instance.LoadGarden();
    }

    // TODO(contests): UnloadGarden(false), raise OnContestGardenLoad, then SubModule_Contest.LoadGarden(contestId).
    public void ChangeContestGarden(int contestId) => GameManager.ShowNotOpenYet();

    // TODO(monster plants): UnloadGarden(true), then load the garden or the bees' behind the loading screen, in a branch of their own.
    // Showing either raises OnMonsterGardenLoad.
    public void ChangeMonsterGarden(int gardenId) => GameManager.ShowNotOpenYet();

    public void ChangeBeeGarden(int gardenId) => GameManager.ShowNotOpenYet();

    // TODO(attractions): unload, then open the snails' panel or the enclosure over the bare garden, behind the loading screen.
    public void ChangeSnailProductionGarden(int gardenId) => GameManager.ShowNotOpenYet();

    public void ChangeAnimalGarden(int gardenId) => GameManager.ShowNotOpenYet();

    /// <summary>Closes the screens, and returns to the selected normal garden if no garden lies behind them.</summary>
    public void BackToGarden()
    {
        if (ActiveGardenType is GardenType.Monster or GardenType.Contest or GardenType.Bee
            || (Stage.ActiveInScene && SelectedGardenId == ActualGarden?.Id))
        {
            GameManager.PopUpModule.CloseAllPopups();
        }
        else
        {
            ChangeGarden(SelectedGardenId);
        }
    }

    /// <summary>Gives way to the town.</summary>
    public void OpenCity()
    {
        OnOpenCity?.Invoke();
        _beforeCity = ActiveGardenType;
        UnloadGarden(disableGarden: true);
        // TODO(park): ParkManager.UnloadPark().
    }

    /// <summary>Brings back the garden that was shown before the town.</summary>
    public void CloseCity()
    {
        // TODO(contests): the contest garden comes back too, as do the gardens of the monster plants, bees, snails and animals.
        if (_beforeCity == GardenType.Herb)
        {
            Submodule_DwarfHealer.Instance.LoadGarden();
        }
        else
        {
            SubModule_Garden.Instance.LoadGarden(ActualConfigDataGarden.Id);
        }
    }

    /// <summary>Shows the bare landscape, as the backdrop of an attraction.</summary>
    public void LoadGardenWithoutFields()
    {
        OnLoadGardenWithoutFields?.Invoke();
        MainUI.Instance.ShowQuestText(GlimpseSeconds);
        Stage.Show(withFields: false);
    }

    /// <summary>Puts away whatever is shown: its actions are sent, its record is refreshed and its timers stop.</summary>
    /// <remarks>One method serves every kind, the herb and contest gardens included; a new kind adds its own steps here.</remarks>
    public void UnloadGarden(bool disableGarden)
    {
        _building?.Stop();
        BoostFieldsUI.Instance.Cancel();
        EventManager.Instance.StopSpreadAphids();
        GameManager.SaveModule.SendFieldBulks();
        SubModule_Contest.Instance.SendFieldBulks();
        RefreshRecords();
        (ActiveGardenType, AreFieldsInPlay, Stage.Active) = (GardenType.None, false, !disableGarden);
        GameManager.Instance.RemoveProcesses();
        OnGardenLeft?.Invoke();
    }

    // TODO(dwarves): handles Submodule_DwarfHealer.OnGardenLoad.
    public void HandleLoadHerbGarden(HerbGardenData gardenData)
    {
        Show(GardenType.Herb, gardenData.GardenId, "Herbs", null, () => FieldManager.Instance.LoadFields(gardenData));
        MainUI.Instance.ShowQuestText(QuestTextSeconds);
    }

    // TODO(contests): handles SubModule_Contest.OnContestGardenLoad.
    public void HandleLoadContestGarden(ContestGarden contestGarden) =>
        Show(GardenType.Contest, contestGarden.ContestId, "Contest", null, () => FieldManager.Instance.LoadFields(contestGarden));

    public override void Initialize()
    {
        ReadRecords();

        // TODO(park): loading or visiting a park calls UnloadGarden(true).
        var gardens = SubModule_Garden.Instance;
        gardens.OnGardenBuy += HandleBuyGarden;
        gardens.OnGardenLoad += HandleLoadGarden;
        gardens.OnProtectionAdded += HandleAddProtection;
        ChangeGarden(SelectedGardenId, showLoadingScreen: true);
        foreach (var (eventId, end) in gardens.Protections)
        {
            HandleAddProtection(eventId, end);
        }
    }

    private void HandleLoadGarden(GardenRecord garden)
    {
        GameManager.SaveModule.SetSaveData(GardenManagerSaveData.BlobKey, new GardenManagerSaveData(garden.Id));
        var biome = FieldManager.ActualBiome;
        Show(GardenType.Normal, garden.Id, biome.Name, biome.BackgroundColor, () => FieldManager.Instance.LoadFields(garden));
        MainUI.Instance.ShowQuestText(QuestTextSeconds);
    }

    private void Show(GardenType kind, int id, string atlas, string? background, Action loadFields)
    {
        ActiveGardenType = kind;
        Stage.Show(withFields: true);
        Stage.ContestFence.Active = kind == GardenType.Contest;
        FieldManager.Instance.HideFields();
        SpriteService.Instance.LoadGardenAtlas(atlas);
        _building?.Stop();
        _building = After(Wait.Until(() => SpriteService.Instance.GardenAtlasLoaded), () =>
        {
            Stage.Scenery.Show(atlas, Color.TryParse(background, out var color) ? color : s_defaultGardenColor);
            (_onBed, AreFieldsInPlay) = ((kind, id), true);
            loadFields();
            FieldManager.Instance.ShowFields();
            LiftLoadingScreen();
        });

        if (!GameManager.PopUpModule.IsPopupActive<UIError>() && !GameManager.PopUpModule.IsPopupActive<UINeedReload>())
        {
            GameManager.PopUpModule.CloseAllPopups();
        }
    }

    private void LiftLoadingScreen()
    {
        if (_liftsLoadingScreen)
        {
            _liftsLoadingScreen = false;
            LoadingManager.Instance.DeactivateLoadingScreen();
        }
    }

    private void HandleAddProtection(string eventId, DateTime endTime)
    {
        if (AreFieldsInPlay && int.TryParse(eventId, CultureInfo.InvariantCulture, out var id)
            && BlockerRules.Preventable.Contains((FieldBlockedState)id))
        {
            FieldManager.ClearAllFieldsWithState((FieldBlockedState)id, video: true, instant: true);
        }

        if (endTime >= FernDateTime.UtcNow)
        {
            InformationOverlaySystem.Instance.AddInformationTrigger(eventId, InformationData.OfProtection(eventId, endTime));
        }
    }
}
