/*
 * Holds a guild's own state as one object and builds it for a new guild. For completes the record
 * it is given from the configuration, and adds two protected ranks, one of which is the default
 * that DefaultRank later looks for.
 */
using Fernhollow.Model.Guild;

namespace Fernhollow.Server.Guild;

/// <summary>The one document of a guild: all that it is, apart from its people and what they wrote.</summary>
public sealed class GuildCharter
{
    /// <summary>Stored without the members' count, the leader and the viewer's rank.</summary>
    public GuildRecord Record { get; init; } = new();

    public List<GuildRank> Ranks { get; init; } = [];
    public List<GuildTrophyData> Trophies { get; init; } = [];
    public QuestLog Quests { get; set; } = new();
    public GuildBoard Board { get; set; } = new();

    internal static GuildCharter For(GuildRecord record, Session session)
    {
        var config = session.Data.Config;
        var color = config.GuildBackgrounds.Keys.First();
        (record.BaseMemberSlots, record.RankCount) = (config.GuildBaseMemberSize, 0);
        (record.BackgroundColor, record.UnlockedBackgroundColors) = (color, [color]);
        // Every bank currency gets an entry at 0, so the bank lists them all before the first
        // deposit.
        record.Bank[GuildRecord.Currencies] = config.GuildBankCurrencies.ToDictionary(currency => currency, _ => 0);
        return new()
        {
            Record = record,
            Ranks =
            [
                Fixed(GuildRank.CoLeader, icon: 1, Enum.GetValues<MemberRight>()),
                Fixed(GuildRank.Member, icon: 2, MemberRight.start_quests, MemberRight.use_guildchat),
            ],
        };

        // Only the rank named GuildRank.Member becomes the default, which leaves the co-leader's
        // without the flag.
        GuildRank Fixed(string name, int icon, params MemberRight[] rights) => new()
        {
            Id = session.NewId(),
            Name = name,
            Icon = icon,
            Protected = true,
            Default = name == GuildRank.Member,
            MemberRights = [.. rights],
        };
    }

    /// <summary>
    /// First throws if no rank is the default, so whatever edits Ranks must keep one.
    /// </summary>
    public GuildRank DefaultRank() => Ranks.First(rank => rank.Default);

    public GuildRank KnownRank(string rankId) => Ranks.Find(rank => rank.Id == rankId) ?? throw new Refusal("guild_rank_not_found");
}
