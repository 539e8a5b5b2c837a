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

        // Filled anew in the order in which the levels open the lines, so that the quest book looks the same after every start.
        var normal = book.Lines.Values.OrderBy(line => OpeningLevel(config, line)).ToList();
        book.Lines.Clear();
        var quests = config.Quests.Values.ToLookup(quest => quest.QuestLine, quest => quest.Id);
        foreach (var line in normal.Where(line => config.Quests.ContainsKey(line.QuestId) || TrySkipRemovedQuest(line, quests)))
        {
            line.QuestLine = config.Quests[line.QuestId].QuestLine;
            book.Lines.TryAdd(line.QuestLine, line);
        }

        // No line of a feature has its number in two tables.
        var special = SpecialQuests.All.SelectMany(quests => quests.Rows(config)).ToLookup(quest => quest.QuestLine, quest => quest.Id);
        foreach (var line in book.SpecialLines.Values.ToList())
        {
            if (!special[line.QuestLine].Contains(line.QuestId) && !TrySkipRemovedQuest(line, special))
            {
                book.SpecialLines.Remove(line.QuestLine);
            }
        }
    }

    private static int OpeningLevel(FernConfigData config, Quest line) =>
        config.QuestLines.GetValueOrDefault(line.QuestLine)?.StartQuestId is { } start ? config.Quests[start].MinLevel ?? 0 : int.MaxValue;

    // Ids rise along a line, so the player goes on with the next that is left, and has finished if there is none.
    private static bool TrySkipRemovedQuest(Quest line, ILookup<int, int> quests)
    {
        var left = quests[line.QuestLine].Order().ToList();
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
