/*
 * Runs the buttons, markers and readouts over the player's own park. Initialize wires clicks and
 * event handlers and adds them anew whenever it runs, so it is meant for one call per instance.
 * Open then brings the readouts up to date and moves the quest bubble over from MainUI. From then
 * on Update mirrors two of the garden display's markers and watches the bubble's wording, and
 * OnDisable hands the bubble back, which makes Open and OnDisable a pair.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Park.Decorations;
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Services.Preferences;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Park.Hud;

/// <summary>The heads-up display of the player's own park.</summary>
/// <remarks>It borrows the quest bubble of the garden's display, which goes on wording it, and copies that display's badges.</remarks>
public sealed partial class ParkUserUI : Node, IUpdate
{
    private const float GreetingDelay = 2, GreetingSeconds = 1, NewsSeconds = 3;
    private const int LockTextSize = 55;

    /// <summary>
    /// The bubble text last taken in, against which Update tells new wording from old.
    /// </summary>
    private string _bubbleText = "";
    /// <summary>
    /// Null until Open has run; kept so that the bubble goes back to the display it came from.
    /// </summary>
    private MainUI? _lender;

    public ParkUserUI() => Build();

    private static ParkManager Manager => ParkManager.Instance;

    public void Initialize()
    {
        // These four go through Wire and so end placement mode before they act; the buttons below
        // are connected without that step.
        Wire(CityButton, UICity.Open);
        Wire(ManagementButton, () => GameManager.OpenPopup<UIParkSelection>(closeOthers: true));
        Wire(ShopButton, () => Open<UIDecorationShop>(ShopButton));
        Wire(InventoryButton, () => Open<UIDecorationInventory>(InventoryButton));
        QuestButton.Clicked.Add(() => MainUI.Instance.OpenQuestUi());
        SettingsButton.Clicked.Add(() => GameManager.OpenPopup<UISettings>());
        CommunityButton.Clicked.Add(OpenFriends);
        LockButton.Sounds(SoundName.ButtonSquare).Clicked.Add(ToggleLock);
        PremiumShopButton.Clicked.Add(() => CurrencySources.OpenPremiumShop(closeOthers: true));
        // Passes the click on to PremiumShopButton, so that how the shop is opened is decided in
        // one handler.
        _gems.Button.SetButton(ButtonStyle.Gold, PremiumShopButton.Click);
        _coins.Button.SetButton(ButtonStyle.Gold, CurrencySources.OpenBank);
        GameManager.SaveModule.SubModulePlayer.OnCurrencyChange += (_, _) => RefreshCurrencies();
        SubModule_Park.Instance.EventUpdate += _ => Popularity.Refresh();
        SubModule_Park.Instance.EventBuyDecoration += MarkInventory;
        Manager.EventDecorationPartsUnseen += MarkInventory;
    }

    public void Open()
    {
        // Without a wishing well the level is null, and null > 0 is false, so the badge stays off.
        // A level of 5 turns it on and gives "+5 %".
        var (marks, ranger) = (Manager.DecorationSaveData, SubModule_Park.Instance.WishingWell?.ParkRangerLevel);
        InventoryButton.Marker.Active = marks.DecorationSaveDatas.AnyUnseen || marks.DecorationPartSaveDatas.AnyUnseen;
        ShopButton.Marker.Active = marks.DecorationShopSaveData.AnyUnseen;
        _rangerBadge.Active = ranger > 0;
        _rangerLevel.Text = $"+{ranger} %";
        // Grey is only a look: the button still takes clicks, and OpenFriends answers them with
        // the unlock hint until the feature is there.
        CommunityButton.Icon.GreyScale = !FeatureManager.IsUnlocked(FeatureType.Relationships);
        CommunityButton.SetButtonStyle(CommunityButton.Icon.GreyScale ? ButtonStyle.Grey : ButtonStyle.Blue);
        ShowLock(Manager.PlacementLocked);
        _contestTimer.RefreshTimer();
        Popularity.Refresh();
        RefreshCurrencies();
        _lender = MainUI.Instance;
        _lender.QuestBubble.SetParent(this);
        // Taking in the present wording here keeps Update from treating it as news at once; the
        // delayed greeting below shows it instead.
        _bubbleText = _lender.QuestBubble.Text;
        After(GreetingDelay, () => MainUI.Instance.ShowQuestText(GreetingSeconds));
    }

    /// <summary>Where hearts fly to.</summary>
    public Vector2 GetLevelPosition() => Popularity.Heart.WorldCenter;

    public void OnHeartsReached()
    {
        Popularity.Refresh();
        Popularity.Heart.Punch();
        SoundManager.Instance.PlayNormalSound(SoundName.HarvestPrize);
    }

    public void DecreasePopularity()
    {
        _loss.Play();
        Popularity.Refresh();
    }

    /// <summary>Leaves the lesson's pupil one button, or none. Any other would lead out of the park in the middle of the lesson.</summary>
    public void OnTutorialActive(Button? allowed) => Buttons().ForEach(button => button.Enabled = button == allowed);

    /// <summary>
    /// Enables all icon buttons alike, since OnTutorialActive keeps no record of how they stood
    /// before.
    /// </summary>
    public void OnTutorialComplete() => Buttons().ForEach(button => button.Enabled = true);

    void IUpdate.Update()
    {
        var garden = MainUI.Instance;
        (QuestButton.Marker.Active, CommunityButton.Marker.Active) = (garden.QuestMarker.Active, garden.CommunityNotificationMarker.Active);
        // Change stands first so that the new text is recorded even while the pointer is held.
        // Wording that arrives during a hold therefore counts as seen and is not shown once the
        // pointer is let go.
        if (Change(ref _bubbleText, garden.QuestBubble.Text) && !Pointer.IsHeld)
        {
            garden.ShowQuestText(NewsSeconds);
        }
    }

    // Not while the scene is being taken down.
    protected override void OnDisable()
    {
        // A null lender, when Open never ran, also fails this test, as the comparison with true is
        // then false.
        if (_lender?.IsWithin(Scene.Root) == true)
        {
            _lender.QuestBubble.SetParent(_lender);
        }
    }

    /// <summary>
    /// The joined delegate runs ClosePlacementMode first and the button's own action second.
    /// Manager is read while wiring, so ParkManager must exist by the time Initialize runs.
    /// </summary>
    private static void Wire(Button button, Action action) =>
        button.Sounds(SoundName.ButtonSquare).Clicked.Add(Manager.ClosePlacementMode + action);

    /// <summary>
    /// Opening the screen counts as having looked at its news, so the marker goes out with it.
    /// </summary>
    private static void Open<TScreen>(HudButton button) where TScreen : Screen, new()
    {
        GameManager.OpenPopup<TScreen>(closeOthers: true);
        button.Marker.Active = false;
    }

    private List<IconButton> Buttons() => FindAll<IconButton>();

    private void RefreshCurrencies()
    {
        _coins.Refresh();
        _gems.Refresh();
    }

    private void ToggleLock()
    {
        // The assignment's value feeds ShowLock, and the flying text then reads the state already
        // switched: from unlocked, the button turns red and "ParkHud_Locked" appears.
        ShowLock(Manager.PlacementLocked = !Manager.PlacementLocked);
        FlyingTextService.Instance.SpawnFlyingText(
            (Manager.PlacementLocked ? "ParkHud_Locked" : "ParkHud_Unlocked").Translate(), LockButton, LockTextSize);
    }

    private void ShowLock(bool isLocked)
    {
        LockButton.Icon.Sprite = isLocked ? KitArt.Lock : Art.Get("Park/Unlocked");
        LockButton.SetButtonStyle(isLocked ? ButtonStyle.Red : ButtonStyle.Normal);
    }

    private void MarkInventory()
    {
        // With the inventory open the player is already looking at it, so a marker would only
        // point to what is on screen.
        if (!GameManager.PopUpModule.IsPopupActive<UIDecorationInventory>())
        {
            InventoryButton.Marker.Show();
        }
    }

    private void OpenFriends()
    {
        if (FeatureManager.IsUnlocked(FeatureType.Relationships))
        {
            UIFriends.Open();
        }
        else
        {
            MainUI.Instance.ShowUnlockHint(FeatureType.Relationships, CommunityButton);
        }
    }
}
