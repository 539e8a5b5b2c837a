using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium;

/// <summary>The lasting improvements that an offer can hold.</summary>
public enum AccountUpgrades
{
    UsernameChanges,
    MarketUpgrade,
    ContractsUpgrade,
    FriendsUpgrade,
    GuildRankUpgrade,
    GuildMemberUpgrade,

    /// <summary>Minutes in which customers come without a pause.</summary>
    NoCustomerCooldown,
    FreeGuildRankUpgrade,
}

/// <summary>Books account upgrades alike on both sides.</summary>
public static class AccountUpgradeBooking
{
    public static IReadOnlyList<AccountUpgrades> InUserRecord { get; } =
        [AccountUpgrades.UsernameChanges, AccountUpgrades.MarketUpgrade, AccountUpgrades.ContractsUpgrade, AccountUpgrades.FriendsUpgrade];

    /// <summary>Raises the upgrade's counter, if the user record is where it is kept.</summary>
    public static void Upgrade(this User user, AccountUpgrades kind, int amount)
    {
        switch (kind)
        {
            case AccountUpgrades.UsernameChanges:
                user.UsernameChangeCount += amount;
                break;
            case AccountUpgrades.MarketUpgrade:
                user.MaxMarketOffers += amount;
                break;
            case AccountUpgrades.ContractsUpgrade:
                user.MaxContracts += amount;
                break;
            case AccountUpgrades.FriendsUpgrade:
                user.MaxRelationships += amount;
                break;
        }
    }
}
