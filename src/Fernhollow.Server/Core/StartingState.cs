namespace Fernhollow.Server.Core;

/// <summary>What the configuration gives a player before they have done anything.</summary>
internal static class StartingState
{
    private const int FirstBiome = 1;

    public static void Give(Player player)
    {
        var (user, config) = (player.User, player.Config);
        user.Level = 1;
        user.UsernameChangeCount = 1;
        user.LastLogin = player.Now;
        user.Statistics = Enum.GetNames<StatisticsType>().ToDictionary(name => name, _ => 0);
        user.Money = config.Currencies.ToDictionary(currency => currency.Key, currency => (long)(currency.Value.RegistrationAmount ?? 0));
        user.Products = config.Products.Keys.ToDictionary(id => id, _ => new Item());
        user.UnlockedBiomes = [FirstBiome];
        user.MaxMarketOffers = config.MaxMarketOfferCount;
        var freeAvatars = config.AvatarUnlocks.Values.Where(rule => rule.AlwaysAvailable).Select(rule => rule.Avatar);
        user.AvailableAvatars = [.. freeAvatars.Prepend(User.DefaultAvatar).Distinct()];
        foreach (var unlock in player.Data.StartingProducts)
        {
            player.Stock.Add(unlock.Product, unlock.Amount);
        }
    }
}
