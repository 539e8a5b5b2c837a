using Fernhollow.Model.Quests;

namespace Fernhollow.Server.Quests;

/// <summary>Keeps stored quests playable when the data has removed some, or moved them to another line.</summary>
internal sealed class QuestRepairFeature : ServerFeature
{
    public override void Map(Routes routes) { }

    public override void Repair(Player player)
    {
        var (book, config) = (player.Quests, player.Config);
        book.Daily.RemoveAll(daily => !config.DailyQuests.ContainsKey(daily.QuestId));

        var normal = book.Lines.Values.Where(line => QuestLineIds.TypeOf(line) == SpecialQuestType.None).ToList();
        normal.ForEach(line => book.Lines.Remove(line.QuestLine));
        foreach (var line in normal.Where(line => config.Quests.ContainsKey(line.QuestId) || TrySkipRemovedQuest(line, config)))
        {
            line.QuestLine = config.Quests[line.QuestId].QuestLine;
            book.Lines.TryAdd(line.QuestLine, line);
        }
    }

    // Ids rise along a line, so the player goes on with the next that is left, and has finished if there is none.
    private static bool TrySkipRemovedQuest(Quest line, FernConfigData config)
    {
        var left = config.Quests.Values.Where(quest => quest.QuestLine == line.QuestLine).Select(quest => quest.Id).Order().ToList();
        if (left is not [.., var last])
        {
            return false;
        }

        var next = left.FirstOrDefault(id => id > line.QuestId, Quest.None);
        line.QuestId = last;
        line.Advance(next);
        return true;
    }
}
