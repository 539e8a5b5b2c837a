/*
 * Declares the requests that change or read the player's own account, each a Call with its path,
 * payload and answer types and signed members.
 */
namespace Fernhollow.Model.Core;

/// <summary>The calls about the player's own account.</summary>
public static class ApiCalls_Player
{
    public static readonly Call<UserNameData, None> UpdateUserName =
        new("api/user/update/username/buy", nameof(UserNameData.UserName)) { OmitsNulls = true };

    /// <summary>
    /// Names no signed member, so the player's id is signed; blobs left null do not appear in the
    /// payload at all.
    /// </summary>
    public static readonly Call<BlobData, None> UpdateBlobs = new("api/user/update/blobs") { OmitsNulls = true };

    public static readonly Call<SettingsData, None> UpdateSettings =
        new("api/user/update/settings", nameof(SettingsData.Settings)) { OmitsNulls = true };

    /// <summary>
    /// Only the offer's id travels as the signed member, so a signature tells apart offers, not
    /// prices or amounts.
    /// </summary>
    public static readonly Call<CurrencyExchangeRequestData, None> CurrencyExchange =
        new("api/user/exchange", nameof(CurrencyExchangeRequestData.OfferId));

    public static readonly Call<EditAvatarRequestData, GetAndEditAvatarResponseData> EditAvatar = new("api/user/avatar/edit");
    public static readonly Call<RewardRequestData, None> Reward = new("api/user/reward", nameof(RewardRequestData.RewardId));
    public static readonly Call<None, AchievementOverviewResponseData> AchievementOverview = new("api/achievement/overview");

    public static readonly Call<AchievementCollectRequestData, AchievementCollectResponseData> AchievementCollect =
        new("api/achievement/collect", nameof(AchievementCollectRequestData.AchievementId));
}
