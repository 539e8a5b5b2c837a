using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Fernhollow.Model.Guild;

/// <summary>A guild as one player sees it. Only its members are told the bank.</summary>
public sealed class Guild
{
    /// <summary>The kind of holding under which the bank keeps its currencies.</summary>
    public const string Currencies = "currencies";

    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public string Tag { get; set; } = "";
    public string Description { get; set; } = "";
    public int MemberCount { get; set; }
    public int AdditionalMemberSlots { get; set; }
    public int BaseMemberSlots { get; set; }
    public int ContestPoints { get; set; }
    public ApplicationType? Application { get; set; }
    public GuildLogoData Logo { get; set; } = new();

    /// <summary>The player's own rank. The leader has none, and holds every right.</summary>
    public string? RankId { get; set; }

    /// <summary>How many ranks of its own making the guild may have.</summary>
    public int? RankCount { get; set; }

    public string? LeaderId { get; set; }
    public Dictionary<string, Dictionary<int, int>> Bank { get; set; } = [];
    public int Experience { get; set; }
    public int BackgroundColor { get; set; }
    public int[] UnlockedBackgroundColors { get; set; } = [];
    public GuildQuestBoostData? QuestBoost { get; set; }

    [JsonIgnore]
    public int Size => AdditionalMemberSlots + BaseMemberSlots;

    [JsonIgnore]
    public bool IsFull => MemberCount >= Size;

    public int InBank(int id, string kind = Currencies) => Bank.GetValueOrDefault(kind)?.GetValueOrDefault(id) ?? 0;

    /// <summary>The level of the quest boost, which is 0 once it has run out.</summary>
    public int BoostLevel(DateTime now) => QuestBoost?.End >= now ? QuestBoost.Level : 0;
}

/// <summary>An emblem, as the ids of its three parts.</summary>
public sealed record GuildLogoData
{
    public int Border { get; init; } = 2;
    public int Background { get; init; } = 1;
    public int Main { get; init; } = 3;

    public int Part(GuildLogoCategory category) => category switch
    {
        GuildLogoCategory.Main => Main,
        GuildLogoCategory.Border => Border,
        _ => Background,
    };

    public GuildLogoData WithPart(GuildLogoCategory category, int id) => category switch
    {
        GuildLogoCategory.Main => this with { Main = id },
        GuildLogoCategory.Border => this with { Border = id },
        _ => this with { Background = id },
    };
}

/// <summary>A bought boost on the guild's quests.</summary>
public sealed record GuildQuestBoostData(int Level, DateTime End);

/// <summary>How players join a guild.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum ApplicationType
{
    /// <summary>They apply and wait for an answer.</summary>
    on,

    /// <summary>By invitation only.</summary>
    off,

    /// <summary>At once.</summary>
    open,
}
