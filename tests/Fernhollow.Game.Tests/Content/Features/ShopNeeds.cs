/*
 * Builds every text key of the shop, the bank and the offers. Texts joins keys from configuration
 * tables with those of each offer; Offers turns ids into offer names, and the two TextsOf
 * overloads go from an offer down to its products.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The shop, the bank and their offers.</summary>
internal sealed class ShopNeeds : DataNeeds
{
    /// <summary>
    /// A package is left out only if it is hidden and some offer sells it. Triggered offers need
    /// speech bubbles, except those in the FriendOffers category.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.CurrencyExchange.Values.Select(row => row.TargetCurrency).Append(CurrencyIds.Premium).Select(id => $"CurrencyName_{id}"),
        .. Config.UpgradeCards.Values.Select(card => $"CardName_{card.Name}"),
        .. Config.ShopCategories.Values.Where(tab => !tab.HideInOverview).Select(tab => $"ShopCategory_{tab.Name}"),
        .. Config.PaymentPackages.Values
            .Where(package => !package.HideInShop || Data.Offers.Values.All(offer => offer.PaymentPackage != package.Id))
            .Select(package => package.PackageName),
        .. Config.PremiumOfferTrigger.Values.Where(trigger => trigger.CurrencyExchangeId is not null).SelectMany(trigger => (string[])
            [$"BankOffer{trigger.CurrencyExchangeId}", $"BankOffer{trigger.CurrencyExchangeId}_SpeechBubble"]),
        .. Offers(Config.PremiumOfferTrigger.Values.Select(row => row.OfferId)
                .Except(Data.Offers.Values.Where(offer => offer.IsIn(ShopCategory.FriendOffers)).Select(offer => offer.Id)))
            .SelectMany(name => (string[])
                [$"PremiumOffer_{name}_SpeechBubble", $"PremiumOffer_Headline_{name}", $"PremiumOffer_Description_{name}"]),
        .. Offers(Config.PremiumOfferBlockers.Values.Select(row => row.PremiumOfferId)).Select(name => $"PremiumOffer_Headline_{name}"),
        .. Offers(Config.FreePremiumOffers.Values.Select(row => row.OfferId))
            .SelectMany(name => (string[])[$"FreeOffer_Headline_{name}", $"FreeOffer_{name}_SpeechBubble"]),
        .. Offers([Config.AbsenceBonusOfferId])
            .SelectMany(name => (string[])[$"AbsenceOffer_Greeting_{name}", $"PremiumOffer_Headline_{name}"]),
        .. Data.Offers.Values.SelectMany(TextsOf),
    ];

    /// <summary>
    /// Null and blank ids are skipped, but any other id must be a key of Data.Offers.
    /// </summary>
    private IEnumerable<string> Offers(IEnumerable<string?> ids) =>
        ids.OfType<string>().Where(id => id != "").Select(id => Data.Offers[id].Name);

    /// <summary>
    /// Yields the products' texts first, then the offer's own, which depend on its category and
    /// style.
    /// </summary>
    private IEnumerable<string> TextsOf(PremiumOffer offer)
    {
        string[] goods = [.. offer.Products.SelectMany(TextsOf)];
        var name = $"PremiumOffer_{offer.Name}";
        // The order of arms matters: the two category guards come before the styles, so a daily
        // login offer yields only its goods whatever its style. The style is looked up before any
        // guard, so even that offer needs a valid Style. An offer S of style Special adds
        // PremiumOffer_S and PremiumOffer_S_SpecialContent.
        return Config.ShopStyles[offer.Style].Name switch
        {
            _ when offer.IsIn(ShopCategory.DailyLoginBonus) => goods,
            _ when offer.IsIn(ShopCategory.OfferCalendar) => [.. goods, name],
            ShopStyle.Booster => [.. goods, name],
            ShopStyle.FreeBooster => [.. goods, name, $"{name}_Description"],
            ShopStyle.Special => [.. goods, name, $"{name}_SpecialContent"],
            _ => [.. goods, name, $"PremiumOffer_Description_{offer.Name}"],
        };
    }

    /// <summary>
    /// Currency entries go through Enum.Parse, which throws on an unknown name. An AccountUpgrades
    /// entry E yields Description_AccountUpgrades_E, E and PremiumOffer_E.
    /// </summary>
    private static IEnumerable<string> TextsOf(PremiumProduct product) =>
    [
        $"PremiumOffer_{product.Name}",
        $"PremiumOffer_Description_{product.Type}",
        .. product.Entries.Select(entry => product.Type switch
        {
            PremiumProductType.Currencies => $"Description_Currencies_{Enum.Parse<CurrenciesEnum>(entry)}",
            PremiumProductType.AccountUpgrades or PremiumProductType.GardenEvents => $"Description_{product.Type}_{entry}",
            _ => $"Description_{product.Type}",
        }),
        .. product.Entries.Where(_ => product.Type == PremiumProductType.AccountUpgrades)
            .SelectMany(upgrade => (string[])[upgrade, $"PremiumOffer_{upgrade}"]),
    ];
}
