/*
 * Makes the neighbours behave as guild members. MoveIn founds the guilds listed in the data file;
 * after that the Act methods respond to one person's situation: they answer applications and
 * invitations, enter the neighbours' guilds in the running contest, and reply in the chat. The
 * habits act through the same GuildApplications and GuildLifeFeature methods that serve players'
 * requests, so the checks made there hold for neighbours too.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;
using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Guild;

/// <summary>A guild that neighbours run. Its name holds a hyphen, as that of no person's guild can.</summary>
/// <param name="ContestPoints">What it stands with in every guild contest.</param>
/// <param name="Members">Places in the neighbours' file; the first leads.</param>
internal sealed record NeighbourGuild(
    string Name, string Tag, string Description, ApplicationType Application, GuildLogoData Logo, int Experience, int ContestPoints,
    int[] Members);

/// <summary>The guilds that stand before any person founds one.</summary>
[ServerFile(FileName)]
internal sealed record NeighbourGuilds(NeighbourGuild[] Guilds)
{
    public const string FileName = "NeighbourGuilds";
}

/// <summary>The neighbours run their guilds, take in whoever applies, follow an invitation, and knock at a new guild's door.</summary>
internal sealed class GuildJoiningHabit : NeighbourHabit
{
    /// <summary>
    /// The first member founds the guild and the slice from 1 admits the others, so nobody is
    /// seated twice. A plan needs at least one member; a plan with exactly one admits no others.
    /// </summary>
    public override void MoveIn(Neighbourhood neighbours)
    {
        foreach (var plan in neighbours[0].Data.Read<NeighbourGuilds>(NeighbourGuilds.FileName).Guilds)
        {
            var guild = neighbours[plan.Members[0]].Found(new()
            {
                Name = plan.Name,
                Tag = plan.Tag,
                Description = plan.Description,
                Application = plan.Application,
                Logo = plan.Logo,
            });
            guild.AddExperience(plan.Experience);
            Array.ForEach(plan.Members[1..], member => guild.Admit(neighbours[member]));
        }
    }

    public override void Act(Neighbourhood neighbours, Player person)
    {
        if (person.OwnGuild is { } guild)
        {
            Join(guild, person, [.. neighbours.Where(neighbour => !neighbour.User.HasGuild)]);
        }
        else
        {
            TakeIn(person, neighbours);
        }
    }

    /// <summary>
    /// Answers the person's own applications in the name of the neighbour who leads the guild.
    /// Applications to a guild that no neighbour leads are left waiting.
    /// </summary>
    private static void TakeIn(Player person, Neighbourhood neighbours)
    {
        foreach (var application in GuildApplications.Of(person).Where(application => !application.IsInvitation))
        {
            var guild = Guilds.Known(person.Session, application.GuildId);
            // HasGuild is read again on each pass, because an acceptance earlier in the loop gives
            // the person a guild and the remaining applications must then be left alone.
            if (!person.User.HasGuild && neighbours.FirstOrDefault(neighbour => neighbour.Id == guild.LeaderId) is { } leader)
            {
                GuildApplications.Confirm(leader, application.Id, AnswerFor(guild));
            }
        }
    }

    private static void Join(StoredGuild guild, Player person, List<Player> free)
    {
        var waiting = GuildApplications.Of(guild);
        foreach (var invitation in waiting.Where(application => application.IsInvitation))
        {
            // Only neighbours who had no guild when the list was made respond; an invitation to
            // anyone else stays open.
            if (free.Find(neighbour => neighbour.Id == invitation.UserId) is { } invited)
            {
                GuildApplications.Confirm(invited, invitation.Id, AnswerFor(guild));
            }
        }

        // One neighbour applies on their own account, and only to a guild that the person leads,
        // that takes applications and that has room. A neighbour with an application or invitation
        // already waiting is passed over. TakeTurn stands last because && stops early: the turn
        // for this guild is not asked for until an applicant has been found.
        if (guild.LeaderId == person.Id && guild.Charter.Record.Application == ApplicationType.on && !guild.IsFull
            && free.Find(neighbour => !waiting.Exists(application => application.UserId == neighbour.Id)) is { } applicant
            && Neighbourhood.TakeTurn(person, $"application to {guild.Id}", TimeSpan.MaxValue))
        {
            GuildApplications.Apply(applicant, guild);
        }
    }

    /// <summary>
    /// Whether the guild is full is read for each answer. With one place left and two invitations,
    /// the first is accepted and the second declined.
    /// </summary>
    private static ApplicationState AnswerFor(StoredGuild guild) => guild.IsFull ? ApplicationState.decline : ApplicationState.accept;
}

/// <summary>The neighbours' guilds are somebody to beat in each guild contest.</summary>
internal sealed class GuildContestHabit : NeighbourHabit
{
    public override void Act(Neighbourhood neighbours, Player person)
    {
        if (person.User.HasGuild && person.Config.GetCurrentGuildContest(person.Now) is { } contest)
        {
            foreach (var plan in person.Data.Read<NeighbourGuilds>(NeighbourGuilds.FileName).Guilds)
            {
                // The guild is reached through its first listed member and not by name, and is
                // passed over if that member has none now.
                var guild = neighbours[plan.Members[0]].OwnGuild;
                guild?.EnterWith(HighscoreType.Active_GuildContest, $"{contest.Id}", plan.ContestPoints);
                guild?.EnterWith(HighscoreType.GuildContest_Quarter, HighscoreNames.QuarterOf(person.Now), plan.ContestPoints);
            }
        }
    }
}

/// <summary>A neighbour in the person's guild answers their chat line with a set one.</summary>
internal sealed class GuildChattingHabit : NeighbourHabit
{
    public override void Act(Neighbourhood neighbours, Player person)
    {
        // The person must have spoken last, so a neighbour's answer ends the exchange until the
        // person writes again. The speaker is picked among those with the chat right, which Say
        // demands as well.
        if (person.OwnGuild is { } guild && guild.LastSpeaker == person.Id
            && neighbours.FirstOrDefault(mate => mate.OwnGuild == guild && guild.Allows(mate.Id, MemberRight.use_guildchat)) is { } speaker
            && neighbours.NextLine(speaker, person) is { } line)
        {
            GuildLifeFeature.Say(speaker, guild.Id, line);
        }
    }
}
