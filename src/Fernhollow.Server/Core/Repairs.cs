namespace Fernhollow.Server.Core;

/// <summary>Fits a stored player to the present data, which may have lost or gained things since they last played.</summary>
public static class Repairs
{
    public static void RemoveWhere<TKey, TValue>(this Dictionary<TKey, TValue> stored, Func<TKey, TValue, bool> isGone)
        where TKey : notnull => stored.Where(entry => isGone(entry.Key, entry.Value)).ToList().ForEach(entry => stored.Remove(entry.Key));

    /// <summary>Removes the entries whose key the table lacks.</summary>
    public static void KeepKnown<TKey, TValue, TRow>(this Dictionary<TKey, TValue> stored, IReadOnlyDictionary<TKey, TRow> table)
        where TKey : notnull => stored.RemoveWhere((key, _) => !table.ContainsKey(key));

    /// <summary>Removes the ids that the table lacks.</summary>
    public static void KeepKnown<TKey, TRow>(this List<TKey> stored, IReadOnlyDictionary<TKey, TRow> table) =>
        stored.RemoveAll(key => !table.ContainsKey(key));

    /// <summary>The highest of the levels that is not above the stored one, or else the lowest.</summary>
    public static int NearestLevel(int stored, IEnumerable<int> levels) =>
        levels.Where(level => level <= stored).DefaultIfEmpty(levels.Min()).Max();

    internal static void Run(Player player)
    {
        FitRecord(player.User, StartingState.Record(player.Data), player.Config);
        FitStock(player);
        player.Session.Features.Tell(feature => feature.Repair(player));
    }

    private static void FitRecord(User user, User start, FernConfigData config)
    {
        user.Level = NearestLevel(user.Level, config.Levels.Keys);
        user.Money.KeepKnown(config.Currencies);
        user.Products.KeepKnown(config.Products);
        user.PlantLicense.KeepKnown(config.Products);
        user.UnlockedBiomes.KeepKnown(config.Biomes);
        user.Donations.KeepKnown(config.Donation);
        user.AvailableAvatars = [.. user.AvailableAvatars.Where(config.Avatars.ContainsKey).Union(start.AvailableAvatars)];
        user.EquippedAvatar = user.AvailableAvatars.Contains(user.EquippedAvatar) ? user.EquippedAvatar : User.DefaultAvatar;
        AddMissing(user.Money, start.Money);
        AddMissing(user.Products, start.Products);
        AddMissing(user.Statistics, start.Statistics);
    }

    private static void FitStock(Player player)
    {
        var (user, storage) = (player.User, player.Config.OrderedStorage);
        player.Stock.FitLevels();
        user.DropInventory.KeepKnown(player.Config.DropTypes);
        foreach (var drops in user.DropInventory.Values.Select(inventory => inventory.StoredDrops))
        {
            drops.KeepKnown(storage);
            drops.Values.ToList().ForEach(drop => drop.Level = NearestLevel(drop.Level, storage[drop.ProductId].Keys));
        }

        // A product that now comes with a level already left behind would otherwise never come.
        foreach (var unlock in player.Config.ProductUnlocks.Values.Where(unlock => unlock.Quest is null && !(unlock.Level >= user.Level)))
        {
            player.Stock.Add(unlock.Product, player.Stock.IsUnlocked(unlock.Product) ? 0 : unlock.Amount);
        }
    }

    private static void AddMissing<TKey, TValue>(Dictionary<TKey, TValue> stored, Dictionary<TKey, TValue> start)
        where TKey : notnull => start.ToList().ForEach(entry => stored.TryAdd(entry.Key, entry.Value));
}
