/*
 * Holds the ids in the tables of the shop and the bank against the tables they point into, and the
 * payment packages against the price list. The packages are compared in both directions, because a
 * package without a price cannot be charged and a price without a package cannot be offered.
 */
using Fernhollow.Server.Content;
using Fernhollow.Server.Premium.Payment;
using static Fernhollow.Server.Content.DataCheck;

namespace Fernhollow.Server.Premium;

/// <summary>What game and server take for granted in the tables of the shop and the bank. The offers have an <see cref="OfferCatalogue"/>.</summary>
internal sealed class ShopDataRules : IDataRules
{
    public void Check(DataCheck check, FernConfigData config)
    {
        Rows(config.CurrencyExchange)
            .Names(config.Currencies, exchange => exchange.SourceCurrency)
            .Names(config.Currencies, exchange => exchange.TargetCurrency)
            .Names(config.Icons, exchange => exchange.Icon);
        Rows(config.SpecialPass).Names(config.Icons, pass => pass.Icon);
        Rows(config.ClientOffers).Names(config.CustomerSkins, offer => offer.UsedSkin);
        Rows(config.CalendarDays).Names(config.Calendar, day => day.CalendarId);
        Rows(config.PremiumOfferTrigger)
            .Names(config.CurrencyExchange, trigger => trigger.CurrencyExchangeId)
            .Names(config.Quests, trigger => trigger.QuestIdTrigger);
        Rows(config.FreePremiumOffers).Has([1]);
        Rows(config.UpgradeCards).CountsFromOne();
        // Each opening raises the player's level by one, so the levels must follow one another
        // without a gap.
        Rows(config.PiggybankLevels).CountsFromOne();
        CheckPackages(config, check.Read<PriceList>(nameof(PriceList)).Packages);
    }

    private static void CheckPackages(FernConfigData config, StorePackage[] sold)
    {
        // The first direction, from the configuration to the price list. A package that is absent
        // there counts 0 and one listed twice counts 2, and both fail.
        Rows(config.PaymentPackages)
            .Names(config.Icons, package => package.Icon)
            .Unique(package => package.PackageName)
            .Each(package => sold.Count(one => one.Name == package.PackageName) == 1, "the price list must hold it once");

        // The other direction. With A and B on the price list, P for the piggy bank, and only A
        // and P configured, Except leaves B, which is reported. The piggy bank's package is added
        // because its name is a setting of its own. If several are missing, the first is named.
        var named = config.PaymentPackages.Values.Select(package => package.PackageName);
        if (sold.Select(one => one.Name).Append(config.PiggybankPaymentPackageName).Except(named).ToList() is [var lost, ..])
        {
            throw new ConfigException(nameof(config.PaymentPackages), null, $"the package {lost} is missing");
        }
    }
}
