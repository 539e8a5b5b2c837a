using Fernhollow.Model.Core;

namespace Fernhollow.Model.Guild.Config;

/// <summary>One level of a guild.</summary>
public sealed class DataGuildLevels
{
    public int Id { get; init; }
    public int Level { get; init; }
    public int NeededLevelUpExperience { get; init; }
    public int MemberSlots { get; init; }
}

/// <summary>The price of another member slot, by the slots bought so far.</summary>
public sealed class DataGuildMemberIncreasePrices
{
    public int Id { get; init; }
    public int MemberSlots { get; init; }
    public int UpgradePrice { get; init; }
    public int UpgradeCurrency { get; init; }
}

/// <summary>The price of another rank, by the ranks there are.</summary>
public sealed class DataGuildRankIncreasePrices
{
    public int Id { get; init; }
    public int RankSlots { get; init; }
    public int UpgradePrice { get; init; }
    public int UpgradeCurrency { get; init; }
}

/// <summary>A background colour and its premium price.</summary>
public sealed class DataGuildBackgrounds
{
    public int Id { get; init; }
    public int Price { get; init; }
    public string Color { get; init; } = "";
}

/// <summary>A trophy that a guild can win.</summary>
public sealed class DataGuildTrophies
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public string Image { get; init; } = "";
}

/// <summary>A sprite that the emblem editor offers.</summary>
public sealed class DataGuildLogoPart
{
    public int Id { get; init; }
    public GuildLogoCategory Category { get; init; }
    public string SpriteName { get; init; } = "";
    public SpriteAtlasName SpriteAtlasName { get; init; }
}
