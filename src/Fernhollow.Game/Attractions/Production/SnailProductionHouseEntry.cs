/*
 * Fills one row of the production house from the level a production stands at and the configured
 * level after it. SetEntry looks up both and picks one of three states: locked, at the highest
 * level, or ready to upgrade. The row spends nothing itself: its two currency buttons hand a
 * currency id and a price to the callback given to SetEntry. SetEntry can run again on the same
 * row, so each run sets the visibility of the three buttons anew.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Production;

/// <summary>A production in its house: what its next level brings and costs, or what unlocks it.</summary>
public sealed class SnailProductionHouseEntry : ListRow
{
    private readonly Icon _icon = new(IconSize.Medium);
    private readonly Label _name = new Label(TextStyle.Strong).Left().OneLine(), _level = new Label(TextStyle.Hint).OneLine();
    private readonly Label _facts = new Label(TextStyle.Small).Left();

    public SnailProductionHouseEntry() => this.With(
        new Stack { new Image(Art.Get("MainElementsAtlas/Cog")).Sized(230), _icon },
        new Section
        {
            Spacing = Gap.Tiny,
            Children =
            [
                new Row { Spacing = Gap.Small, Children = [_name.Grow(), _level] },
                _facts,
                new Row { Spacing = Gap.Small, Alignment = Anchor.Left, Children = [PremiumButton, CoinButton, LockedButton] },
            ],
        });

    public CurrencyButton PremiumButton { get; } = new CurrencyButton().Compact();

    public CurrencyButton CoinButton { get; } = new CurrencyButton().Compact();

    public TextButton LockedButton { get; } = new TextButton("Snailrace_ToQuest", ButtonStyle.Blue).Compact();

    public int ProductId { get; private set; }

    /// <param name="upgrade">Gets the currency and the price.</param>
    public void SetEntry(DataSnailProductions production, Action<int, int> upgrade)
    {
        var config = ConfigManager.Config;
        ProductId = production.ProductId;
        var now = SubModule_SnailProduction.Instance.GetSnailProductionLevelConfigData(ProductId);
        // A locked production has no current level, so now?.Level + 1 is null, not 1, and no next
        // row is found. A production at level 3 asks for level 4, and gets null if the config ends
        // at 3.
        var next = config.ProductionLevel(ProductId, now?.Level + 1);
        (_icon.Sprite, _name.Text) = (production.ProductIcon, config.Products[ProductId].TranslatedName);
        _level.Text = now is null ? "" : $"{"SingingDwarfLevel".Translate()} {now.Level}";
        Plate = now is null ? Ui.Kit.Plate.CardLocked : Ui.Kit.Plate.Card;
        // Cleared before the states are told apart, since only ShowLocked turns it on again.
        LockedButton.Active = false;
        PremiumButton.Active = CoinButton.Active = next is not null;
        if (now is null)
        {
            ShowLocked(production.UnlockedByQuestId);
        }
        else if (next is null)
        {
            _facts.Text = "Snailproduction_max_level".Translate();
        }
        else
        {
            _facts.Text = $"{Facts(now)}<br><b>{"SnailProduction_Next".Translate()} {Facts(next)}</b>";
            PremiumButton.SetButton(() => upgrade(CurrencyIds.Premium, next.UpgradePriceHC), CurrencyIds.Premium, next.UpgradePriceHC);
            CoinButton.SetButton(() => upgrade(CurrencyIds.Money, next.UpgradePriceSC), CurrencyIds.Money, next.UpgradePriceSC);
        }
    }

    private static string Facts(DataSnailProductionLevels level) =>
        $"{TimeHelper.GetTimeString(TimeType.DHMS, TimeSpan.FromHours(level.DurationHours)).TrimEnd()}, "
        + $"{level.PointsPerMinute} {"perMinute_short".Translate()}";

    /// <summary>
    /// Reads ProductId, so SetEntry must have stored it first: product 7 with a quest gives the key
    /// SnailProductionHouse_Entry_7, while a null quest id gives the general text.
    /// </summary>
    private void ShowLocked(int? questId)
    {
        _facts.Text = (questId is null ? "Product_Locked" : $"SnailProductionHouse_Entry_{ProductId}").Translate();
        LockedButton.Active = questId is not null;
        // The quest is looked up at the click, not here. With a null id the button is inactive, so
        // the fallback id 0 is not reached by clicking.
        LockedButton.Clicked.Set(() => ConfigManager.Config.SnailProductionQuests[questId.GetValueOrDefault()].OpenDetail());
    }
}
