using Fernhollow.Model.Quests;

namespace Fernhollow.Server.Quests;

/// <summary>Pays the Baron's wager only to a player who has earned its coins since the quest that brings it.</summary>
/// <remarks>Only the client knows when the wager was accepted and when its clock stood still, so this count is never the lower.</remarks>
internal sealed class TimeChallengeFeature : ServerFeature
{
    public override void Map(Routes routes) { }

    public override void OnEarned(Player player, int currency, long amount)
    {
        if (currency == CurrencyIds.Money && !HasWon(player) && player.HasFinished(TimeChallengeRules.NeededQuestId))
        {
            player.Quests.WagerCoins += amount;
        }
    }

    public override void OnCustomRewardClaim(Player player, int rewardId) =>
        Refuse.If(rewardId == TimeChallengeRules.CustomRewardId && !HasWon(player), Errors.NotAvailable);

    private static bool HasWon(Player player) => player.Quests.WagerCoins >= TimeChallengeRules.NeededCoins;
}
