using Fernhollow.Model.Quests;

namespace Fernhollow.Server.Quests;

/// <summary>The normal quest lines: starting them and handing in their quests.</summary>
internal sealed class QuestFeature : ServerFeature
{
    public const string NotActive = "quest_not_active";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Quest.QuestOverview, Overview);
        routes.Map(ApiCalls_Quest.QuestComplete, Complete);
        routes.Map(ApiCalls_Quest.QuestNext, Start);
    }

    private static QuestResponseData Overview(Player player) => new()
    {
        Quests = [.. player.Quests.Lines.Values],
        Special = SpecialQuests.All.ToDictionary(
            quests => quests.OverviewName, quests => quests.Tell(player.Quests.SpecialLines, player.Config)),
    };

    private static QuestIdResponseData Complete(Player player, QuestIdResponseData request)
    {
        player.Require(FeatureType.Quest);
        var quest = player.Config.Quests.Known(request.QuestId);
        Refuse.Unless(player.QuestRules.StateOf(quest.Id) == QuestState.Active, NotActive);
        var line = player.Quests.Lines[quest.QuestLine];
        if (!player.User.DevMode)
        {
            player.Take(quest.Needs(), line);
        }

        // Also a quest that the level still locks: the client would take a line without a next quest as finished.
        var next = quest.NextQuestId ?? Quest.None;
        line.Advance(next);
        player.Grant(quest.Rewards(player.Config));
        return new(next);
    }

    // Where a line starts or goes on is the configuration's word, whatever quest the request names.
    private static QuestIdResponseData Start(Player player, QuestNextData request)
    {
        var row = player.Config.QuestLines.Known(request.QuestLine);
        var rules = player.QuestRules;
        var lines = player.Quests.Lines;
        if (!lines.TryGetValue(row.Id, out var line))
        {
            Refuse.If(row.StartQuestId is null || !rules.CanStart(row), Errors.NotAvailable);
            lines[row.Id] = line = new Quest { QuestLine = row.Id, QuestId = row.StartQuestId.Value };
        }
        else if (line.Completed)
        {
            line.Advance(rules.SequelOf(line) ?? throw new Refusal(Errors.NotAvailable));
        }

        return new(line.QuestId);
    }
}
