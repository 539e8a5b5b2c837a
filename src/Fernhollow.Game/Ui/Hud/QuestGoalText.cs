using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Hud;

/// <summary>Words what a quest still asks for, for the quest bubble.</summary>
public static class QuestGoalText
{
    /// <summary>A heading for the kind of the quest's first need, then a line for each need of that kind; or what locks the quest.</summary>
    public static string GetQuestBubbleText(QuestPage quest)
    {
        if (quest.LockedText is { Length: > 0 } reason)
        {
            return $"{quest.Title}:<br>{reason}";
        }

        var needs = quest.Needs;
        var kind = needs is [var first, ..] ? first.Type : default(NeededType?);
        var heading = kind switch
        {
            NeededType.Product => "Quest_TargetStorage",
            NeededType.Currency => "Quest_TargetCurrency",
            NeededType.Customer => "Quest_TargetCustomer",
            NeededType.FeatureUnlock => "Quest_TargetFeature",
            _ => null,
        };
        var lines = needs.Where(need => need.Type == kind).Select(need => Line(need, quest.Held(need)));
        return (heading is null ? "" : $"{heading.Translate()}:<br><br>") + string.Concat(lines);
    }

    /// <summary>A picture, and how much of it there is and must be.</summary>
    public static string AmountLine(int id, long held, long needed) =>
        $"{CurrencyHelper.SpriteTag(id)}  {CurrencyHelper.GetAmountFormated(held)} / {CurrencyHelper.GetAmountFormated(needed)}<br>";

    private static string Line(NeedItem need, long held)
    {
        switch (need.Type)
        {
            case NeededType.Product or NeededType.Currency:
                return AmountLine(need.Id, held, need.Amount);
            case NeededType.Customer:
                return $"{held} / {need.Amount}";
            case NeededType.FeatureUnlock:
                return $"{(FeatureType)need.Id}".Translate();
            default:
                Log.Info($"Need {need.Type} not found!");
                return "";
        }
    }
}
