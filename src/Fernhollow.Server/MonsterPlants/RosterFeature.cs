/*
 * Serves the overviews, upgrades and boosts of dwarfs and bees, and handles the rewards and needs
 * that concern them. Both kinds derive from OwnedHelper, so each route only finds its helper
 * through Dwarf or Bee and then shares Upgrade or Boost. Rewards add copies, upgrades ask for
 * copies and coins, and boosts cost one currency that the config sets. Repair brings stored
 * rosters back in line with the config.
 */
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Server.MonsterPlants;

/// <summary>The houses of the singing dwarfs and of the bees, where copies raise a level and coins or gems buy boosts.</summary>
internal sealed class RosterFeature : ServerFeature, IOwner
{
    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_MonsterPlants.DwarfOverview, player => new SingingDwarfOverviewResponseData(
            player.DwarfRoster.Dwarfs, SpecialDwarfData.At(player.DwarfRoster.ConductorLevel, DwarfType.Conductor)));
        routes.Map(ApiCalls_MonsterPlants.UpgradeDwarf, (player, request) =>
        {
            player.Count(Deed.DwarfLevels);
            return Upgrade(player, Dwarf(player, request.DwarfId));
        });
        routes.Map(ApiCalls_MonsterPlants.BoostDwarf, (player, request) => Boost(player, Dwarf(player, request.DwarfId), request.Premium));

        routes.Map(ApiCalls_Bees.BeeOverview, player => new BeeOverviewResponseData(
            player.BeeRoster.Bees, SpecialDwarfData.At(player.BeeRoster.BeekeeperLevel, DwarfType.Beekeeper)));
        routes.Map(ApiCalls_Bees.UpgradeBees, (player, request) => Upgrade(player, Bee(player, request.BeeId)));
        routes.Map(ApiCalls_Bees.BoostBees, (player, request) => Boost(player, Bee(player, request.BeeId), request.Premium));
    }

    public void Claim(Owners owners)
    {
        owners.Reward(
            RewardType.Dwarf, (player, won) => player.DwarfRoster.Dwarfs.AddCopies(won.Id, won.Amount), config => config.Dwarfs.Keys);
        owners.Reward(RewardType.Bee, (player, won) => player.BeeRoster.Bees.AddCopies(won.Id, won.Amount), config => config.Bees.Keys);
        // Conductor and beekeeper have no copies: the reward's amount goes straight onto the
        // level.
        owners.Reward(RewardType.Dirigent, (player, reward) => player.DwarfRoster.ConductorLevel += reward.Amount);
        owners.Reward(RewardType.Beekeeper, (player, reward) => player.BeeRoster.BeekeeperLevel += reward.Amount);
        // A dwarf that the player does not own counts as level 0, so a need can be compared
        // without a refusal.
        owners.Need(NeededType.SingingDwarf, (player, need) => player.DwarfRoster.Dwarfs.Kind(need.Id)?.Level ?? 0);
        owners.Need(NeededType.Bee, (player, need) => player.BeeRoster.Bees.Kind(need.Id)?.Level ?? 0);
    }

    public override void Repair(Player player)
    {
        Fit(player.DwarfRoster.Dwarfs, player.Config.Dwarfs.ContainsKey, player.Config);
        Fit(player.BeeRoster.Bees, player.Config.Bees.ContainsKey, player.Config);
    }

    /// <summary>
    /// Unknown helpers go first, because without any level step Last would throw. Each remaining
    /// level falls to the highest one, up to the present level, that still has a step: level 12
    /// becomes 10 if the table ends at 10. The level must be at least 1, or the range is empty and
    /// Last throws. Boosts may fall to 0.
    /// </summary>
    private static void Fit<T>(List<T> roster, Func<int, bool> isKnown, FernConfigData config)
        where T : OwnedHelper
    {
        roster.RemoveAll(helper => !isKnown(helper.Id));
        foreach (var helper in roster)
        {
            helper.Level = Enumerable.Range(1, helper.Level).Last(level => helper.LevelStep(config, level) is not null);
            helper.Boosts = Enumerable.Range(1, helper.Boosts).LastOrDefault(boosts => helper.BoostStep(config, boosts) is not null);
        }
    }

    private static SingingDwarfData Dwarf(Player player, int dwarfId)
    {
        player.Require(FeatureType.DwarfHouse);
        return player.DwarfRoster.Owned(dwarfId);
    }

    private static BeeData Bee(Player player, int beeId)
    {
        player.Require(FeatureType.BeeHouse);
        return player.BeeRoster.Owned(beeId);
    }

    /// <summary>
    /// The checks come before the payment, so a helper at the top level or short of copies costs no
    /// coins. The copies needed are those of the next level's step, not of the present one.
    /// </summary>
    private static HelperLevelAnswer Upgrade(Player player, OwnedHelper helper)
    {
        var next = helper.LevelStep(player.Config, helper.Level + 1) ?? throw new Refusal(Errors.MaxLevelReached);
        Refuse.If(helper.Amount < next.Copies(), "not_enough_copies");
        player.Wallet.Pay(CurrencyIds.Money, next.SCPrice);
        helper.RiseTo(next.Level, next.Copies());
        return new(helper.Level);
    }

    private static HelperBoostAnswer Boost(Player player, OwnedHelper helper, bool premium)
    {
        var next = helper.BoostStep(player.Config, helper.Boosts + 1) ?? throw new Refusal(Errors.MaxLevelReached);
        var (currency, price) = next.Price();
        // The config alone decides the currency. The client's flag must agree with it, so a player
        // who was shown a coin price is not charged gems, or the reverse.
        Refuse.If(premium != (currency == CurrencyIds.Premium), Errors.InvalidRequest);
        player.Wallet.Pay(currency, price);
        return new(helper.Boosts = next.Level);
    }
}
