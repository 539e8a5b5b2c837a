using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Quests.Widgets;

/// <summary>Tells, where goods are given away, how many of them the player's own quests ask for.</summary>
public sealed class WantedHint : Label
{
    public WantedHint() : base(TextStyle.Hint) => Left();

    public void Show(long wanted) => (Active, Text) =
        (wanted > 0, "Donation_WantedByQuests".TranslateFormatted(CurrencyHelper.GetAmountFormated(wanted)));
}
