using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Community.City;

/// <summary>The town: a map with a building for nearly every feature. While it is open no garden is loaded.</summary>
/// <remarks>What a building leads to is up to its feature's <see cref="CityDoor"/>.</remarks>
public sealed partial class UICity : Screen, IPlace
{
    public const int HiddenQuestNeededCount = 5;

    private const float OpeningSeconds = 0.45f, FadeSeconds = 0.25f, NamesSeconds = 0.25f, LeastRestoredLandscapeZoom = 0.7f;
    private const int CounterSize = 55;

    /// <summary>The share of the opening in which the garden darkens, while the town's pictures are made.</summary>
    private const float Arrival = 0.35f;

    private bool _isShowingNames;
    private int _hiddenQuestCounter;

    /// <summary>The town, while it is open and not on its way out.</summary>
    public static UICity? Shown => GameManager.PopUpModule.GetPopupOfType<UICity>() is { IsClosing: false } city ? city : null;

    SoundNameBGM IPlace.Theme => SoundNameBGM.Second;

    public static void Open() => GameManager.OpenPopup<UICity>(closeOthers: true, requireClickblocker: false);

    /// <summary>Asks for the garden that was shown before; its arrival closes the town.</summary>
    public void GoToGarden() => GardenManager.Instance.CloseCity();

    void IPlace.Hide()
    {
        // Opened once more while it is open, the town follows itself.
        if (Whereabouts.Instance.Awaited != this)
        {
            OnClickClose();
        }
    }

    protected override void Initialize()
    {
        Animation.Add(new Clip(OpenClip, OpeningSeconds, t =>
            (Alpha, _town.Alpha) = (Ease.Between(t, 0, Arrival), PopupLook.Emerge(t, Arrival, end: 1))));
        Animation.Add(new Clip(CloseClip, FadeSeconds, t => Alpha = 1 - t));

        // Behind the town there is nothing, so its close button has to fetch the garden too.
        CloseButton.Sounds(SoundName.ButtonClose).Clicked.Add(ToGardenButton.Click);
        ToGardenButton.Clicked.Add(GoToGarden);
        ToGardenButton.Clicked.Add(AdvanceParkLesson);
        ShowNamesButton.Clicked.Add(() => StartRoutine(OnShowNames()));
        HiddenQuestButton.Clicked.Add(CheckForHiddenQuest);
        FeatureManager.Instance.OnFeatureUnlock += _ => CheckButtons();
        PlayerManager.Instance.OnLevelUp += CheckButtons;
        GameManager.SaveModule.SubModulePlayer.OnAchievementComplete += _ => CheckButtons();
        SubModule_Customer.Instance.OnMajorCustomerOverview += CheckBalloon;
        Whereabouts.Instance.OnAwaitedChanged += () =>
            ToGardenButton.Interactable = CloseButton.Interactable = Whereabouts.Instance is { Awaited: null, InView: UICity };
        (Map.Zoom, Map.Focus) = Landscape ? (0.7f, Valley.Point(3250, 2400)) : (0.55f, Valley.Point(3250, 2750));
    }

    protected override void OnOpened()
    {
        GardenManager.Instance.OpenCity(this, covered: Wait.Until(() => !Animation.IsPlaying(OpenClip)));
        GameManager.SaveModule.SendFieldBulks();
        RestoreView();
        PlaceBalloon();
        CheckButtons();
        AdvanceParkLesson();
        _hiddenQuestCounter = 0;
        ShowNamesButton.Interactable = true;
        foreach (var building in Buildings)
        {
            CityDoor.Of(building.Feature).OnCityOpened(this);
        }
    }

    protected override void OnClosing()
    {
        TutorialManager.Instance.HideHighlight();
        SaveView();
        if (Whereabouts.Instance.InView == this && !GameManager.Instance.IsReloading)
        {
            // Closed by something else than the next place, it would leave the player nowhere.
            GoToGarden();
        }
        else
        {
            Whereabouts.Instance.GiveUp(this);
        }
    }

    // Another screen of its layer drops the town without closing it.
    protected override void OnHidden()
    {
        if (ReOpen)
        {
            SaveView();
        }
    }

    private void SaveView() =>
        GameManager.SaveModule.SetSaveData(CitySaveData.BlobKey, CitySaveData.Of(_isShowingNames, Map.Zoom));

    private void RestoreView()
    {
        var saved = GameManager.SaveModule.GetSavedData<CitySaveData>(CitySaveData.BlobKey);
        ShowNames(saved is { IsShowingNames: true });
        if (saved is not null)
        {
            Map.Zoom = Math.Max(saved.ZoomScaleX, Landscape ? LeastRestoredLandscapeZoom : LeastZoom);
        }
    }

    private IEnumerator<Wait> OnShowNames()
    {
        ShowNamesButton.Interactable = false;
        ShowNamesButton.Punch(0.1f, 2 * NamesSeconds);
        yield return Wait.Seconds(NamesSeconds);
        ShowNames(!_isShowingNames);
        yield return Wait.Seconds(NamesSeconds);
        ShowNamesButton.Interactable = true;
    }

    private void ShowNames(bool shown)
    {
        _isShowingNames = shown;
        ShowNamesButton.Text = (shown ? "City_HideNames" : "City_ShowNames").Translate();
        foreach (var building in Buildings)
        {
            building.ButtonNameText.Active = shown;
        }
    }

    private void CheckForHiddenQuest()
    {
        const int Line = QuestLineIds.HiddenQuestLineId;
        if (GameManager.User.Level < ConfigManager.Config.QuestLines.GetValueOrDefault(Line)?.MinLevel
            || ++_hiddenQuestCounter > HiddenQuestNeededCount || SubModule_Quest.Instance.ActualQuestLines.ContainsKey(Line))
        {
            return;
        }

        var text = $"{_hiddenQuestCounter}/{HiddenQuestNeededCount}";
        if (_hiddenQuestCounter == HiddenQuestNeededCount)
        {
            QuestManager.Instance.SetHiddenQuest();
            text += $"<br>{"hiddenquest_unlocked".Translate()}";
        }

        FlyingTextService.Instance.SpawnFlyingText(text, HiddenQuestButton, CounterSize);
    }
}
