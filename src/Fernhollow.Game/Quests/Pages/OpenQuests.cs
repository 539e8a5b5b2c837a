using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Daily;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Pages;

/// <summary>The quests that the player has before them: where each line stands, then those of the day.</summary>
public static class OpenQuests
{
    public static IEnumerable<QuestPage> All =>
        SubModule_Quest.Instance.ActualQuestLines.Values.Select(QuestPage.Of)
            .Concat(SubModule_DailyQuest.Instance.ActualDailyQuests.Select(daily => new DailyQuestPage(daily.QuestId)))
            .Where(quest => quest.State != QuestState.Finished);

    /// <summary>How much of a product, or of one of its drops, the quests ask for that can be worked on.</summary>
    public static long AmountWanted(int productId, int? dropType = null) =>
        AmountWanted(new NeedItem(dropType is null ? NeededType.Product : NeededType.Drops, productId, 0) { DropType = dropType });

    /// <summary>How much of these goods those quests ask for together; 0 for what is only counted.</summary>
    public static long AmountWanted(NeedItem goods) => !Owners.All.LookOf(goods.Type).IsStored ? 0 : (
        from quest in All
        where quest.State == QuestState.Active
        from need in quest.Needs
        where (need.Type, need.Id, need.DropType) == (goods.Type, goods.Id, goods.DropType)
        select need.Amount).Sum();
}
