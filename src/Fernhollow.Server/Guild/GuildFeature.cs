/*
 * Founds, lists, describes and ends guilds, and credits a player's guild with the rewards and
 * upgrades that the player receives. Requests find the guild through the player or through Guilds,
 * and answer with what Describe makes of it for that viewer. Account upgrades and prizes arrive
 * through the handlers that Claim registers. When a player is deleted, the guild passes to an heir
 * before the player is dismissed, or is disbanded if nobody may lead it.
 */
using Fernhollow.Model.Guild;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Storage;
using static Fernhollow.Model.Guild.ApiCalls_Guild;

namespace Fernhollow.Server.Guild;

/// <summary>Founding, finding, loading and ending a guild.</summary>
internal sealed class GuildFeature : ServerFeature, IOwner
{
    public override History History => Guilds.History;

    public override void Map(Routes routes)
    {
        routes.Map(GuildCreate, Create);
        routes.Map(GuildDelete, (player, request) => player.LeaderOf(request.GuildId).Disband());
        routes.Map(GuildOverview, Overview);
        routes.Map(GuildLoad, (player, request) => Guilds.Known(player.Session, request.GuildId).Describe(player));
        routes.Map(ApiCalls.LoadUserGuild, player => player.MemberOf(null).Describe(player));
        // A player without the guild feature gets an empty ranking here, while Search refuses the
        // same player.
        routes.Map(GuildTop, player => List(player, player.MayUse(FeatureType.Guild) ? GuildRankings.Top(player.Session) : []));
        routes.Map(ApiCalls_Guild.GuildSearch, Search);
    }

    /// <summary>
    /// Moves the stored guild dates by the same span as the clock, so that they keep their distance
    /// from the present.
    /// </summary>
    public override void OnClockSetBack(Session session, TimeSpan by)
    {
        StoredDates.MoveBack(session, "guilds", "number", "charter", by);
        StoredDates.MoveBack(session, "declined_guild_requests", "time", by);
    }

    public void Claim(Owners owners)
    {
        // A prize for the guild is lost on a player who has none; a purchase is refused.
        owners.Reward(RewardType.GuildPoints, (player, reward) => player.OwnGuild?.AddExperience(reward.Amount));
        owners.Upgrade(AccountUpgrades.GuildMemberUpgrade, (player, amount) => player.OwnGuild?.AddMemberSlots(amount));
        owners.Upgrade(AccountUpgrades.GuildRankUpgrade, AddRankSlots);
        owners.Upgrade(AccountUpgrades.FreeGuildRankUpgrade, AddRankSlots);
        // The price list sets the limit, with one price for each extra slot. With 30 prices and 28
        // slots added, a purchase of 2 passes and one of 3 is refused.
        owners.Category(ShopCategory.GuildMembers, (player, request) => Refuse.If(
            player.MemberOf(null).Charter.Record.AdditionalMemberSlots + request.Amount > player.Config.GuildMemberIncreasePrices.Count,
            "Guild_MaxMemberReached"));
    }

    // The heir is the longest-serving co-leader, or failing that member, but never a neighbour.
    public override void OnPlayerDeleting(Player player)
    {
        // This comes before the guild check, so the applications of a player without a guild are
        // dropped too.
        GuildApplications.DropAllOf(player);
        if (player.OwnGuild is not { } guild)
        {
            return;
        }

        if (guild.LeaderId == player.Id)
        {
            var charter = guild.Charter;
            // The leader's seat is filtered out before RankId is read as present. Descending order
            // puts true, the co-leaders, first; the sort is stable, so within both groups the
            // order of guild.Seats decides. FirstOrDefault then takes the first who may lead.
            var heir = guild.Seats.Where(seat => !seat.IsLeader)
                .OrderByDescending(seat => charter.KnownRank(seat.RankId!) is { Protected: true, Name: GuildRank.CoLeader })
                .Select(seat => player.Session.Players.Known(seat.PlayerId))
                .FirstOrDefault(MayLead);
            if (heir is null)
            {
                guild.Disband();
                return;
            }

            // The leadership moves first, so that the Dismiss below removes an ordinary member and
            // not the leader.
            guild.HandOver(heir);
        }

        guild.Dismiss(player);
    }

    /// <summary>A neighbour runs only the guilds that the town came with.</summary>
    internal static bool MayLead(Player player) => Neighbourhood.ProfileOf(player) is null;

    private static void AddRankSlots(Player player, int amount) => player.OwnGuild?.Amend(charter => charter.Record.RankCount += amount);

    private static GuildsData List(Player viewer, IEnumerable<StoredGuild> guilds) =>
        new([.. guilds.Select(guild => guild.Describe(viewer))]);

    private static GuildsData Search(Player player, GuildSearch request)
    {
        player.Require(FeatureType.Guild);
        Refuse.With(GuildRules.CheckSearch(request.Search));
        return List(player, Guilds.Search(player.Session, request.Search));
    }

    private static GuildOverviewResponseData Overview(Player player)
    {
        var guild = player.MemberOf(null);
        // The answer below carries the present state, so waiting notices that it covers are
        // dropped. MemberOf comes first: if it refuses, the notices stay.
        player.ForgetGuildEvents(GuildNotices.IsInOverview);

        // A member who lacks the right to applications or chat still gets the overview, with those
        // lists empty.
        return new(guild.Describe(player))
        {
            Ranks = guild.Charter.Ranks,
            Members = guild.DescribeMembers(),
            News = guild.News,
            GuildQuestInProgress = guild.Quest,
            Donations = guild.Donors,
            ContestRewards = GuildContestFeature.DueTo(player, guild) is not null,
            Applications = guild.Allows(player.Id, MemberRight.manage_applications) ? GuildApplications.Of(guild) : [],
            Messages = guild.Allows(player.Id, MemberRight.use_guildchat) ? guild.Messages : [],
        };
    }

    /// <summary>
    /// The name is unescaped and trimmed before it is checked, and is stored in that same form. All
    /// checks, including that of the join mode while the record is built, come before Found, so a
    /// refusal leaves no guild behind.
    /// </summary>
    private static GuildRecord Create(Player player, GuildCreateData request)
    {
        player.Require(FeatureType.Guild);
        var name = GuildInput.Name(request.Name);
        var description = GuildInput.Text(request.Description);
        Refuse.With(GuildRules.CheckFounding(name, description, request.Tag));
        GuildInput.CheckFree(name, player.Session);
        GuildInput.CheckLogo(request.Logo, player.Config);
        var record = new GuildRecord
        {
            Name = name,
            Tag = request.Tag,
            Description = description,
            Logo = request.Logo,
            Application = GuildInput.JoinMode(request.Application),
        };
        return player.Found(record).Describe(player);
    }
}
