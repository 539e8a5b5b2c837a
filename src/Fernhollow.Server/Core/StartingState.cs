using Fernhollow.Server.Content;

namespace Fernhollow.Server.Core;

/// <summary>What the configuration gives a player before they have done anything.</summary>
internal static class StartingState
{
    private const int FirstBiome = 1;

    /// <summary>A new player's record, which is also where a stored one gets the members that it lacks.</summary>
    public static User Record(GameData data) => new()
    {
        Level = 1,
        UsernameChangeCount = 1,
        Statistics = Enum.GetNames<StatisticsType>().ToDictionary(name => name, _ => 0),
        Money = data.Config.Currencies.ToDictionary(currency => currency.Key, currency => (long)(currency.Value.RegistrationAmount ?? 0)),
        Products = data.Config.Products.Keys.ToDictionary(id => id, _ => new Item()),
        UnlockedBiomes = [FirstBiome],
        MaxMarketOffers = data.Config.MaxMarketOfferCount,
        AvailableAvatars =
        [
            .. data.Config.AvatarUnlocks.Values.Where(rule => rule.AlwaysAvailable).Select(rule => rule.Avatar)
                .Prepend(User.DefaultAvatar).Distinct(),
        ],
    };

    public static void Give(Player player)
    {
        player.User.LastLogin = player.Now;
        foreach (var unlock in player.Data.StartingProducts)
        {
            player.Stock.Add(unlock.Product, unlock.Amount);
        }
    }
}
