using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Server.Quests;

/// <summary>Answers the calls of every feature that has one quest line of its own.</summary>
internal sealed class SpecialQuestFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        foreach (var quests in SpecialQuests.All.OfType<SpecialQuestCalls>())
        {
            routes.Map(quests.Complete, player => player.CompleteSpecialQuest(quests.Type, quests.Line));
            routes.Map(quests.StartNext, player =>
            {
                Refuse.Unless(player.HasEarned(quests.OpensWith), Errors.NotAvailable);
                var line = player.StartSpecialLine(quests.Type, quests.Line);
                Refuse.If(line.Completed, Errors.NotAvailable);
                return new QuestIdResponseData(line.QuestId);
            });
        }
    }
}

/// <summary>The rules of the quest lines that features own, which run in the order of their quests' ids.</summary>
public static class PlayerSpecialQuests
{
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
            player.Session.Features.Tell(feature => feature.OnSpecialQuest(player, type));
        }
    }

    private static List<DataSpecialQuests> QuestsOf(Player player, SpecialQuestType type, int lineId) =>
        [.. SpecialQuests.Of(type).Rows(player.Config).Where(quest => quest.QuestLine == lineId).OrderBy(quest => quest.Id)];

    private static int After(Quest line, List<DataSpecialQuests> quests) => quests.Find(quest => quest.Id > line.QuestId)?.Id ?? Quest.None;
}
