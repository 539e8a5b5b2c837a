using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>Emblems, ranks, rights, news and trophies of guilds.</summary>
internal sealed class GuildNeeds : DataNeeds
{
    protected override IEnumerable<string> Texts =>
    [
        GuildRank.CoLeader,
        GuildRank.Member,
    ];

    protected override IEnumerable<string> Sprites =>
    [
        .. Config.GuildLogoParts.Values.Select(part => $"{part.SpriteAtlasName}/{part.SpriteName}"),
        .. Config.GuildLogoParts.Values.Where(part => part.Category == GuildLogoCategory.Border)
            .Select(part => $"{part.SpriteAtlasName}/{part.SpriteName}_mask"),
        .. Config.GuildContestRanks.Keys.Select(id => $"GuildAtlas/Rank_{id}"),
    ];
}
