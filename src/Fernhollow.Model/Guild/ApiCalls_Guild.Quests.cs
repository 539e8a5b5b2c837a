/*
 * Declares the endpoints for guild quests and the contest board, each as one shared object that
 * ties a request type and an answer type to a path. Quest calls and calls on a contest as a whole
 * pass the GuildId constant of the same class; calls on a single board field pass FieldId instead.
 */
using Fernhollow.Model.Core;

namespace Fernhollow.Model.Guild;

// The calls of the quests and of the contest board.
public static partial class ApiCalls_Guild
{
    /// <summary>
    /// Taken from one request type but passed for the donate and place requests too. To the
    /// compiler it is plain text, so renaming the property in one of those types alone would go
    /// unnoticed here.
    /// </summary>
    private const string FieldId = nameof(GuildContestFieldRequestData.FieldId);

    public static readonly Call<GuildIdData, GuildLoadQuestResponseData> GuildQuestLoad = new("api/guild/quest/load", GuildId);
    public static readonly Call<GuildStartQuestData, GuildStartQuestResponseData> GuildQuestStart = new("api/guild/quest/start", GuildId);
    public static readonly Call<GuildDonateQuestData, GuildDonationQuestResponseData> GuildQuestDonate =
        new("api/guild/quest/donate", GuildId);
    public static readonly Call<GuildQuestCollectRewardData, GuildQuestShare> GuildCollectReward =
        new("api/guild/quest/rewards/collect", GuildId);
    public static readonly Call<GuildIdData, GuildLoadDonationMemberResponseData> GuildMemberDonations =
        new("api/guild/member/donations", GuildId);

    public static readonly Call<GuildContestBaseRequestData, GuildContestOverviewResponseData> GuildContestOverview =
        new("api/guild/contest/overview", GuildId);
    public static readonly Call<GuildContestBaseRequestData, GuildContestCollectRewardsResponseData> GuildContestCollectRewards =
        new("api/guild/contest/collect/rewards", GuildId);
    public static readonly Call<GuildContestDonateRequestData, GuildContestDonateResponseData> GuildContestDonate =
        new("api/guild/contest/donate", FieldId);
    public static readonly Call<GuildContestFieldRequestData, None> GuildContestFieldBuy = new("api/guild/contest/field/buy", FieldId);

    public static readonly Call<GuildContestDwarfPlaceRequestData, GuildContestPlaceBoosterResponseData> GuildContestDwarfPlace =
        new("api/guild/contest/dwarf/place", FieldId);
    public static readonly Call<GuildContestBeePlaceRequestData, GuildContestPlaceBoosterResponseData> GuildContestBeePlace =
        new("api/guild/contest/bee/place", FieldId);
    public static readonly Call<GuildContestSnailPlaceRequestData, GuildContestPlaceBoosterResponseData> GuildContestSnailPlace =
        new("api/guild/contest/snail/place", FieldId);
    /// <summary>
    /// Removing a booster uses the same request type as buying a field, so only the path tells
    /// dwarf, bee and snail apart.
    /// </summary>
    public static readonly Call<GuildContestFieldRequestData, None>
        GuildContestDwarfRemove = new("api/guild/contest/dwarf/remove", FieldId),
        GuildContestBeeRemove = new("api/guild/contest/bee/remove", FieldId),
        GuildContestSnailRemove = new("api/guild/contest/snail/remove", FieldId);
}
