/*
 * Declares the path, payload and answer types and signed members of requests such as loading,
 * donating and account transfer. Call.SignedText joins the JSON texts of the members named after
 * the path, in that order. A named member that is missing from the payload counts as the text
 * null, so the names must match the payload's keys.
 */
namespace Fernhollow.Model.Core;

/// <summary>The calls that belong to no single feature.</summary>
public static class ApiCalls
{
    /// <summary>
    /// A bare path like the next one, with no payload type or signed members declared for it here.
    /// </summary>
    public const string Alive = "api/alive";
    public const string CreateUser = "api/user/create";

    public static readonly Call<None, User> Load = new("api/user/load");
    public static readonly Call<None, None> DeleteUser = new("api/user/delete");
    public static readonly Call<UserSearch, FoundUser> SearchUser = new("api/user/search", nameof(UserSearch.Search));

    public static readonly Call<UserBlobData, SearchedUser> UserInfo =
        new("api/user/info", nameof(UserBlobData.UserId)) { OmitsNulls = true };

    /// <summary>
    /// The order of the names is part of the signature: as plain numbers, amount 5 and target 12
    /// sign as 512, the reverse as 125.
    /// </summary>
    public static readonly Call<DonateRequestData, DonateResponseData> Donate =
        new("api/donate", nameof(DonateRequestData.Amount), nameof(DonateRequestData.Target));

    public static readonly Call<DonateInstantRequestData, DonateResponseData> CompleteDonate =
        new("api/instant", nameof(DonateInstantRequestData.Target), nameof(DonateInstantRequestData.Level));

    public static readonly Call<ReportContentRequestData, ReportContentResponseData> ReportContent =
        new("api/contentreport/submit", nameof(ReportContentRequestData.ContentId));

    public static readonly Call<None, GetTransferCodeResponse> GetTransferCode = new("api/transfer/get/code");

    public static readonly Call<TransferAccountRequestData, TransferAccountResponseData> TransferUser =
        new("api/transfer/user", nameof(TransferAccountRequestData.TransferCode));

    public static readonly Call<None, Guild.Guild> LoadUserGuild = new("api/user/guild/load");
    public static readonly Call<None, Guild.GuildApplicationsData> LoadUserGuildRequests =
        new("api/user/guild/requests") { IsRefresh = true };

    // These two paths do end in a blank.
    public static readonly Call<None, None> Tutorial = new("api/user/tutorial ");
    public static readonly Call<AdMobCheatRequestData, None> AdmobCheat = new("api/admob/cheat ");
}
