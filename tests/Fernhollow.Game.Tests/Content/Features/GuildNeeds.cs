/*
 * Builds guild texts and sprites from enumerations, a few constants and the configuration's
 * currency, quest, trophy, rank and emblem rows.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>Emblems, ranks, rights, news and trophies of guilds.</summary>
internal sealed class GuildNeeds : DataNeeds
{
    /// <summary>
    /// The two-argument SelectMany pairs every question with every text, so send alone yields four
    /// keys, from popup_guild_guild_application_send_header to its decline. The news member is left
    /// out by name. A bank currency is cast to CurrenciesEnum so that its key carries the member's
    /// name; an undefined value would show as a number.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        GuildRank.CoLeader,
        GuildRank.Member,
        GuildContestReward.Sent,
        .. Enum.GetNames<MemberRight>().Concat(Enum.GetNames<GuildNewsType>().Except([nameof(GuildNewsType.news)]))
            .SelectMany(name => (string[])[name, $"{name}_description"]),
        .. Enum.GetNames<ApplicationState>().Append("send").SelectMany(
            _ => (string[])["header", "description", "accept", "decline"],
            (question, text) => $"popup_guild_guild_application_{question}_{text}"),
        .. Config.GuildBankCurrencies.Select(currency => $"Description_NotEnough_GuildBank_{(CurrenciesEnum)currency}"),
        .. Config.GuildQuests.Values.SelectMany(
            _ => (string[])["QuestDefaultName", "QuestDefaultText", "Guild_Quest_Random_Name"],
            (quest, text) => $"{text}_{quest.RandomQuestText}"),
        .. Config.GuildTrophies.Values.Select(trophy => $"Guild_Trophy_{trophy.Name}"),
    ];

    /// <summary>
    /// Border parts need a second sprite ending in _mask beside their own.
    /// </summary>
    protected override IEnumerable<string> Sprites =>
    [
        .. Config.GuildLogoParts.Values.Select(part => $"{part.SpriteAtlasName}/{part.SpriteName}"),
        .. Config.GuildLogoParts.Values.Where(part => part.Category == GuildLogoCategory.Border)
            .Select(part => $"{part.SpriteAtlasName}/{part.SpriteName}_mask"),
        .. Config.GuildTrophies.Values.Select(trophy => $"GuildTrophyIcon/{trophy.Image}"),
        .. Config.GuildContestRanks.Keys.Select(id => $"GuildAtlas/Rank_{id}"),
    ];
}
