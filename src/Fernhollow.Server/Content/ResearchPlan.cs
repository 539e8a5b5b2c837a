namespace Fernhollow.Server.Content;

/// <summary>The few numbers from which every product's growing time and research steps follow.</summary>
/// <param name="FasterPercent">What each research level takes off the first level's growing time.</param>
/// <param name="Seeds">The seeds that a step takes.</param>
/// <param name="PriceInProducts">A step's coin price, as a multiple of the product's own price.</param>
/// <param name="InstantPrice">The premium price of taking a step at once.</param>
/// <param name="UpgradeSeconds">How long a step takes.</param>
/// <param name="GrowingSeconds">Each product's growing time at the first level.</param>
[ServerFile(FileName)]
internal sealed record ResearchPlan(
    int[] FasterPercent,
    Series Seeds,
    Series PriceInProducts,
    Series InstantPrice,
    Series UpgradeSeconds,
    Dictionary<int, int> GrowingSeconds)
{
    public const string FileName = "Research";

    /// <summary>The highest research level.</summary>
    public int Levels => FasterPercent.Length;

    public static Dictionary<int, Dictionary<int, ResearchInfo>> Expand(DataFile file, FernConfigData config)
    {
        var plan = file.Reading("the plan", () => DataFile.Read<ResearchPlan>(file.Json));
        if (plan.FasterPercent is null or [] || plan.Seeds is null || plan.PriceInProducts is null || plan.InstantPrice is null
            || plan.UpgradeSeconds is null || plan.GrowingSeconds is null)
        {
            throw new ContentException(file.Path, "the plan is incomplete");
        }

        return config.Products.Values.ToDictionary(
            product => product.Id,
            product => plan.GrowingSeconds.GetValueOrDefault(product.Id) > 0
                ? plan.LevelsOf(product)
                : throw new ContentException(file.Path, $"product {product.Id} has no growing time"));
    }

    private Dictionary<int, ResearchInfo> LevelsOf(DataProduct product) => Enumerable.Range(0, Levels).ToDictionary(
        step => GameData.FirstResearchLevel + step,
        step => new ResearchInfo
        {
            Duration = MathF.Round(GrowingSeconds[product.Id] * (100 - FasterPercent[step]) / 100f),
            Seeds = Seeds.At(step),
            Currency = CurrencyIds.Money,
            Price = PriceInProducts.At(step) * product.Price,
            InstantCurrency = CurrencyIds.Premium,
            InstantPrice = InstantPrice.At(step),
            UpgradeDuration = UpgradeSeconds.At(step),
        });
}
