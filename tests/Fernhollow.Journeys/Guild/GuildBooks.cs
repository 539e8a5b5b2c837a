/*
 * Writes the guild as lines of text, once from what the game holds and once from what the server
 * holds. Both sides go through Entries, so a differing line means differing data and not a
 * differing format.
 */
using Fernhollow.Game.Guild;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Core;
using Fernhollow.Server.Guild;
using GuildRecord = Fernhollow.Model.Guild.Guild;

namespace Fernhollow.Journeys.Guild;

/// <summary>The player's guild with its bank, members, ranks and quest.</summary>
internal sealed class GuildBooks : IBooks
{
    public IEnumerable<string> OnClient(Play game) => SubModule_Guild.Instance is { Guild: { } guild } guilds
        ? Entries(guild, guilds.GuildMembers, guilds.GuildRanks, guilds.GuildQuestInProgress)
        : [];

    /// <summary>
    /// The guild is described for this player, because the line with the own rank depends on who
    /// asks. Without a guild both sides give no lines, and so agree.
    /// </summary>
    public IEnumerable<string> OnServer(Player player) => player.OwnGuild is { } guild
        ? Entries(guild.Describe(player), guild.DescribeMembers(), guild.Charter.Ranks, guild.Quest)
        : [];

    /// <summary>
    /// Members and ranks are not sorted, so their order counts too.
    /// </summary>
    private static List<string> Entries(GuildRecord guild, List<GuildMember> members, List<GuildRank> ranks, GuildQuestData? quest) =>
    [
        $"guild {guild.Name} [{guild.Tag}], {guild.Logo}, joining {guild.Application}: {guild.Description}",
        $"guild of {guild.MemberCount}/{guild.Size} under {guild.LeaderId}, own rank {guild.RankId}",
        $"guild bank: {guild.InBank(CurrencyIds.Money)} coins, {guild.InBank(CurrencyIds.Premium)} gems",
        $"guild quest {quest?.ConfigId}: {string.Join(", ", quest?.Progress ?? [])}",
        .. members.Select(member => $"guild member {member.UserId}: rank {member.RankId}"),
        .. ranks.Select(rank => $"guild rank {rank.Name}: {string.Join(", ", rank.Rights)}"),
    ];
}
