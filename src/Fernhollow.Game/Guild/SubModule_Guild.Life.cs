/*
 * Talks to the server about the guild's news, chat, bank and trophies, and keeps local copies of
 * the feed, the chat and the trophies. Each call hands Post a request and two handlers: on success
 * any held copy is updated before the event fires, so listeners read the new state; on failure
 * only the matching Fail event fires. Calls built on OwnId or OwnGuild throw when the player has
 * no guild.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild;

// News, chat, bank and trophies.
public sealed partial class SubModule_Guild
{
    public event Action<GuildNews>? OnAddNews;
    public event Action<List<GuildNews>>? OnNewsfeed, OnLoadNews;
    public event Action<string>? OnAddNewsFail, OnNewsfeedFail, OnLoadNewsFail;

    public event Action? OnLoadGuildChat, OnSendGuildMessage;
    public event Action<string>? OnLoadGuildChatFail, OnSendGuildMessageFail;

    public event Action? OnDonateGuildBank;
    public event Action<Dictionary<string, Dictionary<int, int>>>? OnDonationsGuildBank;
    public event Action<string>? OnDonateGuildBankFail, OnDonationsGuildBankFail;

    public event Action<GuildTrophyResponseData>? OnGetTrophies, OnViewTrophies;
    public event Action<string>? OnGetTrophiesFail, OnViewTrophiesFail;

    /// <summary>Newest first.</summary>
    public List<GuildNews> GuildNewsFeed { get; private set; } = [];

    /// <summary>Newest first.</summary>
    public List<GuildMessage> GuildChatMessages { get; private set; } = [];

    public GuildTrophyData[] GuildTrophies { get; private set; } = [];

    /// <summary>
    /// A fault found by CheckNews goes to OnAddNewsFail and to the player through Passes, and
    /// nothing is posted.
    /// </summary>
    public void AddNews(string title, string content)
    {
        if (Passes(GuildRules.CheckNews(title, content), OnAddNewsFail))
        {
            Post(
                ApiCalls_Guild.GuildNewsAdd, new(title, content, OwnGuild.Id),
                answer =>
                {
                    // The entry is the server's own, not one built from the arguments; index 0
                    // keeps the feed newest first.
                    GuildNewsFeed.Insert(0, answer.News);
                    OnAddNews?.Invoke(answer.News);
                },
                error => OnAddNewsFail?.Invoke(error));
        }
    }

    public void LoadNewsfeed() => Post(
        ApiCalls_Guild.GuildNewsFeed, OwnId,
        answer =>
        {
            GuildNewsFeed = answer.News;
            // Listeners get the very list that is held, so a later AddNews also shows up in
            // theirs.
            OnNewsfeed?.Invoke(answer.News);
        },
        error => OnNewsfeedFail?.Invoke(error));

    /// <summary>
    /// Leaves GuildNewsFeed alone; the list reaches listeners only through the event.
    /// </summary>
    public void LoadNews(string guildId) =>
        Post(ApiCalls_Guild.GuildNewsLoad, new(guildId), answer => OnLoadNews?.Invoke(answer.News), error => OnLoadNewsFail?.Invoke(error));

    public void LoadGuildChat() => Post(
        ApiCalls_Guild.GuildChatLoad, OwnId,
        answer =>
        {
            GuildChatMessages = answer.Messages;
            OnLoadGuildChat?.Invoke();
        },
        error => OnLoadGuildChatFail?.Invoke(error));

    public void SendGuildMessage(string message, string guildId) => Post(
        ApiCalls_Guild.GuildChatSend, new(message, guildId),
        _ =>
        {
            // Added only once the server has accepted it, so a failed message never shows in the
            // chat.
            GuildChatMessages.Insert(0, OwnMessage(message));
            OnSendGuildMessage?.Invoke();
        },
        error => OnSendGuildMessageFail?.Invoke(error));

    /// <summary>A line of the player's as the chat shows it until it is loaded again.</summary>
    public GuildMessage OwnMessage(string text) =>
        new(null, new UserData { UserName = User.UserName, EquippedAvatar = User.EquippedAvatar }, User.Id, text, FernDateTime.UtcNow);

    public void GuildBankDonate(int currency, int amount)
    {
        // The server must have seen the garden's earnings before it checks the purse.
        Backend.SendFieldBulks();
        Post(
            ApiCalls_Guild.GuildDonateBank, new(currency, amount, OwnGuild.Id),
            answer =>
            {
                // The player may have lost the guild while the call ran; the assignment is then
                // skipped, but the purse below is still charged.
                Guild?.Bank = answer.Bank;
                // The bank is replaced by the server's total, while the purse drops by the amount
                // sent: a gift of 50 takes 50 here.
                Backend.SubModulePlayer.RemoveCurrency(currency, amount);
                OnDonateGuildBank?.Invoke();
            },
            error => OnDonateGuildBankFail?.Invoke(error));
    }

    public void GuildBankDonations() => Post(
        ApiCalls_Guild.GuildBankDonations, new(OwnGuild.Id),
        answer => OnDonationsGuildBank?.Invoke(answer.Donations),
        error => OnDonationsGuildBankFail?.Invoke(error));

    public void LoadTrophies() => Post(
        ApiCalls_Guild.GuildTrophiesGet, OwnId,
        answer =>
        {
            GuildTrophies = answer.Trophies;
            OnGetTrophies?.Invoke(answer);
        },
        error => OnGetTrophiesFail?.Invoke(error));

    /// <summary>
    /// Unlike LoadTrophies this keeps nothing; GuildTrophies stays as it was.
    /// </summary>
    public void ViewTrophies() =>
        Post(ApiCalls_Guild.GuildTrophiesView, OwnId, answer => OnViewTrophies?.Invoke(answer), error => OnViewTrophiesFail?.Invoke(error));
}
