/*
 * Serves the guild's shared news, chat, bank and trophies. Handlers reach the guild through
 * MemberOf, which is given a right where chat or the writing of news needs one, and typed text is
 * cleaned before it is stored. Say is the common way into the chat for players' requests and for
 * the neighbours' chatting habit. Find lets a chat line be reported.
 */
using Fernhollow.Model.Guild;
using Fernhollow.Server.Community.People;
using static Fernhollow.Model.Guild.ApiCalls_Guild;

namespace Fernhollow.Server.Guild;

/// <summary>What the members share from day to day: news, chat, bank and trophies.</summary>
internal sealed class GuildLifeFeature : ServerFeature, IReportable
{
    public string ContentType => "guild_chat";

    public override void Map(Routes routes)
    {
        routes.Map(GuildNewsLoad, News);
        routes.Map(GuildNewsFeed, News);
        routes.Map(GuildNewsAdd, AddNews);
        routes.Map(GuildChatLoad, (player, request) => new(player.MemberOf(request.GuildId, MemberRight.use_guildchat).Messages));
        routes.Map(GuildChatSend, (player, request) => Say(player, request.GuildId, request.Message));
        routes.Map(GuildDonateBank, Donate);
        routes.Map(GuildBankDonations, (player, request) => new(player.MemberOf(request.GuildId).Deposits()));
        routes.Map(GuildTrophiesGet, Trophies);
        routes.Map(GuildTrophiesView, Trophies);
    }

    /// <summary>
    /// Gives null unless the reader may read this guild's chat, the line is found there and
    /// somebody else wrote it, so nobody can report their own line.
    /// </summary>
    public Reported? Find(Player reader, string contentId) =>
        reader.OwnGuild is { } guild && guild.Allows(reader.Id, MemberRight.use_guildchat)
        && guild.FindLine(contentId) is { } found && found.UserId != reader.Id
            ? new(found.UserId, found.Message)
            : null;

    public static void Say(Player player, string guildId, string text)
    {
        var guild = player.MemberOf(guildId, MemberRight.use_guildchat);
        var line = TypedText.Line(text, GuildRules.LongestMessage);
        // The flood check comes before AddMessage, so a refused line is not added.
        Refuse.If(guild.IsFlooding(player), "guild_chat_too_fast");
        guild.AddMessage(player, line);
    }

    private static GuildNewsResponseData News(Player player, GuildIdData request) => new(player.MemberOf(request.GuildId).News);

    private static GuildAddNewsResponseData AddNews(Player player, GuildAddNewsData request)
    {
        var guild = player.MemberOf(request.GuildId, MemberRight.add_news);
        Refuse.With(GuildRules.CheckNews(request.Title, request.Content));
        // CheckNews has judged the text as it was sent; what is stored is the cleaned form, with
        // the title as a single line and the content as paragraphs.
        var written = new GuildNewsData
        {
            Title = TypedText.Line(request.Title, GuildRules.LongestNewsTitle),
            Content = TypedText.Paragraphs(request.Content, GuildRules.LongestNews),
        };
        return new(guild.AddNews(GuildNewsType.news, written, about: player));
    }

    private static GuildDonateBankResponseData Donate(Player player, GuildDonateBankData request)
    {
        var guild = player.MemberOf(request.GuildId);
        guild.Deposit(player, request.Currency, request.Amount);
        // Counted after the deposit, so that one which throws earns no deed. Other currencies
        // reach the bank without counting.
        if (request.Currency == CurrencyIds.Premium)
        {
            player.Count(Deed.GuildPremiumDonated, request.Amount);
        }

        return new(guild.Bank);
    }

    private static GuildTrophyResponseData Trophies(Player player, GuildIdData request)
    {
        var trophies = player.MemberOf(request.GuildId).Charter.Trophies;
        return new([.. trophies], trophies.Count);
    }
}
