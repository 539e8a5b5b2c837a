/*
 * Draws up orders from what the player can grow and holds, prices them, and later takes the goods
 * and books the pay. First, ForGarden and Major differ in how they choose products, but all end in
 * Priced, which builds the customer. Draw picks the kinds and leaves the amounts to UnitsOf.
 * Numbers come from the tuning and chance from the player's Random, and nothing here stores a
 * customer: the caller does that.
 */
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Trade;

/// <summary>Makes customers whose orders a player can grow, and trades with them.</summary>
internal sealed class Orders(Player player)
{
    private const int FullPay = 100;

    private readonly CustomerTuning _tuning = CustomerTuning.Of(player);

    /// <summary>
    /// Counts the thresholds reached: with levels 1, 5 and 12 in the list, a player at level 7 gets
    /// up to 2 kinds.
    /// </summary>
    private int MostKinds => _tuning.KindsFromLevel.Count(level => level <= player.User.Level);

    /// <summary>
    /// Copies the tuning's dictionary, so that the customer does not share it.
    /// </summary>
    public Customer First() => Priced(new(_tuning.FirstOrder), CustomerType.Normal, FullPay);

    public Customer ForGarden(int gardenId, CustomerType type, List<Customer> waiting)
    {
        var growable = Growable();
        var local = growable.FindAll(product => product.Biome == player.Config.Garden[gardenId].Biome);
        // Falls back on everything growable if nothing suits the garden's biome. Next excludes its
        // upper bound, so adding 1 gives from 1 to MostKinds.
        var order = Draw(Choice(local is [] ? growable : local, waiting), kinds: player.Random.Next(MostKinds) + 1, times: 1);
        return Priced(order, type, type == CustomerType.Premium ? _tuning.PremiumPayPercent : FullPay);
    }

    /// <summary>
    /// Skips Choice, so neither the biome nor plenty in stock narrows the draw, and asks for the
    /// full number of kinds.
    /// </summary>
    public Customer Major() => Priced(Draw(Growable(), MostKinds, _tuning.MajorOrderTimes), CustomerType.Normal, _tuning.MajorPayPercent);

    public void TakeGoods(Customer customer)
    {
        foreach (var (id, amount) in customer.RequiredProducts)
        {
            player.TakeSparingSeeds(id, amount);
        }
    }

    public void Book(CustomerPay pay)
    {
        player.Grant(pay.Currencies.Select(paid => new RewardItem(RewardType.Currency, paid.Key, paid.Value)));
        player.Grant(pay.Seeds.Select(seeds => new RewardItem(RewardType.Seeds, seeds.Key, seeds.Value)));
        if (pay.Xp > 0)
        {
            player.AddExperience(pay.Xp);
        }
    }

    /// <summary>
    /// Until storage is earned, only the products of the first order come up.
    /// </summary>
    private List<DataProduct> Growable() => player.HasEarned(FeatureType.Storage)
        ? [.. player.Config.Products.Values.Where(one => IsRareTreat(one) || (player.MayGrow(one.Id) && player.CanSow(one.Id)))]
        : [.. _tuning.FirstOrder.Keys.Select(id => player.Config.Products[id])];

    /// <summary>Whether the player has some of a premium plant but no licence to grow more. An order then shows what it is worth.</summary>
    private bool IsRareTreat(DataProduct product) =>
        player.User.LacksLicence(product) && player.Stock[product.Id] >= _tuning.FewestUnits;

    /// <summary>
    /// Some ask only for what there is plenty of, or else the fence would fill up with orders that take hours. Whoever follows an order
    /// that cannot be filled yet always does.
    /// </summary>
    private List<DataProduct> Choice(List<DataProduct> products, List<Customer> waiting) =>
        products.FindAll(product => player.Stock[product.Id] >= _tuning.Plenty) is [_, ..] plentiful
        && (player.Random.Next(100) < _tuning.PlentyOnlyPercent || (waiting is [.., var last] && !IsInStock(last))) ? plentiful : products;

    private bool IsInStock(Customer customer) => customer.RequiredProducts.All(wanted => player.Stock[wanted.Key] >= wanted.Value);

    /// <summary>
    /// Shuffling before Take gives distinct kinds, and fewer than asked for if there are not enough
    /// products.
    /// </summary>
    private Dictionary<int, int> Draw(List<DataProduct> products, int kinds, int times) =>
        products.OrderBy(_ => player.Random.Next()).Take(kinds).OrderBy(product => product.Id)
            .ToDictionary(product => product.Id, product => UnitsOf(product, times));

    /// <summary>
    /// With 2 to 5 units, level 23 and an extra unit per 10 levels, the wish is 4 to 7. A rare
    /// treat is capped by the stock: with 6 held and a planting cost of 1, a wish of 7 becomes 6,
    /// which equals the stock, and so 5.
    /// </summary>
    private int UnitsOf(DataProduct product, int times)
    {
        var wish = player.Random.Next(_tuning.FewestUnits, _tuning.MostUnits + 1) + (player.User.Level / _tuning.LevelsPerExtraUnit);
        var capacity = player.Config.OrderedStorage[product.Id][player.Stock.Entry(product.Id).Level].Capacity;
        // Other plants stay below capacity by the planting cost, so that the order and the seed to
        // go on growing fit into storage together.
        var units = Math.Min(wish * times, IsRareTreat(product) ? (int)player.Stock[product.Id] : capacity - product.PlantingCost);

        // An order for exactly what is held would wave at the player and then be refused.
        return units == player.Stock[product.Id] ? Math.Max(1, units - product.PlantingCost) : units;
    }

    private Customer Priced(Dictionary<int, int> order, CustomerType type, int payPercent)
    {
        var goods = order.Select(wanted => (Product: player.Config.Products[wanted.Key], Units: wanted.Value)).ToList();
        // Dividing by 100d keeps the fraction; whole-number division would drop tips under 100
        // percent.
        var price = goods.Sum(good => good.Units * good.Product.Price) * (1 + (player.Random.Next(_tuning.HighestTipPercent + 1) / 100d));
        // Spreads a harvest's experience over its units: if 3 units bring 4, an order for 6 counts
        // 8.
        var harvestXp = goods.Sum(good => (double)good.Units * good.Product.HarvestXp / good.Product.HarvestAmount);
        var bringsSeeds = player.HasEarned(FeatureType.Research) && player.Random.Next(100) < _tuning.SeedChancePercent;
        return new Customer
        {
            CustomerId = player.Session.NewId(),
            CreatedBy = type,
            CustomerDifficulty = order.Count,
            RequiredProducts = order,
            RewardCurrencies = { [CurrencyIds.Money] = Share(price, payPercent) },
            RewardXp = Share(Share(harvestXp, _tuning.XpPercentOfHarvest), payPercent),
            AdditionalRewards = bringsSeeds ? new() { [Customer.SeedsKind] = new() { [order.Keys.Last()] = order.Count } } : [],
        };

        // Rounds up, so a small positive reward never drops to nothing. Experience is rounded
        // twice: 8 at 30 percent gives 3, and that at 150 percent gives 5.
        static int Share(double amount, int percent) => (int)Math.Ceiling(amount * percent / 100);
    }
}
