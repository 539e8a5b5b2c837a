using Fernhollow.Model.Core;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Fernhollow.Model.Guild;

/// <summary>One member of a guild.</summary>
public sealed class GuildMember
{
    public string UserId { get; init; } = "";
    public DateTime JoinDate { get; init; }

    /// <summary>Null for the leader.</summary>
    public string? RankId { get; set; }

    public UserData UserData { get; init; } = new();
    public GuildMemberInfo AdditionalFields { get; init; } = new(0);
    public DateTime? LastLogin { get; init; }
    public Dictionary<BadgeType, int>? GuildBadges { get; init; }
}

/// <summary>What a member has donated to the guild's quests in all.</summary>
public sealed record GuildMemberInfo(int Donations);

/// <summary>A named set of rights.</summary>
public sealed class GuildRank
{
    public const string CoLeader = "guild_rank_coleader", Member = "guild_rank_member";

    public string Id { get; init; } = "";
    public int Icon { get; init; }

    /// <summary>A translation key if the rank is protected.</summary>
    public string Name { get; set; } = "";

    /// <summary>Whether every guild has it, and none can change it.</summary>
    public bool Protected { get; init; }

    /// <summary>Whether new members get it.</summary>
    public bool Default { get; init; }

    /// <summary>The rights as they travel. A name that is no right cannot be read.</summary>
    public string[] Rights
    {
        get => [.. MemberRights.Select(right => $"{right}")];
        set => MemberRights = [.. value.Select(name => GuildRules.Named<MemberRight>(name) ?? throw Unknown(name))];
    }

    [JsonIgnore]
    public List<MemberRight> MemberRights { get; set; } = [];

    public GuildRank Copy() => new() { Id = Id, Icon = Icon, Name = Name, Protected = Protected, Default = Default, Rights = Rights };

    private static JsonSerializationException Unknown(string name) => new($"There is no right \"{name}\".");
}

/// <summary>What a rank may allow. Each name is also a translation key.</summary>
public enum MemberRight
{
    manage_applications,
    manage_ranks,
    manage_members,
    remove_member,
    add_news,
    start_quests,
    use_guildchat,
    edit_guild,
}

/// <summary>A player's application to a guild, or a guild's invitation of a player.</summary>
public sealed class GuildApplication
{
    public string Id { get; init; } = "";
    public string UserId { get; init; } = "";
    public UserData UserData { get; init; } = new();
    public string? InvitedBy { get; init; }
    public string? InvitedByUserName { get; init; }
    public string? Created { get; init; }
    public Guild? Guild { get; set; }
    public string GuildId { get; init; } = "";

    [JsonIgnore]
    public bool IsInvitation => !string.IsNullOrEmpty(InvitedBy);

    /// <summary>Whether that answer is the guild's to give. Whoever sent it revokes; the other side decides.</summary>
    public bool IsGuildsTo(ApplicationState state) => IsInvitation == (state == ApplicationState.revoke);
}

/// <summary>What becomes of an application or an invitation.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum ApplicationState { decline, accept, revoke }
