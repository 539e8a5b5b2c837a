using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>What stands between the player and a bed or a slot: a quest, a price, or nothing that they can do.</summary>
public sealed class PlaceLock : Column
{
    private readonly Label _text;

    /// <param name="isNarrow">There is only room for a small text and no padlock.</param>
    public PlaceLock(bool isNarrow = false)
    {
        _text = new Label(isNarrow ? TextStyle.Small with { Size = TextStyle.SmallestSize } : TextStyle.Small);
        QuestButton = new CardButton(Axis.Horizontal) { new Icon(IconSize.Tiny, KitArt.Lock) { Active = !isNarrow }, _text };
        QuestButton.Content.Padding = new Insets(isNarrow ? Gap.Small : Gap.Medium, Gap.Small);
        QuestButton.Content.Spacing = Gap.Small;
        QuestButton.StretchesAcross = false;
        this.With(QuestButton, PriceButton);
    }

    public CardButton QuestButton { get; }
    public CurrencyButton PriceButton { get; } = new CurrencyButton().Compact();

    /// <param name="buy">Gets the currency and the price.</param>
    public void Show(int? questId, int? price, ButtonStyle style, Action<int, int> buy)
    {
        PriceButton.Active = questId is null && price is not null;
        QuestButton.Active = !PriceButton.Active;
        QuestButton.Clicked.Set(questId is null ? null : () => DwarfHealerManager.OpenQuest(questId));
        var quest = questId is { } id ? ConfigManager.Config.HerbQuests[id] : null;
        _text.Text = quest is null ? "Product_Locked".Translate() : $"{quest.QuestLineName}<br><b>{quest.QuestName}</b>";
        if (price is { } gems)
        {
            PriceButton.SetButton(() => buy(CurrencyIds.Premium, gems), CurrencyIds.Premium, gems, style);
        }
    }
}
