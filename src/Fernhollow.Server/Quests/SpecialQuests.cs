using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Server.Quests;

/// <summary>The rules of the quest lines that features own, which run in the order of their quests' ids.</summary>
public static class SpecialQuests
{
    /// <summary>Answers both calls of a feature's one line.</summary>
    /// <param name="deed">What each finished quest counts towards.</param>
    public static void MapQuestLine(this Routes routes, SpecialQuestCalls calls, Deed? deed = null)
    {
        var lineId = QuestLineIds.Of(calls.Type);
        routes.Map(calls.Complete, player =>
        {
            player.CompleteSpecialQuest(calls.Type, lineId);
            if (deed is { } counted)
            {
                player.Count(counted);
            }
        });
        routes.Map(calls.StartNext, player =>
        {
            Refuse.Unless(player.HasEarned(calls.OpensWith), Errors.NotAvailable);
            var line = player.StartSpecialLine(calls.Type, lineId);
            Refuse.If(line.Completed, Errors.NotAvailable);
            return new QuestIdResponseData(line.QuestId);
        });
    }

    extension(Player player)
    {
        /// <summary>Starts a line, or goes on with a finished one that has gained a quest. A running line stays as it is.</summary>
        public Quest StartSpecialLine(SpecialQuestType type, int lineId)
        {
            var quests = QuestsOf(player, type, lineId);
            if (!player.Quests.SpecialLines.TryGetValue(lineId, out var line))
            {
                Refuse.If(quests.Count == 0, Errors.NotAvailable);
                player.Quests.SpecialLines[lineId] = line = new Quest { QuestLine = lineId, QuestId = quests[0].Id };
            }
            else if (line.Completed)
            {
                line.Advance(After(line, quests));
            }

            return line;
        }

        /// <summary>Takes the needs of the quest that a line stands at, moves the line on and grants the rewards.</summary>
        public void CompleteSpecialQuest(SpecialQuestType type, int lineId)
        {
            var quests = QuestsOf(player, type, lineId);
            var line = player.Quests.SpecialLines.GetValueOrDefault(lineId);
            Refuse.Unless(line is { Completed: false }, QuestFeature.NotActive);
            var quest = quests.Find(each => each.Id == line.QuestId) ?? throw new Refusal(QuestFeature.NotActive);
            if (!player.User.DevMode)
            {
                player.Take(quest.Conditions(), line);
            }

            // At once, so that a game that ends before it has asked for the next quest loses nothing.
            line.Advance(After(line, quests));
            player.Grant(quest.Rewards());
        }

        /// <summary>The started lines of the animals, each with its animal.</summary>
        public AnimalQuest[] AnimalLines() =>
        [
            .. from animal in player.Config.Animals.Values
               join line in player.Quests.SpecialLines.Values on animal.QuestLine equals line.QuestLine
               select new AnimalQuest
               {
                   Animal = animal.Id, QuestLine = line.QuestLine, QuestId = line.QuestId, Completed = line.Completed,
               },
        ];
    }

    private static List<DataSpecialQuests> QuestsOf(Player player, SpecialQuestType type, int lineId) =>
        [.. player.Config.SpecialQuests(type).Where(quest => quest.QuestLine == lineId).OrderBy(quest => quest.Id)];

    private static int After(Quest line, List<DataSpecialQuests> quests) => quests.Find(quest => quest.Id > line.QuestId)?.Id ?? Quest.None;
}
