/*
 * Raises a snail's level for copies and coins, and answers with the player's snails, licence,
 * track levels and highscores. Snails arrive as rewards that add copies, and Upgrade asks for
 * enough of them; both work on the list in the shared SnailRoster.
 */
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Server.Attractions.Snails;

/// <summary>The snail house, where copies and coins raise a snail's level.</summary>
internal sealed class SnailHouseFeature : ServerFeature, IOwner
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Snails.SnailOverview, player =>
            new SnailOverviewResponseData(player.SnailRoster.Snails, player.Races.Licensed, player.TrackLevels(), player.Races.Highscores));
        routes.Map(ApiCalls_Snails.UpgradeSnail, Upgrade);
    }

    public void Claim(Owners owners)
    {
        owners.Reward(
            RewardType.Snail, (player, won) => player.SnailRoster.Snails.AddCopies(won.Id, won.Amount), config => config.Snails.Keys);
        owners.Need(NeededType.Snail, (player, need) => player.SnailRoster.Snails.Kind(need.Id)?.Level ?? 0);
    }

    public override void Repair(Player player)
    {
        var snails = player.SnailRoster.Snails;
        var config = player.Config;
        snails.RemoveAll(snail => !config.Snails.ContainsKey(snail.SnailId));
        // Unknown snails are gone by now, and SnailData asks each known one for a first level, so
        // Last finds a match. Level 7 with rows up to 5 becomes 5.
        snails.ForEach(snail => snail.Level = Enumerable.Range(1, snail.Level).Last(level => snail.LevelStep(config, level) is not null));
    }

    private static UpgradeSnailResponseData Upgrade(Player player, UpgradeSnailRequestData request)
    {
        player.Require(FeatureType.SnailHouse);
        var snail = player.SnailRoster.Owned(request.SnailId);
        // This row states the copies and coins needed to reach the next level; without one the
        // snail is at its top.
        var next = snail.LevelStep(player.Config, snail.Level + 1) ?? throw new Refusal(Errors.MaxLevelReached);
        Refuse.If(snail.Amount < next.NeededSnails, "not_enough_copies");
        player.Wallet.Pay(CurrencyIds.Money, next.SCPrice);
        snail.RiseTo(next.Level, next.NeededSnails);
        player.Count(Deed.SnailLevels);
        return new(snail.Level);
    }
}
