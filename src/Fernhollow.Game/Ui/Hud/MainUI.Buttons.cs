using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Daily;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Services.Preferences;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Ui.Hud;

// The feature buttons: grey with a hint while locked, coloured with an action once unlocked.
public sealed partial class MainUI
{
    private const int HintSize = 45;

    public void SetupButtons()
    {
        SetupFeatureTypeButton(FeatureType.Quest, QuestButton, QuestButton.Icon, OpenQuestUi, ButtonStyle.Blue);
        SetupFeatureTypeButton(FeatureType.Storage, StorageButton, null, OpenStorageUi, ButtonStyle.Green);
        SetupFeatureTypeButton(FeatureType.Relationships, CommunityButton, CommunityButton.Icon, OpenFriendUi, ButtonStyle.Blue);
        RefreshRainButton();
        SetupFeatureTypeButton(FeatureType.City, CityButton, CityButton.Icon, OpenCity, ButtonStyle.Normal);
        SetupFeatureTypeButton(FeatureType.PremiumShop, PremiumButtonTop, null, OpenPremiumShop, ButtonStyle.Gold);
        SetupFeatureTypeButton(FeatureType.PremiumShop, PremiumButton, PremiumButton.Icon, OpenShopNews, ButtonStyle.Gold);
        SetupFeatureTypeButton(
            FeatureType.GardenSelection, ChangeGardenButton, ChangeGardenButton.Icon, OpenGardenSelection, ButtonStyle.Blue);
        SetupFeatureTypeButton(FeatureType.Bank, BankButton, null, CurrencySources.OpenBank, ButtonStyle.Gold);
        MarkStorage(_lacksSeeds);
    }

    /// <summary>Opens the quest book, or the quest itself while the book would have only that to do.</summary>
    public void OpenQuestUi()
    {
        if (SubModule_Quest.Instance.ActualQuestLines.Values.ToList() is [var only]
            && SubModule_DailyQuest.Instance.ActualDailyQuests.All(daily => daily.Completed))
        {
            GameManager.OpenPopup<UIQuestDetail>(new QuestDetailPopupData { QuestId = only.QuestId, QuestLineId = only.QuestLine });
        }
        else
        {
            GameManager.OpenPopup<UIQuestMain>();
        }
    }

    /// <summary>Tells, over a locked feature's button, how it is unlocked.</summary>
    public void ShowUnlockHint(FeatureType feature, Node button) => ShowHint(UnlockHint(feature), button, KitArt.Lock);

    /// <summary>Has the button sell rain of a kind, until the display is next refreshed.</summary>
    public void SetSummerRainButton(SummerrainType rain)
    {
        SetupRainButton(() => OpenRain(rain), ButtonStyle.Blue);
        SummerRainButton.Enabled = true;
    }

    /// <summary>Makes the rain's button grey. It tells why none can be bought, or is off if there is nothing to tell.</summary>
    public void DeactivateSummerRainButton(string flyingText)
    {
        SetupRainButton(() => ShowHint(flyingText, SummerRainButton), ButtonStyle.Grey);
        SummerRainButton.Enabled = flyingText is not "";
        SummerRainButton.Icon.GreyScale = true;
    }

    /// <summary>Hides the boost fields' button, until the display is next refreshed.</summary>
    public void DisableBoost() => BoostFieldsButton.Active = false;

    private static void OpenStorageUi() => GameManager.OpenPopup<UIProductSelection>(new ProductSelectionPopupData
    {
        ContentType = ContentType.OneLine,
        SelectionType = Garden.Stock ?? ProductSelectionType.Product,
    });

    private static void OpenStorageUpgrade(int id, StorageUpgradeType type = StorageUpgradeType.Normal) =>
        GameManager.OpenPopup<UIStorageUpgrade>(new UpgradeStorageData { Id = id, UpgradeType = type });

    private static void OpenRain(SummerrainType rain) => GameManager.OpenPopup<UIRainbow>(new SummerrainPopUpData(rain));

    private static void OpenGardenSelection() => GardenManager.Instance.OpenGardenSelection(GardenType.Normal);

    private static void OpenBoostFields() => BoostFieldsUI.Instance.SetView();

    private static void OpenLevelPreview() => GameManager.OpenPopup<UILevelPreview>();

    private static void OpenSettings() => GameManager.OpenPopup<UISettings>();

    private static void OpenFriendUi() => UIFriends.Open();

    /// <summary>Opens the shop where its free booster waits, if that is what the badge is about.</summary>
    private static void OpenShopNews() => UIPremiumShop.Open(
        PremiumShopManager.Instance.FreeBoosterBuyable() ? UIPremiumShop.BoosterTab : UIPremiumShop.PaymentTab, closeOthers: true);

    private static void OpenPremiumShop() => CurrencySources.OpenPremiumShop(closeOthers: true);

    private void SetupFeatureTypeButton(FeatureType feature, StyledButton button, Image? image, Action action, ButtonStyle style)
    {
        var unlocked = FeatureManager.IsUnlocked(feature);
        button.SetButtonStyle(unlocked ? style : ButtonStyle.Grey);
        image?.GreyScale = !unlocked;
        button.Clicked.Set(unlocked ? action : () => ShowUnlockHint(feature, button));
        button.Sounds(SoundName.ButtonSquare);
    }

    // It starts clear of the button's own picture and caption: above it, or below one that has the window's edge above.
    // Two buttons have the quest giver above them, with the quest's bar and perhaps a speech: their hints clear those as well.
    private void ShowHint(string text, Node button, Sprite? icon = null)
    {
        var bounds = button.WorldBounds;
        var top = button == QuestButton || button == SummerRainButton
            ? Math.Max(QuestBubble.WorldBounds.Max.Y, QuestBubble.BubbleButton.WorldBounds.Max.Y)
            : bounds.Max.Y;
        var height = bounds.Center.Y < 0 ? top + Gap.Large : bounds.Min.Y - 4 * Gap.Huge;
        FlyingTextService.Instance.SpawnFlyingText(text, bounds.Center with { Y = height }, HintSize, icon);
    }

    private static string UnlockHint(FeatureType feature) => FeatureManager.UnlockHint(feature, level => $"{"Level".Translate()} {level}");

    private void RefreshRainButton()
    {
        if (Garden.RainType is not { } rain)
        {
            DeactivateSummerRainButton("");
        }
        else if (Garden.RainHindrance is { } hindrance)
        {
            DeactivateSummerRainButton(hindrance);
        }
        else
        {
            SetSummerRainButton(rain);
        }
    }

    private void SetupRainButton(Action action, ButtonStyle style) =>
        SetupFeatureTypeButton(FeatureType.Summerrain, SummerRainButton, SummerRainButton.Icon, action, style);

    private void OpenCity()
    {
        UICity.Open();
        ForgetTownNews();
    }
}
