/*
 * Sells storms for the garden kind in Data.RainType, and upgrades that make them stronger. Refresh
 * redraws texts, prices and buttons on opening, on a currency change, on a new day and after an
 * upgrade. Either purchase goes through Lock, which notes the price and starts waiting; the events
 * subscribed to in Initialize bring the answer, end the wait and, on success, log the purchase. A
 * storm then closes the screen and comes down, while an upgrade redraws the screen.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Rain;

/// <summary>The kind of garden that the rain is for.</summary>
public sealed record SummerrainPopUpData(SummerrainType RainType) : IPopupData;

/// <summary>Sells a summer storm, at a price that rises through the day, and stronger storms for good.</summary>
public sealed partial class UIRainbow : Screen<SummerrainPopUpData>
{
    /// <summary>
    /// The purchase in flight, set by Lock. Log reads it after the answer has come, because the
    /// target's OnRain event carries no price.
    /// </summary>
    private (int Currency, int Price) _pending;

    private static FernConfigData Config => ConfigManager.Config;

    private static SubModule_Garden Gardens => SubModule_Garden.Instance;

    private static int Level => GameManager.User.SummerStormLevel;

    /// <summary>
    /// First throws when no target has this rain type, so the popup must be opened for a kind that
    /// one offers. A target whose RainType is null is never picked.
    /// </summary>
    private IRainTarget Target => GardenManager.Instance.RainTargets.First(target => target.RainType == Data.RainType);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _currencies.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium, CurrencyIds.RainbowCoins);
        _currencies.FindAll<CurrencyEntry>().ForEach(entry => entry.Wide(Landscape ? entry.Width : 290));

        // Subscribes to each target, whatever kind the popup is for; the success handler relies on
        // IsAwaiting to recognise this screen's own purchase.
        foreach (var target in GardenManager.Instance.RainTargets)
        {
            target.OnRain += HandleStartSummerstorm;
            target.OnRainFail += _ => StopAwaiting();
        }

        Gardens.OnSummerStormUpgrade += HandleUpgrade;
        Gardens.OnSummerStormUpgradeFail += _ => StopAwaiting();
        GameManager.SaveModule.SubModulePlayer.OnCurrencyChange += (_, _) => Refresh();
        GameManager.SaveModule.OnNewDay += Refresh;
        Add(new SecondTicker(RefreshTimer));
    }

    protected override void OnOpened() => Refresh();

    private void Log(LogTarget target) =>
        GameManager.GameStats.LoggingHandler.Log(1, _pending.Price, _pending.Currency, LogAction.Summerrain, target, $"{Level}");

    private void Refresh()
    {
        // Currency and day events can also arrive while the screen is hidden or closing. They are
        // ignored then, since OnOpened draws everything anew.
        if (!ActiveInScene || IsClosing)
        {
            return;
        }

        _currencies.Refresh();
        TutorialManager.Instance.TutorialParts.GetValueOrDefault(TutorialStep.Rainbow)?.NextStep();
        SetupUpgradeInformation(Config.SummerStormLevels.GetValueOrDefault(Level + 1));
        SetupDescription();
        SetupButton(_moneyButton, Config.SummerStormCurrency);
        SetupButton(_premiumButton, Config.SummerStormPremiumCurrency);
        SetupVisitButton();
        ShowTimer();
    }

    private void SetupUpgradeInformation(DataSummerStormLevel? next)
    {
        _actualReduction.Text = TimeHelper.GetDHMSString(Config.StormSeconds(Level));
        _upgradeButton.Interactable = next is not null;
        // No config entry for Level + 1 means that the top level is reached, so there is nothing
        // to price and no upgrade action to set.
        if (next is null)
        {
            _upgradeButton.Text = "max_level_reached".Translate();
            _upgradeButton.CurrencyIcon.Active = false;
            _nextReduction.Text = "decorationbuy_maxreached".Translate();
            return;
        }

        _nextReduction.Text = TimeHelper.GetDHMSString(Config.StormSeconds(next.Level));
        _upgradeButton.SetButton(() => Upgrade(next), next.Currency, next.Price, ButtonStyle.Green);
    }

    private void SetupDescription() =>
        _description.Text = Target.DescribeRain(TimeHelper.GetHMSString(Config.StormSeconds(Level)).TrimEnd());

    /// <summary>
    /// The price depends on the storm count, so each Refresh works it out again. Below 1 the button
    /// shows the free text, and a currency missing from the player's money counts as 0, which is
    /// enough for a price of 0.
    /// </summary>
    private void SetupButton(TextButton button, int currency)
    {
        var price = Config.StormPriceIn(currency, GameManager.User, Gardens.SummerStormCount) ?? 0;
        button.Icon.Sprite = SpriteService.IconOf(currency);
        button.Icon.Active = true;
        button.Text = price < 1 ? "button_free_summer_storm".Translate() : CurrencyHelper.GetAmountFormated(price);
        button.Interactable = GameManager.User.Money.GetValueOrDefault(currency) >= price;
        // The handler captures this price, so it has to be replaced at each Refresh, not added to
        // the earlier ones.
        button.Clicked.Set(() => StartSummerStorm(currency, price));
    }

    /// <summary>
    /// Tries three cases in order: an unlocked feature opens the friends, a feature tied to a quest
    /// opens that quest, and otherwise the needed level is shown. The last has no action, which
    /// disables the button.
    /// </summary>
    private void SetupVisitButton()
    {
        (string Text, Action? Open) visit = Config.GetDataFeatureUnlock(FeatureType.Relationships) switch
        {
            _ when FeatureManager.IsUnlocked(FeatureType.Relationships) =>
                ("Button_Visit".Translate(), () => UIFriends.Open(closeOthers: true)),
            { NeededQuest: { } id } => ("Rainbow_LockedByQuest".Translate(), () => GameManager.OpenPopup<UIQuestDetail>(
                new QuestDetailPopupData { QuestId = id, QuestLineId = Config.Quests[id].QuestLine })),
            var unlock => ($"{"Level".Translate()} {unlock?.NeededLevel}", null),
        };
        _visitButton.Text = visit.Text;
        _visitButton.Interactable = visit.Open is not null;
        _visitButton.SetButton(ButtonStyle.Blue, visit.Open);
        _visitButton.Clicked.Add(() => SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect));
    }

    // Checked on every tick, since a tick can step over the day's last second.
    private void RefreshTimer()
    {
        GameManager.SaveModule.CheckForNewDay();
        ShowTimer();
    }

    /// <summary>
    /// Counts down to midnight UTC, not to the player's local midnight.
    /// </summary>
    private void ShowTimer() =>
        _timer.Text = $"{"Rainbow_Timer".Translate()} {TimeHelper.GetTwoTimeString(TimeHelper.GetTimeTillUTCMidnight)}";

    /// <summary>
    /// Buy runs at once, or after the player accepts the prompt. Locking happens inside it, so
    /// declining leaves nothing awaited.
    /// </summary>
    private void StartSummerStorm(int currency, int price)
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
        if (Target.HasNothingToWater)
        {
            AskBeforeWasting(Buy);
        }
        else
        {
            Buy();
        }

        void Buy()
        {
            // Has to precede BuyRain: HandleStartSummerstorm ignores an OnRain that comes while
            // nothing is awaited.
            Lock(currency, price);
            Target.BuyRain(currency, price);
        }
    }

    private static void AskBeforeWasting(Action rain) => GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
    {
        HeaderTranslationTag = "Header_Rainbow",
        DescriptionTranslationTag = "Rainbow_NothingGrows",
        AcceptTranslationTag = "Rainbow_NothingGrows_Accept",
        AcceptAction = rain,
        CloseOnAccept = true,
        DeclineTranslationTag = "Rainbow_NothingGrows_Decline",
        CloseOnDecline = true,
    });

    private void Upgrade(DataSummerStormLevel next)
    {
        Lock(next.Currency, next.Price);
        Gardens.UpgradeSummerStorm(next.Currency, next.Price);
    }

    private void HandleStartSummerstorm()
    {
        // The watering lesson buys a storm of its own.
        if (!IsAwaiting)
        {
            return;
        }

        StopAwaiting();
        Log(LogTarget.Use);
        SoundManager.Instance.PlayNormalSound(SoundName.Summerrain);
        OnClickClose();
        // OnRain means that the server has accepted the storm, so the visible rain starts here and
        // not at the click.
        Target.SpawnRain();
    }

    private void HandleUpgrade()
    {
        StopAwaiting();
        FlyingTextService.Instance.SpawnFlyingTextCongratulations("Rainbow_FlyingHeader".Translate());
        Log(LogTarget.Upgrade);
        // Shows the new level's reduction and replaces the upgrade button's action, which still
        // holds the level just bought.
        Refresh();
    }

    /// <summary>
    /// Shared by both purchases. Each success or failure handler has to call StopAwaiting, or the
    /// screen would go on waiting.
    /// </summary>
    private void Lock(int currency, int price)
    {
        _pending = (currency, price);
        AwaitAnswer();
    }
}
