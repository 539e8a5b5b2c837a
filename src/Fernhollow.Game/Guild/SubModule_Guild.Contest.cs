/*
 * Sends the contest requests of the guild module and books their results on the local stock and
 * bank. Loading the board replaces GuildContest. Donating, buying a field and placing or removing
 * a booster go through PostMove and do not change GuildContest here; they hand their result to the
 * caller's done callback.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Game.Guild;

// The contest board. A move on it calls back with what was booked; a refused one raises the one fail event.
public sealed partial class SubModule_Guild
{
    public event Action? OnGuildContestOverview, OnGuildContestOverviewFail;
    public event Action<string>? OnGuildContestMoveFail;

    /// <summary>The board as last loaded, with the player's own moves since.</summary>
    public GuildContestOverviewResponseData? GuildContest { get; private set; }

    public void LoadGuildContestOverview(int contestId, Action? loaded = null) => Post(
        ApiCalls_Guild.GuildContestOverview, new(OwnGuild.Id, contestId),
        answer =>
        {
            // Stored before the event and the loaded callback run, so that both can read the new
            // board.
            GuildContest = answer;
            OnGuildContestOverview?.Invoke();
            loaded?.Invoke();
        },
        _ => OnGuildContestOverviewFail?.Invoke());

    public void CollectGuildContestRewards(int contestId)
    {
        // Cleared as the request goes out, so the flag is already false while the answer is
        // awaited.
        ContestRewardsAvailable = false;
        Post(
            ApiCalls_Guild.GuildContestCollectRewards, new(OwnGuild.Id, contestId),
            answer => PlayerManager.Instance.AddRewards(answer.Rewards.Rewards().ConvertAll(RewardData.Of)));
    }

    /// <param name="done">Is told how much of the amount the field took.</param>
    public void DonateContest(int contestId, int fieldId, DataGuildContestField kind, int amount, Action<int> done)
    {
        Backend.SendFieldBulks();
        PostMove(ApiCalls_Guild.GuildContestDonate, new(OwnGuild.Id, contestId, amount, kind.TypeName(), fieldId), answer =>
        {
            // The field may take less than was offered, so the stock is charged by the answer: of
            // 50 offered and 30 taken, 30 leave the stock and done gets 30.
            Owners.All.Take(kind.Need(answer.Amount));
            done(answer.Amount);
        });
    }

    public void BuyContestField(int contestId, int fieldId, int price, Action done) =>
        PostMove(ApiCalls_Guild.GuildContestFieldBuy, new(OwnGuild.Id, contestId, fieldId), _ =>
        {
            // The request carries no price, so the local bank is lowered by the caller's figure:
            // 500 less 200 leaves 300 without loading the guild again. Skipped if the guild is
            // gone by the time the answer comes.
            Guild?.Bank[GuildRecord.Currencies][CurrencyIds.Premium] -= price;
            done();
        });

    /// <param name="done">Is told the booster's factor.</param>
    public void PlaceContestBooster(int contestId, int fieldId, GuildContestFieldType kind, int helperId, Action<float> done)
    {
        switch (kind)
        {
            case GuildContestFieldType.Dwarf:
                PostMove(ApiCalls_Guild.GuildContestDwarfPlace, new(OwnGuild.Id, contestId, helperId, fieldId), Placed);
                break;
            case GuildContestFieldType.Bee:
                PostMove(ApiCalls_Guild.GuildContestBeePlace, new(OwnGuild.Id, contestId, helperId, fieldId), Placed);
                break;
            // Kinds other than Dwarf and Bee end here and in the last arm of RemoveContestBooster,
            // so a new kind of booster needs a case in both.
            default:
                PostMove(ApiCalls_Guild.GuildContestSnailPlace, new(OwnGuild.Id, contestId, helperId, fieldId), Placed);
                break;
        }

        void Placed(GuildContestPlaceBoosterResponseData answer) => done(answer.BoostValue);
    }

    public void RemoveContestBooster(int contestId, int fieldId, GuildContestFieldType kind, Action done) => PostMove(
        kind switch
        {
            GuildContestFieldType.Dwarf => ApiCalls_Guild.GuildContestDwarfRemove,
            GuildContestFieldType.Bee => ApiCalls_Guild.GuildContestBeeRemove,
            _ => ApiCalls_Guild.GuildContestSnailRemove,
        },
        new(OwnGuild.Id, contestId, fieldId), _ => done());

    /// <summary>
    /// On a refusal answered is not called, so a screen that waits on done must listen to
    /// OnGuildContestMoveFail as well.
    /// </summary>
    private void PostMove<TRequest, TAnswer>(Call<TRequest, TAnswer> call, TRequest request, Action<TAnswer> answered)
        where TRequest : class
        where TAnswer : class => Post(call, request, answered, error => OnGuildContestMoveFail?.Invoke(error));
}
