/*
 * Lets a player spend gathered seeds and a price to raise a product's research level, either over
 * time or at once. Upgrade takes the seeds and sets a timer or finishes straight away, and
 * Complete ends a running timer for a premium price. Progress lives in ResearchState, whose
 * entries player.Research creates at the lowest level when first asked.
 */
using Fernhollow.Model.Attractions;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Attractions;

/// <summary>Product research: seeds and a price buy a level, and each level shortens the growing time.</summary>
internal sealed class ResearchFeature : ServerFeature, IOwner
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Research.Overview, Overview);
        routes.Map(ApiCalls_Research.Info, player =>
            new ResearchInfoData(player.Data.Research, ConfigFeature.Published(player.Session).Version));
        routes.Map(ApiCalls_Research.Upgrade, Upgrade);
        routes.Map(ApiCalls_Research.Complete, Complete);
    }

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Seeds, AddSeeds, config => config.Products.Keys);
        owners.Reward(RewardType.UpgradeCards, AddSeeds);
    }

    public override void Repair(Player player)
    {
        var products = player.State<ResearchState>().Products;
        products.KeepKnown(player.Data.Research);
        foreach (var (id, research) in products)
        {
            var levels = player.Data.Research[id];
            research.Level = Repairs.NearestLevel(research.Level, levels.Keys);
            // A timer is dropped when no level follows for it to lead to.
            research.UpgradeFinished = levels.ContainsKey(research.Level + 1) ? research.UpgradeFinished : null;
        }
    }

    private static void AddSeeds(Player player, RewardItem reward) => player.Research(reward.Id).Seeds += reward.Amount;

    /// <summary>
    /// Asking for each product's research also creates the missing entries, so this read fills the
    /// player's state.
    /// </summary>
    private static ResearchOverviewData Overview(Player player) => new(player.Data.Research.Keys.ToDictionary(id => id, player.Research));

    private static void Upgrade(Player player, ResearchUpgradeData request)
    {
        player.Require(FeatureType.Research);
        var research = player.Research(request.ProductId);
        // The row of the present level holds the cost of leaving it: at level 3, row 3 sets the
        // price and row 4 only has to exist.
        var info = player.ResearchInfo(request.ProductId);
        // One research runs at a time across all products, and a timer that has run out still
        // counts while its UpgradeFinished is set.
        Refuse.If(player.State<ResearchState>().Products.Values.Any(other => other.UpgradeFinished is not null), "research_already_active");
        Refuse.Unless(player.Data.Research[request.ProductId].ContainsKey(research.Level + 1), Errors.MaxLevelReached);
        Refuse.If(research.Seeds < info.Seeds, "not_enough_seeds");
        research.Seeds -= info.Seeds;
        if (request.Currency == info.Currency)
        {
            player.Wallet.Pay(info.Currency, info.Price);
            research.UpgradeFinished = player.Now.AddSeconds(info.UpgradeDuration);
        }
        else
        {
            Refuse.Unless(request.Currency == info.InstantCurrency, Errors.InvalidRequest);
            player.Wallet.Pay(info.InstantCurrency, info.InstantPrice);
            research.Finish();
        }
    }

    private static ResearchCompleteData Complete(Player player, ResearchProductIdData request)
    {
        var research = player.Research(request.ProductId);
        if (research.UpgradeFinished is not { } end)
        {
            throw new Refusal("no_research_active");
        }

        // The price depends on the seconds still to skip and is held at 0 or above, so a negative
        // result costs nothing.
        var price = Math.Max(player.Config.SkipPrice(FeatureType.Research, player.SecondsToSkip(end)), 0);
        player.Wallet.Pay(CurrencyIds.Premium, price);
        research.Finish();
        return new(price);
    }
}
