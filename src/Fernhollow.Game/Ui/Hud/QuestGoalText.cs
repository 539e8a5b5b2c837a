using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Ui.Hud;

/// <summary>Words what a quest still asks for, for the quest bubble.</summary>
public static class QuestGoalText
{
    /// <summary>A heading for the kind of the quest's first need, then a line for each need of that kind.</summary>
    public static string GetQuestBubbleText(DataQuest quest, long customersServed)
    {
        var needs = quest.GetNeededData();
        var kind = needs.FirstOrDefault()?.NeededType;
        var heading = kind switch
        {
            NeededType.Product => "Quest_TargetStorage",
            NeededType.Currency => "Quest_TargetCurrency",
            NeededType.Customer => "Quest_TargetCustomer",
            NeededType.FeatureUnlock => "Quest_TargetFeature",
            _ => null,
        };
        var lines = needs.Where(need => need.NeededType == kind).Select(need => Line(need, customersServed));
        return (heading is null ? "" : $"{heading.Translate()}:<br><br>") + string.Concat(lines);
    }

    /// <summary>A picture, and how much of it there is and must be.</summary>
    public static string AmountLine(int id, long held, long needed) =>
        $"{CurrencyHelper.SpriteTag(id)}  {CurrencyHelper.GetAmountFormated(held)} / {CurrencyHelper.GetAmountFormated(needed)}<br>";

    private static string Line(NeededData need, long customersServed)
    {
        switch (need.NeededType)
        {
            case NeededType.Product or NeededType.Currency:
                return AmountLine(need.NeededId, need.Held, need.NeededAmount);
            case NeededType.Customer:
                return $"{customersServed} / {need.NeededAmount}";
            case NeededType.FeatureUnlock:
                return $"{(FeatureType)need.NeededId}".Translate();
            default:
                Log.Info($"Need {need.NeededType} not found!");
                return "";
        }
    }
}
