/*
 * Shows the crop of a monster or bee garden in the heads-up display and sets one spend button to
 * whatever the garden allows next. Refresh reads the garden from its manager and hands over to the
 * feed or the honey setup, and both end in Offer, which sets the button's text, icon, style and
 * click. A feeding runs beside this: ShowFeeding swaps the spend button for the abort button and
 * starts an animation and a timer, and EndFeeding swaps them back, called by the timer or by a
 * click on abort.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>What a monster or bee garden adds to the heads-up display: the crop's size and record, and the button that tends it.</summary>
/// <remarks>Level, balances, quest bubble and the feature buttons are <see cref="MainUI"/>'s, as in every garden.</remarks>
public sealed partial class MonsterPlantGardenUI : Node
{
    private const int MealsPerClick = 1, MealIcons = 10, NoticeSize = 55;
    private const float FeedingSeconds = 7;

    /// <summary>
    /// Null until the first feeding, so EndFeeding must allow for both being unset.
    /// </summary>
    private Routine? _serving, _feedingWait;

    public MonsterPlantGardenUI()
    {
        Build();
        InformationButton.Sounds(SoundName.ButtonRect).Clicked.Add(Explain);
        // Aborting ends only the show; nothing here takes the accepted meal back.
        AbortButton.Clicked.Add(() =>
        {
            EndFeeding();
            SpawnFlyingIconsService.Instance.Abort();
        });
    }

    public void Refresh(ChoirManager manager)
    {
        // A crop that is growing goes before the selected one. Without either, the icon is empty
        // and the record reads as 0.
        var growth = manager.Garden.Growth;
        var crop = growth is null ? manager.Selected : manager.Module.Crop(growth.ProductId);
        _productIcon.Sprite = crop is null ? null : manager.IconOf(crop.ProductId);
        _size.Text = CurrencyHelper.GetAmountFormated(manager.CurrentSize);
        _highscore.Text = $"{"monsterplant_highscore".Translate()}: {CurrencyHelper.GetAmountFormated(crop?.Highscore ?? 0)}";
        // Only plants eat from the stock, so a bee garden hides this line; its text is set all the
        // same.
        _stock.Active = crop is not null && manager is MonsterPlantsManager;
        _stock.Text = $"{"storage_stock".Translate()}: {CurrencyHelper.GetAmountFormated(StockOf(crop?.ProductId ?? 0))}";
        MainUI.Instance.Refresh();
        if (manager is BeeManager)
        {
            SetupHoneyButton(manager, growth);
        }
        else
        {
            SetupFeedButton(manager, growth as MonsterPlantsGardenData);
        }
    }

    /// <summary>A meal was accepted, and flies to the plant, behind any screen that the player opens meanwhile.</summary>
    public void ShowFeeding()
    {
        var plant = MonsterGardenStage.Instance.Centre;
        var from = SpendButton.WorldCenter;
        // The icons fly from the button to the plant, which gets OnParticlesReached as its
        // callback.
        _serving = StartRoutine(SpawnFlyingIconsService.Instance.SpawnProductDelayed(
            MealIcons, SpendButton.Icon.Sprite, from, plant.WorldCenter, plant.OnParticlesReached,
            spawnParticle: true, rotateAroundObject: true, parent: this));
        // If the player doesn't abort, the feeding ends after 7 seconds, and any icons still being
        // served stop with it.
        _feedingWait = After(FeedingSeconds, EndFeeding);
        (SpendButton.Active, AbortButton.Active) = (false, true);
        MonsterGardenStage.Instance.Refresh();
    }

    /// <summary>
    /// Stopping the timer matters on an abort: left running, it would end the next feeding too
    /// early.
    /// </summary>
    public void EndFeeding()
    {
        _serving?.Stop();
        _feedingWait?.Stop();
        (SpendButton.Active, AbortButton.Active) = (true, false);
    }

    // It ends its rise beneath the button and the stock, which it would cover.
    private void ShowRefusal(string textKey)
    {
        var button = SpendButton.WorldBounds;
        var start = button.Center with { Y = button.Min.Y - 4 * Gap.Huge };
        FlyingTextService.Instance.SpawnFlyingText(textKey.Translate(), start, NoticeSize);
    }

    /// <summary>
    /// A product for which the user has no entry counts as 0.
    /// </summary>
    private static long StockOf(int productId) => GameManager.User.Products.GetValueOrDefault(productId)?.Amount ?? 0;

    private static void Explain()
    {
        if (ChoirManager.Shown is { Texts: var texts })
        {
            UIInfoPopup.Tell(texts.InfoHeader.Translate(), texts.Info.Translate());
        }
    }

    private void SetupFeedButton(ChoirManager manager, MonsterPlantsGardenData? plant)
    {
        var meal = ConfigManager.Config.MonsterPlantFeedProductAmount;
        // The order of the cases counts: a missing or ripe plant is told first, then a cooldown,
        // and only a plant that can eat now gets an action.
        if (plant is null || manager.State == GrowthState.Ripe)
        {
            Offer((plant is null ? "monstergarden_noplant" : "monsterplant_finished").Translate());
        }
        else if (plant.FeedingCooldown is { } hungry && FernDateTime.UtcNow < hungry)
        {
            Offer(TimeHelper.GetTimeString(TimeType.DHMS, hungry), icon: KitArt.Clock);
        }
        else
        {
            var icon = ConfigManager.Config.Products[plant.ProductId].ProductIcon;
            // Too small a stock greys the button but leaves it clickable, so that the click can
            // say why. If a meal takes 40, a stock of 39 gives grey and 40 gives green.
            var style = StockOf(plant.ProductId) < meal ? ButtonStyle.Grey : ButtonStyle.Green;
            Offer($"{"monsterplant_feed".Translate()} {meal}", Feed, icon, style);
        }

        void Feed()
        {
            // Checked again at the click, as the stock may have changed since the button was set
            // up.
            if (StockOf(plant.ProductId) < meal)
            {
                ShowRefusal("monsterplant_feed_not_enough_products");
            }
            else if (!GameManager.SaveModule.IsPending(ApiCalls_MonsterPlants.Feed))
            {
                // Reached only while no feed call is pending, so quick clicks don't send a second
                // meal before the first is answered.
                Submodule_MonsterPlants.Instance.FeedMonsterPlant(MealsPerClick, manager.Garden.GardenId);
            }
        }
    }

    private void SetupHoneyButton(ChoirManager manager, Growth? honey)
    {
        if (honey is null)
        {
            // The missing honey is told before the missing bees; only with both at hand does the
            // click ask to start.
            Offer("honey_start".Translate(), manager.Selected is null ? () => ShowRefusal("honey_no_honey")
                : SubModule_Bees.Instance.Bees.Count == 0 ? () => ShowRefusal("honey_no_bees")
                : manager.AskToStart);
        }
        else if (manager.State == GrowthState.Ripe)
        {
            Offer("honey_finished".Translate(), manager.Harvest);
        }
        else
        {
            Offer(TimeHelper.GetTimeString(TimeType.DHMS, honey.End), icon: KitArt.Clock);
        }
    }

    /// <param name="action">Without one the button is off.</param>
    private void Offer(string text, Action? action = null, Sprite? icon = null, ButtonStyle style = ButtonStyle.Green)
    {
        // Sets all that any state uses, so that no icon, style or action of the last Refresh stays
        // behind.
        SpendButton.SetButtonStyle(style);
        SpendButton.Text = text;
        SpendButton.Icon.Sprite = icon;
        SpendButton.Icon.Active = icon is not null;
        SpendButton.Interactable = action is not null;
        SpendButton.Clicked.Set(action);
        SpendButton.Sounds(SoundName.ButtonRect);
    }
}
