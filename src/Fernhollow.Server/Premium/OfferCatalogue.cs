/*
 * Turns the offer files into one dictionary by id and stops at the first fault with a
 * ContentException that names the file. Index orders the files, and tests each offer first against
 * those before it and then through Problem, which asks the configuration and the Owners about its
 * goods. Only when all offers are in does it look up the ids that other tables name. GoodsOf lists
 * the possible rewards of an offer, those left to chance included.
 */
using System.Globalization;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Premium;

/// <summary>Checks the catalogue against the configuration, and against what the client can show and credit.</summary>
internal static class OfferCatalogue
{
    public const string FileName = "Offers";

    private const int IdLength = 24;

    // The screens of the other categories wait for goods, and would wait for ever.
    private static readonly ShopCategory[] s_keptCategories =
        [ShopCategory.GeneralShop, ShopCategory.NewBooster, ShopCategory.ResearchBooster];

    // Their prices are only for show.
    private static readonly ShopCategory[] s_giftCategories =
        [ShopCategory.DailyLoginBonus, ShopCategory.ReturnGift, ShopCategory.FreeOffer, ShopCategory.OfferCalendar];

    /// <returns>The offers by id, in the files' order; the files follow each other in the order of their first ids.</returns>
    /// <exception cref="ContentException">An offer is faulty or missing.</exception>
    public static Dictionary<string, PremiumOffer> Index(IReadOnlyList<DataFile> files, FernConfigData config)
    {
        var offers = new Dictionary<string, PremiumOffer>();
        // The order matters beyond this method, since the daily gifts are numbered by it. An empty
        // file has no first id; its null sorts first and adds nothing.
        var lists = files.Select(file => (File: file, Offers: file.Reading("the offers", () => DataFile.Read<PremiumOffer[]>(file.Json))))
            .OrderBy(list => list.Offers.FirstOrDefault()?.Id, StringComparer.Ordinal);
        foreach (var (file, offer) in lists.SelectMany(list => list.Offers, (list, offer) => (list.File, offer)))
        {
            // The clash with earlier offers is tested first, so Problem only sees an offer whose
            // id and package are still free.
            var problem = offers.Values.Any(other => other.Id == offer.Id || SharePackage(other, offer))
                ? "an earlier offer has its id or its package"
                : Problem(offer, config);
            offers[offer.Id] = problem is null ? offer : throw new ContentException(file.Path, $"offer {offer.Name}: {problem}");
        }

        // This has to wait until the loop is done, because a table may name an offer from any of
        // the files.
        return NamedIds(config).FirstOrDefault(id => !offers.ContainsKey(id)) is { } missing
            ? throw new ContentException($"{FileName}.json", $"another table names the offer {missing}, which is missing")
            : offers;
    }

    /// <summary>Everything that the offer may give.</summary>
    public static IEnumerable<RewardItem> GoodsOf(PremiumOffer offer) =>
        from product in offer.Products
        from entry in EntriesOf(product)
        select new OfferGood(GoodsKind.Of(product.Type).Reward, entry, product.Amount).ToReward();

    /// <summary>
    /// Offers without a package do not clash with each other. Two with the same one would, because
    /// Checkout takes the first offer that matches the paid package, and the second could not be
    /// bought.
    /// </summary>
    private static bool SharePackage(PremiumOffer one, PremiumOffer other) =>
        one.PaymentPackage is not null && one.PaymentPackage == other.PaymentPackage;

    /// <summary>
    /// Returns the first fault found, or null for a good offer. The order of the arms counts:
    /// IsReadable must pass before GoodsOf turns the entries into rewards, and the last arm accepts
    /// whatever no earlier one has caught. An offer without a package must also satisfy the Owners
    /// as a whole, unless it is in a gift category, whose prices nobody pays.
    /// </summary>
    private static string? Problem(PremiumOffer offer, FernConfigData config) => offer switch
    {
        _ when offer.Id.Length != IdLength || !offer.Id.All(char.IsAsciiHexDigitLower) => $"its id is not {IdLength} hexadecimal digits",
        _ when !config.ShopCategories.ContainsKey(offer.Category) || !config.ShopStyles.ContainsKey(offer.Style) =>
            "its category or style is unknown",
        _ when !offer.Products.Select(product => product.Icon).Append(offer.Icon).All(config.Icons.ContainsKey) => "an icon is unknown",
        _ when offer.Prices.Count == 0 || !offer.Prices.All(tier => IsTier(tier.Key, tier.Value, config)) =>
            "each tier needs a positive amount and known currencies",
        _ when offer.Products is [] || !offer.Products.All(product => IsReadable(product, config)) => "it holds goods that do not exist",
        _ when GoodsOf(offer).Select(good => Owners.All.FaultOf(good, config)).OfType<string>().FirstOrDefault() is { } fault => fault,
        { PaymentPackage: null } when !s_giftCategories.Any(offer.IsIn) && Owners.All.FaultOf(offer) is { } fault => fault,
        { PaymentPackage: { } package } when !config.PaymentPackages.ContainsKey(package) => "its package is unknown",
        _ when IsCreditedUnseen(offer) && offer.Products.Any(IsRolled) =>
            "the client credits it without an answer, so nothing may be left to chance",
        _ when IsCreditedUnseen(offer) && offer.Products.Any(product => product.Type is PremiumProductType.Pickaxe) =>
            "the client credits it without an answer, which it cannot do for a pickaxe",
        { IsBooster: true } when !offer.Products.Any(IsRolled) => "it is shown as a booster, but leaves nothing to chance",
        { ToInventory: true } when offer.PaymentPackage is not null || !s_keptCategories.Any(offer.IsIn) =>
            "only what the shop sells for a currency can go into the inventory",
        _ when offer.IsIn(ShopCategory.DailyLoginBonus) && !offer.Products.All(product => OfferRules.Multiplies(product.Type)) =>
            "a video could not double it",
        _ => null,
    };

    /// <summary>
    /// These are the offers whose goods the client adds by itself: those paid for with money, the
    /// daily gift and the calendar. What the server gives must then follow from the offer alone, or
    /// the two would disagree.
    /// </summary>
    private static bool IsCreditedUnseen(PremiumOffer offer) =>
        offer.PaymentPackage is not null || offer.IsIn(ShopCategory.DailyLoginBonus) || offer.IsIn(ShopCategory.OfferCalendar);

    /// <summary>
    /// Upgrade cards count as rolled even without a randomizer, because OfferRoll draws their
    /// plants at random.
    /// </summary>
    private static bool IsRolled(PremiumProduct product) => product is { Randomizer: not [] } or { Type: PremiumProductType.UpgradeCards };

    /// <summary>
    /// A tier maps an amount to its prices by currency id. A price of 0 passes, but a tier without
    /// prices does not.
    /// </summary>
    private static bool IsTier(int amount, Dictionary<int, int> prices, FernConfigData config) =>
        amount > 0 && prices.Count > 0 && prices.All(price => price.Value >= 0 && config.Currencies.ContainsKey(price.Key));

    /// <summary>
    /// Checks that each entry has the form its product type needs. An account upgrade must be a
    /// name: Enum.TryParse would also take a numeral such as "3", so numbers are ruled out first.
    /// The arms that return true accept any text. The last arm asks only for a number, and whether
    /// that number names something real is left to the Owners in Problem. Entries must be filled
    /// even where a randomizer names goods of its own.
    /// </summary>
    private static bool IsReadable(PremiumProduct product, FernConfigData config) => product is { Amount: > 0, Entries: not [] }
        && EntriesOf(product).All(entry => (product.Type, int.TryParse(entry, CultureInfo.InvariantCulture, out var id)) switch
        {
            (PremiumProductType.AccountUpgrades, var isNumber) =>
                !isNumber && Enum.TryParse<AccountUpgrades>(entry, ignoreCase: true, out _),
            (PremiumProductType.UpgradeCards, _) => config.UpgradeCards.ContainsKey(id),
            (PremiumProductType.BoostField or PremiumProductType.Dirigent or PremiumProductType.ParkRanger, _) => true,
            (PremiumProductType.SpecialDwarfTrio, _) => true,
            (_, var isNumber) => isNumber,
        });

    /// <summary>
    /// The keys of the chances are entries too, so goods that only a roll can bring are checked
    /// like the fixed ones.
    /// </summary>
    private static IEnumerable<string> EntriesOf(PremiumProduct product) =>
        product.Entries.Concat(product.Randomizer.SelectMany(dice => dice.Chances.Keys));

    /// <summary>
    /// Collects the offer ids named in code and in other tables. Null and empty both mean that a
    /// row names no offer, and are dropped. A table that starts to name offers must be added here,
    /// or a missing one goes unnoticed at loading.
    /// </summary>
    private static IEnumerable<string> NamedIds(FernConfigData config) => ((IEnumerable<string?>)
    [
        config.AbsenceBonusOfferId,
        OfferIds.CustomerBuff,
        .. OfferIds.FreeBoosters,
        .. config.Events.Values.Select(row => row.PremiumOfferId),
        .. config.ClientOffers.Values.Select(row => row.PremiumOfferId),
        .. config.PremiumOfferBlockers.Values.Select(row => row.PremiumOfferId),
        .. config.PremiumOfferTrigger.Values.Select(row => row.OfferId),
        .. config.FreePremiumOffers.Values.Select(row => row.OfferId),
        .. config.SpecialPass.Values.Select(row => row.OfferId),
        .. config.CalendarDays.Values.Select(row => row.OfferId),
        .. config.CalendarWeek.Values.Select(row => row.OfferId),
        .. config.Quests.Values.Select(row => row.RewardOffer),
        .. config.DailyQuests.Values.Select(row => row.RewardOffer),
        .. config.MineLayers.Values.Select(row => row.RewardOffer),
        .. config.Achievements.Values.Select(row => row.RewardShopOffer),
    ]).OfType<string>().Where(id => id.Length > 0);
}
