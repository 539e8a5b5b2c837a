/*
 * Converts and hands out currency and goods through three independent calls, each with its own
 * gate. An exchange depends on the player's level and on whether the offer is open, a custom
 * reward on not having been claimed before, and a grant on the server's developer mode. Each
 * handler passes its gate before it touches the wallet or grants anything.
 */
using System.Net;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Quests;

namespace Fernhollow.Server.Core.Features;

/// <summary>The ways to currency that belong to no other feature: exchanges, custom rewards and a developer's grants.</summary>
internal sealed class BankFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Player.CurrencyExchange, Exchange);
        routes.Map(ApiCalls_Player.Reward, ClaimReward);
        routes.Map(ApiCalls_Dev.Cheat, Cheat);
    }

    // Open before the bank is: a player who lacks coins is led here at any level.
    private static void Exchange(Player player, CurrencyExchangeRequestData request)
    {
        var offer = player.Config.CurrencyExchange.Known(request.OfferId);
        // Both bounds are inclusive: an offer for levels 5 to 10 refuses 4 and 11.
        Refuse.If(player.User.Level < offer.MinLevel || player.User.Level > offer.MaxLevel, Errors.NotAvailable);
        Refuse.Unless(player.Config.IsExchangeOpen(offer.Id, player.Quests.Lines.Values), Errors.NotAvailable);
        player.Wallet.Pay(offer.SourceCurrency, offer.Price);
        // Paying comes first, so a payment that throws adds nothing.
        player.Wallet.Add(offer.TargetCurrency, Prices.WithExchangeBonus(offer.TargetAmount, offer.Bonus));
    }

    private static void ClaimReward(Player player, RewardRequestData request)
    {
        var reward = player.Config.CustomRewards.Known(request.RewardId);
        Refuse.If(player.User.Rewards.Contains(request.RewardId), Errors.AlreadyRewarded);
        player.Session.Features.Tell(feature => feature.OnCustomRewardClaim(player, reward.Id));
        // This entry is what makes the check above refuse a second claim.
        player.User.Rewards.Add(request.RewardId);
        player.Grant(reward.Rewards());
    }

    private static void Cheat(Player player, CheatRequestData request)
    {
        if (!player.Session.Options.DevMode)
        {
            throw new Refusal(Errors.NotAvailable, HttpStatusCode.Forbidden);
        }

        player.Grant(request.Currencies.Select(grant => new RewardItem(RewardType.Currency, grant.Key, grant.Value)));
        player.Grant(request.Products.Select(grant => new RewardItem(RewardType.Product, grant.Key, grant.Value)));
        // Experience is no reward item here, so it is added separately.
        player.AddExperience(request.Experience);
    }
}
