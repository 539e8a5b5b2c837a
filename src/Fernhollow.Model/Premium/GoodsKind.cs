/*
 * Maps each kind of goods between three forms: the product type of an offer, the reward type it is
 * booked as, and the dictionary of an answer that counts it. Of finds the kind for a product type,
 * Add counts an offer's entry into an answer, and In reads an answer back as goods. Counted serves
 * the kinds with a flat dictionary through a Place delegate, while Cards handles the nested one.
 * The kinds hold no amounts themselves; those live in the answer passed in.
 */
using System.Globalization;
using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium;

/// <summary>A kind of goods that offers hold: what it is booked as, and where an answer counts it.</summary>
public abstract class GoodsKind(PremiumProductType type, RewardType reward)
{
    /// <summary>In the order in which the goods of an answer are shown.</summary>
    public static IReadOnlyList<GoodsKind> All { get; } =
    [
        ByName(PremiumProductType.AccountUpgrades, RewardType.AccountUpgrades, (answer, fresh) => answer.AccountUpgrades ??= fresh),
        ById(PremiumProductType.Avatars, RewardType.Avatar, (answer, fresh) => answer.Avatars ??= fresh),
        ById(PremiumProductType.Bees, RewardType.Bee, (answer, fresh) => answer.Bees ??= fresh),
        ByName(PremiumProductType.BoostField, RewardType.BoostField, (answer, fresh) => answer.BoostField ??= fresh),
        ById(PremiumProductType.Currencies, RewardType.Currency, (answer, fresh) => answer.Currencies ??= fresh),
        ById(PremiumProductType.DecorationParts, RewardType.DecorationPart, (answer, fresh) => answer.DecorationParts ??= fresh),
        ByName(PremiumProductType.ContestDecoration, RewardType.ContestDecoration, (answer, fresh) => answer.ContestDecoration ??= fresh),
        ByName(PremiumProductType.Dirigent, RewardType.Dirigent, (answer, fresh) => answer.Dirigent ??= fresh),
        ById(PremiumProductType.Dwarfs, RewardType.Dwarf, (answer, fresh) => answer.Dwarfs ??= fresh),
        ById(PremiumProductType.GardenEvents, RewardType.GardenEvent, (answer, fresh) => answer.GardenEvents ??= fresh),
        ById(PremiumProductType.Gardens, RewardType.Garden, (answer, fresh) => answer.Gardens ??= fresh),
        ByName(PremiumProductType.ParkRanger, RewardType.ParkRanger, (answer, fresh) => answer.ParkRanger ??= fresh),
        ById(PremiumProductType.PlayerTrophies, RewardType.Trophy, (answer, fresh) => answer.PlayerTrophies ??= fresh),
        ById(PremiumProductType.PremiumProducts, RewardType.PremiumProduct, (answer, fresh) => answer.PremiumProducts ??= fresh),
        ById(PremiumProductType.Seeds, RewardType.Seeds, (answer, fresh) => answer.Seeds ??= fresh),
        ById(PremiumProductType.Snails, RewardType.Snail, (answer, fresh) => answer.Snails ??= fresh),
        ById(PremiumProductType.Beekeeper, RewardType.Beekeeper, (answer, fresh) => answer.Beekeeper ??= fresh),
        ById(
            PremiumProductType.GuildMemberCurrencies,
            RewardType.GuildMemberCurrencies,
            (answer, fresh) => answer.GuildMemberCurrencies ??= fresh),
        ById(PremiumProductType.SpecialPasses, RewardType.SpecialPasses, (answer, fresh) => answer.SpecialPasses ??= fresh),
        new Cards(),
        ByName(PremiumProductType.SpecialDwarfTrio, RewardType.SpecialDwarfTrio, (answer, fresh) => answer.SpecialDwarfTrio ??= fresh),
        ById(PremiumProductType.Pickaxe, RewardType.Pickaxe, (answer, fresh) => answer.Pickaxe ??= fresh),
    ];

    /// <summary>The member that counts it in an answer; if that is absent, it becomes the fresh one, which may be null.</summary>
    private delegate Dictionary<TKey, int>? Place<TKey>(PremiumBuyResponseData answer, Dictionary<TKey, int>? fresh)
        where TKey : notnull;

    public RewardType Reward => reward;

    /// <summary>
    /// Scans the list and throws for a type without an entry, so a new product type must be added
    /// to All before OfferRules.Rewards can convert an offer that holds it.
    /// </summary>
    public static GoodsKind Of(PremiumProductType type) => All.FirstOrDefault(kind => kind.Type == type)
        ?? throw new ArgumentOutOfRangeException(nameof(type), type, $"{nameof(GoodsKind)} does not list these goods.");

    /// <summary>
    /// Yields nothing when the answer lacks this kind. PremiumBuyResponseData joins these sequences
    /// in the order of All.
    /// </summary>
    public abstract IEnumerable<OfferGood> In(PremiumBuyResponseData answer);

    public abstract void Add(PremiumBuyResponseData answer, string entry, int amount);

    private PremiumProductType Type => type;

    /// <summary>
    /// Parses with the invariant culture, as Goods formats with it, so ids read the same on every
    /// machine. The entry "007" is counted under 7 and comes back as "7".
    /// </summary>
    private static Counted<int> ById(PremiumProductType type, RewardType reward, Place<int> place) =>
        new(type, reward, entry => int.Parse(entry, CultureInfo.InvariantCulture), place);

    private static Counted<string> ByName(PremiumProductType type, RewardType reward, Place<string> place) =>
        new(type, reward, entry => entry, place);

    /// <summary>
    /// Turns null into an empty sequence, so callers need no check for absent members. The amounts
    /// are read only when the result is enumerated.
    /// </summary>
    private IEnumerable<OfferGood> Goods<TKey>(IEnumerable<KeyValuePair<TKey, int>>? amounts) =>
        amounts?.Select(pair => new OfferGood(reward, Convert.ToString(pair.Key, CultureInfo.InvariantCulture) ?? "", pair.Value)) ?? [];

    private sealed class Counted<TKey>(PremiumProductType type, RewardType reward, Func<string, TKey> read, Place<TKey> place)
        : GoodsKind(type, reward)
        where TKey : notnull
    {
        /// <summary>
        /// Passing null makes the assignment in the delegate a no-op, so reading leaves an absent
        /// member absent and it stays out of the JSON.
        /// </summary>
        public override IEnumerable<OfferGood> In(PremiumBuyResponseData answer) => Goods(place(answer, fresh: null));

        public override void Add(PremiumBuyResponseData answer, string entry, int amount)
        {
            // The empty dictionary is stored in the answer only if the member is absent; otherwise
            // the existing one is returned. The result is therefore not null here.
            var (amounts, key) = (place(answer, [])!, read(entry));
            // Adds up repeated entries instead of overwriting them: seeds "12" with 5 and then 3
            // give 8 under key 12.
            amounts[key] = amounts.GetValueOrDefault(key) + amount;
        }
    }

    /// <summary>Research cards, which the answer lists by their rarity.</summary>
    private sealed class Cards() : GoodsKind(PremiumProductType.UpgradeCards, RewardType.UpgradeCards)
    {
        /// <summary>
        /// Drops the rarity and keeps the product as the entry. A product listed under two rarities
        /// yields two goods, which are not summed.
        /// </summary>
        public override IEnumerable<OfferGood> In(PremiumBuyResponseData answer) =>
            Goods(answer.UpgradeCards?.Values.SelectMany(cards => cards));

        /// <summary>
        /// An offer's entry alone does not give the rarity and product that the answer needs, so
        /// callers must leave this kind out, as OfferRules.Rewards does.
        /// </summary>
        public override void Add(PremiumBuyResponseData answer, string entry, int amount) =>
            throw new NotSupportedException("A card is drawn before it is added.");
    }
}
