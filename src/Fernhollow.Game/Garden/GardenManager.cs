using System.Globalization;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Premium.Reminders;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden;

/// <summary>Decides which garden the player is looking at, and takes them from one to another.</summary>
public sealed partial class GardenManager : SaveLoadManager<GardenManager>
{
    /// <summary>How long the quest bubble greets the player in a bed.</summary>
    public const float QuestTextSeconds = 1.5f;

    private const float GlimpseSeconds = 0.1f;

    private static readonly Color s_defaultGardenColor = Color.Rgb(0xa2ff49);

    private static readonly GardenType[] s_listOrder =
    [
        GardenType.Normal, GardenType.Monster, GardenType.Bee, GardenType.SnailProduction, GardenType.Animal, GardenType.Contest,
        GardenType.Herb,
    ];

    private readonly List<GardenKind> _kinds = [];
    private readonly List<IRainTarget> _rainTargets = [];
    private GardenKind? _beforeCity;
    private Routine? _building;
    private bool _liftsLoadingScreen;

    /// <summary>The shown garden was put away, for another one or for the town.</summary>
    public event Action? OnGardenLeft;

    /// <summary>The bed and the customers are about to be hidden; unlike <see cref="OnGardenLeft"/>, the garden stays loaded.</summary>
    public event Action? OnLoadGardenWithoutFields;

    /// <summary>The town is about to take the shown garden's place.</summary>
    public event Action? OnOpenCity;

    /// <summary>A garden of any kind is about to be shown.</summary>
    public event Action<GardenKind>? OnGardenShown;

    /// <summary>Every kind, in the order of the garden list.</summary>
    public IReadOnlyList<GardenKind> Kinds => _kinds;

    public IReadOnlyList<IRainTarget> RainTargets => _rainTargets;

    /// <summary>The kind that is shown; null during a switch, in the town and in the park.</summary>
    public GardenKind? ActiveKind { get; private set; }

    public GardenType ActiveGardenType => ActiveKind?.Type ?? GardenType.None;

    /// <summary>The garden whose fields were last built in the bed.</summary>
    public (GardenType Kind, int Id) OnBed { get; private set; }

    /// <summary>Whether the bed holds the shown garden's fields, ready to be worked.</summary>
    public bool AreFieldsInPlay { get; private set; }

    /// <summary>The normal garden that was loaded last, also while another kind is shown.</summary>
    public GardenRecord? ActualGarden => SubModule_Garden.Instance.ActualGarden;

    public DataGarden ActualConfigDataGarden => Config.Garden[ActualGarden?.Id ?? GardenRules.FirstGarden];

    /// <summary>The id of the shown garden, or of its contest; -1 while none is shown.</summary>
    public int ActualGardenId => ActiveKind?.CurrentId ?? -1;

    private static FernConfigData Config => ConfigManager.Config;
    private static GardenStage Stage => GardenStage.Instance;

    private static int SelectedGardenId =>
        GameManager.SaveModule.TryToGetSaveData<GardenManagerSaveData>(GardenManagerSaveData.BlobKey, out var saved)
        && SubModule_Garden.Instance.IsGardenUnlocked(saved.GardenId)
            ? saved.GardenId
            : GardenRules.FirstGarden;

    public void AddKind(GardenKind kind)
    {
        _kinds.Add(kind);
        _kinds.Sort((a, b) => s_listOrder.IndexOf(a.Type) - s_listOrder.IndexOf(b.Type));
        AddRainTarget(kind);
    }

    /// <summary>Lets the rainbow sell rain for something that is no garden.</summary>
    public void AddRainTarget(IRainTarget target) => _rainTargets.Add(target);

    public GardenKind KindOf(GardenType type) => _kinds.First(kind => kind.Type == type);

    /// <summary>Puts away what is shown, and goes to a garden of any kind.</summary>
    /// <param name="liftsLoadingScreen">The loading screen is up, and is lifted when the garden's bed is there.</param>
    public void Change(GardenType type, int gardenId, bool liftsLoadingScreen = false)
    {
        var kind = KindOf(type);
        _liftsLoadingScreen = liftsLoadingScreen;
        Unload(kind, kind.HidesStage);
        kind.Enter(gardenId);
    }

    public void ChangeGarden(int gardenId, bool showLoadingScreen = false) => Change(GardenType.Normal, gardenId, showLoadingScreen);

    public void ChangeHerbGarden(bool showLoadingScreen = false) => Change(GardenType.Herb, gardenId: -1, showLoadingScreen);

    public void ChangeContestGarden(int contestId) => Change(GardenType.Contest, contestId);

    public void ChangeMonsterGarden(int gardenId) => Change(GardenType.Monster, gardenId);

    public void ChangeBeeGarden(int gardenId) => Change(GardenType.Bee, gardenId);

    public void ChangeSnailProductionGarden(int gardenId) => Change(GardenType.SnailProduction, gardenId);

    public void ChangeAnimalGarden(int gardenId) => Change(GardenType.Animal, gardenId);

    /// <summary>Closes the screens, and returns to the selected normal garden from wherever the player is.</summary>
    public void BackToGarden()
    {
        if (ActiveGardenType == GardenType.Normal)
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
        _beforeCity = ActiveKind;
        UnloadGarden(disableGarden: true);
    }

    /// <summary>Brings back the garden that was shown before the town.</summary>
    public void CloseCity()
    {
        if (_beforeCity is { CurrentId: { } id })
        {
            _beforeCity.Return(id);
        }
        else
        {
            KindOf(GardenType.Normal).Return(ActualConfigDataGarden.Id);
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
    public void UnloadGarden(bool disableGarden) => Unload(next: null, disableGarden);

    /// <summary>Sends the field actions that any kind is still collecting.</summary>
    public void SendFieldBulks() => _kinds.ForEach(kind => kind.Flush());

    /// <summary>The first step of showing a garden: its kind becomes the active one, and the screens make way.</summary>
    /// <param name="atlas">The garden atlas that it needs, if any.</param>
    /// <param name="build">Runs once the atlas is there, unless the garden has been left by then.</param>
    public void BeginShowing(GardenKind kind, string? atlas = null, Action? build = null)
    {
        ActiveKind = kind;
        OnGardenShown?.Invoke(kind);
        _building?.Stop();
        if (atlas is not null)
        {
            SpriteService.Instance.LoadGardenAtlas(atlas);
            _building = After(Wait.Until(() => SpriteService.Instance.GardenAtlasLoaded), () => build?.Invoke());
        }

        if (!GameManager.PopUpModule.IsPopupActive<UIError>() && !GameManager.PopUpModule.IsPopupActive<UINeedReload>())
        {
            GameManager.PopUpModule.CloseAllPopups();
        }
    }

    /// <summary>Shows a garden in the shared bed.</summary>
    public void ShowBed(BedKind kind, int gardenId, string atlas, Action loadFields, string? background = null)
    {
        Stage.Show(withFields: true);
        FieldManager.Instance.HideFields();
        BeginShowing(kind, atlas, () =>
        {
            Stage.Scenery.Show(atlas, Color.TryParse(background, out var color) ? color : s_defaultGardenColor);
            OnBed = (kind.Type, gardenId);
            AreFieldsInPlay = true;
            loadFields();
            FieldManager.Instance.ShowFields();
            LiftLoadingScreen();
        });
    }

    public override void Initialize()
    {
        ReadRecords();
        _kinds.ForEach(kind => kind.Initialize());

        var gardens = SubModule_Garden.Instance;
        gardens.OnProtectionAdded += HandleAddProtection;
        ChangeGarden(SelectedGardenId, showLoadingScreen: true);
        foreach (var (eventId, end) in gardens.Protections)
        {
            HandleAddProtection(eventId, end);
        }
    }

    private void Unload(GardenKind? next, bool disableGarden)
    {
        _building?.Stop();
        BoostFieldsUI.Instance.Cancel();
        EventManager.Instance.StopSpreadAphids();
        SendFieldBulks();
        RefreshRecords();
        ActiveKind = null;
        AreFieldsInPlay = false;
        Stage.Active = !disableGarden;
        _kinds.ForEach(kind => kind.Leave(next));
        GameManager.Instance.RemoveProcesses();
        OnGardenLeft?.Invoke();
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
