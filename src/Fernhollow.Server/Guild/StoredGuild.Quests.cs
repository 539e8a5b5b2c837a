using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;
using Fernhollow.Server.Community.Neighbours;

namespace Fernhollow.Server.Guild;

/// <summary>How far a guild has come on the line of quests.</summary>
public sealed class QuestLog
{
    /// <summary>Null until the quest has been announced or given to.</summary>
    public GuildQuestData? Running { get; set; }

    public int? LastFinished { get; init; }

    /// <summary>What each donor's gifts to the running quest have counted for, also after they have left or been thrown out.</summary>
    public Dictionary<string, int> Given { get; init; } = [];
}

// The line of quests. Nobody starts one: the first runs from the founding, and each further one from the end of the last.
public sealed partial record StoredGuild
{
    /// <summary>Null once all are finished. It follows the data, should that have changed under it.</summary>
    public GuildQuestData? Quest
    {
        get
        {
            var log = Charter.Quests;
            var quest = Config.GuildQuests.Values.Where(row => row.Id > (log.LastFinished ?? 0)).MinBy(row => row.Id)?.Begin(Session.Now);
            if (quest is not null && log.Running is { } held && held.ConfigId == quest.ConfigId)
            {
                (quest.Started, quest.Donations) = (held.Started, [.. Donors.Select(donor => donor.UserId)]);
                quest.Progress = quest.Progress.Keys.ToDictionary(product => product, held.Progress.GetValueOrDefault);
            }

            return quest;
        }
    }

    /// <summary>The players who have given to the running quest, the most generous first.</summary>
    public List<GuildDonationMember> Donors =>
    [
        .. Charter.Quests.Given.Where(donor => Session.Players.Find(donor.Key) is not null).OrderByDescending(donor => donor.Value)
            .Select(donor => new GuildDonationMember(donor.Key, donor.Value)),
    ];

    internal void BeginQuest()
    {
        if (Quest is { } quest)
        {
            Amend(charter => charter.Quests.Running = quest);
            AddNews(GuildNewsType.guildquest_start, new() { QuestId = quest.ConfigId });
        }
    }

    /// <summary>Counts a member's gift towards one of the quest's goals, and tells the others.</summary>
    internal void AddToQuest(GuildQuestData quest, Player donor, int productId, int count)
    {
        quest.Progress[productId] += count;
        Amend(charter =>
        {
            charter.Quests.Running = quest;
            charter.Quests.Given[donor.Id] = charter.Quests.Given.GetValueOrDefault(donor.Id) + count;
        });
        quest.Donations = [.. Donors.Select(member => member.UserId)];
        var told = new GuildBaseNotification { Name = GuildEvents.QuestDonation, QuestId = $"{quest.ConfigId}", MemberId = donor.Id };
        Tell(told with { Progress = quest.Progress, DonatedValue = count }, except: donor, about: donor);
    }

    /// <summary>Rewards the guild, sets each donor's share aside and begins the next quest.</summary>
    internal void FinishQuest(DataGuildQuests finished, Player finisher)
    {
        var donors = Donors;
        Amend(charter => charter.Quests = new() { LastFinished = finished.Id });
        AddNews(GuildNewsType.guildquest_end, new() { QuestId = finished.Id });
        finisher.Grant(finished.GuildRewards());
        BeginQuest();

        var told = new GuildBaseNotification { GuildId = Id, QuestId = $"{finished.Id}", NextQuestId = Quest?.ConfigId };
        Tell(told with { Name = GuildEvents.QuestEnd }, except: finisher);
        foreach (var donor in donors.Select(donor => Session.Players.Known(donor.UserId)))
        {
            donor.State<GuildEarnings>().SetAside(finished.Id, finished.Share(donors.Count));
            donor.TellOfGuild(told with { Name = GuildEvents.QuestReward, Participants = donors.Count });
        }
    }

    // Neighbours give nothing, so a person who joins only them would wait for the next quest for ever.
    private void OpenQuestToNewcomer()
    {
        if (Players.TrueForAll(member => Neighbourhood.ProfileOf(member) is not null))
        {
            Amend(charter => charter.Quests.Running?.Started = Session.Now);
        }
    }
}
