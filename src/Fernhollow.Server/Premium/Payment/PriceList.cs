using System.Globalization;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Premium.Payment;

/// <summary>What is sold for money, and the sales that recur.</summary>
[ServerFile(nameof(PriceList))]
internal sealed record PriceList(StorePackage[] Packages, SalePlan[] Sales)
{
    // Longer than any run of the game, which fetches the sales once.
    private const int DaysAhead = 60;

    public static PriceList Of(Session session) => session.Data.Read<PriceList>(nameof(PriceList));

    /// <summary>The sales of today and the coming weeks, earliest first. The list changes at midnight only.</summary>
    public IEnumerable<Sale> ComingSales(DateTime now) =>
        Sales.SelectMany(plan => plan.Between(now.Date, now.Date.AddDays(DaysAhead))).OrderBy(sale => sale.Start);

    public Sale? CurrentSale(DateTime now) => ComingSales(now).FirstOrDefault(sale => sale.Start <= now && now <= sale.End);
}

/// <summary>A product of the store, priced in euros. One without coins pays for an offer, or for what a feature says.</summary>
internal sealed record StorePackage(string Name, decimal Price, int BaseCoins = 0, int BonusPercent = 0)
{
    public int Coins(Sale? sale) => BaseCoins + BaseCoins * (BonusPercent + (sale?.Plan.BonusPercent ?? 0)) / 100;
}

/// <summary>A sale that adds coins to every package of coins, again and again. Its name is also that of its picture.</summary>
internal sealed record SalePlan(string Name, DateOnly FirstDay, int Days, int EveryDays, int BonusPercent, string Color = "#ffffff")
{
    public IEnumerable<Sale> Between(DateTime from, DateTime to)
    {
        var first = FirstDay.ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc);
        var runsBefore = Math.Max(0, (from - first).Days / EveryDays);
        for (var start = first.AddDays(runsBefore * EveryDays); start < to; start = start.AddDays(EveryDays))
        {
            if (start.AddDays(Days) > from)
            {
                yield return new Sale(this, start);
            }
        }
    }
}

/// <summary>One run of a sale.</summary>
internal sealed record Sale(SalePlan Plan, DateTime Start)
{
    /// <summary>Its last second.</summary>
    public DateTime End => Start.AddDays(Plan.Days).AddSeconds(-1);

    public string Identifier => string.Create(CultureInfo.InvariantCulture, $"{Plan.Name}-{Start:yyyyMMdd}");
}
