/*
 * Declares the endpoints for guild management: the guild itself, applications, members, ranks,
 * news, chat, bank and trophies. Each is one shared object that ties a request type and an answer
 * type to a path, followed by the names of the request properties that go into the signature.
 * Calls without such a name are given the path alone.
 */
using Fernhollow.Model.Core;

namespace Fernhollow.Model.Guild;

/// <summary>The calls of the guild. Most are signed over the guild's id.</summary>
public static partial class ApiCalls_Guild
{
    /// <summary>
    /// A constant rather than a static field, because the class is partial and the order in which
    /// static fields of different files are set is not defined. It comes from GuildIdData, yet
    /// serves other request types as well, so their property must keep the same name.
    /// </summary>
    private const string GuildId = nameof(GuildIdData.GuildId);

    /// <summary>
    /// A guild being founded has no id yet, so the name and description stand in its place; tag,
    /// application and logo are not listed.
    /// </summary>
    public static readonly Call<GuildCreateData, Guild> GuildCreate =
        new("api/guild/create", nameof(GuildCreateData.Name), nameof(GuildCreateData.Description));
    public static readonly Call<GuildIdData, None> GuildDelete = new("api/guild/delete", GuildId);
    public static readonly Call<GuildIdData, Guild> GuildLoad = new("api/guild/load", GuildId);
    /// <summary>
    /// Description, Application and NewLeader may each be null, so that one edit need not carry all
    /// three.
    /// </summary>
    public static readonly Call<GuildEditData, Guild> GuildEdit = new("api/guild/edit", GuildId) { OmitsNulls = true };
    public static readonly Call<GuildEditBuyData, Guild> GuildEditBuy = new("api/guild/buy/edit", GuildId);
    /// <summary>
    /// The request holds only the level and no guild id, so the level is what gets named.
    /// </summary>
    public static readonly Call<BuyQuestBoostRequestData, Guild> GuildBuyQuestBoost =
        new("api/guild/questboost/buy", nameof(BuyQuestBoostRequestData.Level));
    public static readonly Call<None, GuildOverviewResponseData> GuildOverview = new("api/user/guild/load/full");
    /// <summary>
    /// The type is written with its namespace because plain GuildSearch inside nameof would mean
    /// this field, whose type is Call, and not the record that has Search.
    /// </summary>
    public static readonly Call<GuildSearch, GuildsData> GuildSearch = new("api/guild/search", nameof(Model.Guild.GuildSearch.Search));
    public static readonly Call<None, GuildsData> GuildTop = new("api/guild/top") { IsRefresh = true };

    public static readonly Call<GuildIdData, GuildApplicationsData> GuildApplicationLoad = new("api/guild/application/load", GuildId);
    public static readonly Call<GuildApplicationAddData, GuildApplication> GuildApplicationAdd = new("api/guild/application/add", GuildId);
    /// <summary>
    /// The application's id is named here, since the request has no guild id.
    /// </summary>
    public static readonly Call<GuildApplicationConfirmData, None> GuildApplicationConfirm =
        new("api/guild/application/confirm", nameof(GuildApplicationConfirmData.ApplicationId));

    public static readonly Call<GuildLoadMemberData, GuildLoadMemberResponseData> GuildLoadMember = new("api/guild/member/load", GuildId);
    public static readonly Call<GuildApplicationAddData, GuildLoadMemberResponseData> GuildRemoveMember =
        new("api/guild/member/remove", GuildId);
    public static readonly Call<GuildEditMemberData, GuildLoadMemberResponseData> GuildEditMember = new("api/guild/member/edit", GuildId);
    public static readonly Call<GuildIdData, GuildIncreaseMeberSlotsResponseData> GuildIncreaseMemberSlots =
        new("api/guild/member/increase", GuildId);

    public static readonly Call<GuildIdData, GuildLoadRanks> GuildRankLoad = new("api/guild/rank/load", GuildId);
    public static readonly Call<GuildAddRankData, GuildLoadRanks> GuildRankAdd = new("api/guild/rank/add", GuildId);
    public static readonly Call<GuildEditRankData, GuildLoadRanks> GuildRankEdit = new("api/guild/rank/edit", GuildId);
    /// <summary>
    /// Answers with None, whereas adding and editing a rank answer with the list of ranks.
    /// </summary>
    public static readonly Call<GuildRemoveRankData, None> GuildRankRemove = new("api/guild/rank/remove", GuildId);
    public static readonly Call<GuildIdData, GuildIncreaseRankSlotsResponseData> GuildIncreaseRankSlots =
        new("api/guild/rank/increase", GuildId);

    public static readonly Call<GuildIdData, GuildNewsResponseData> GuildNewsLoad = new("api/guild/news/load", GuildId);
    public static readonly Call<GuildIdData, GuildNewsResponseData> GuildNewsFeed = new("api/guild/news/newsfeed", GuildId);
    public static readonly Call<GuildAddNewsData, GuildAddNewsResponseData> GuildNewsAdd = new("api/guild/news/add", GuildId);
    public static readonly Call<GuildIdData, GuildChatData> GuildChatLoad = new("api/guild/chat/load", GuildId);
    public static readonly Call<GuildMessageSendData, None> GuildChatSend = new("api/guild/chat/send", GuildId);

    public static readonly Call<GuildDonateBankData, GuildDonateBankResponseData> GuildDonateBank = new("api/guild/bank/donate", GuildId);
    public static readonly Call<GuildBankDonationsData, GuildDonationsBankResponseData> GuildBankDonations =
        new("api/guild/bank/donations", GuildId);
    public static readonly Call<GuildIdData, GuildTrophyResponseData> GuildTrophiesGet = new("api/guild/trophies/get");
    public static readonly Call<GuildIdData, GuildTrophyResponseData> GuildTrophiesView = new("api/guild/trophies/view");
}
