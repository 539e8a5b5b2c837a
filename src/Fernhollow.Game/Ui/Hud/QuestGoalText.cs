using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Pages;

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

        if (quest.Needs is not [var first, ..] needs)
        {
            return "";
        }

        var look = Owners.All.LookOf(first.Type);
        return look.Goal is { } goal
            ? $"{look.HeadingKey.Translate()}:<br><br>{string.Concat(
                needs.Where(need => need.Type == first.Type).Select(need => goal(need, quest.Held(need))))}"
            : "";
    }
}
