/*
 * Picks the offer for the next visitor. Choose gathers the rows open to the player, lets a special
 * row replace them if few are left, draws one at random and works out when it ends.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;
using static Fernhollow.Model.Premium.OfferIds;

namespace Fernhollow.Game.Premium.Payment;

/// <summary>Decides which offer the next visitor brings, and for how long.</summary>
internal static class ClientOfferChoice
{
    private const int WateringPotMinutes = 10080;

    private static IEnumerable<DataClientOffer> Rows => ConfigManager.Config.ClientOffers.Values;
    private static User User => GameManager.User;

    /// <param name="useSupportOffer">Lets the support offer take the place of a last candidate.</param>
    public static ClientOffer? Choose(bool useSupportOffer, DateTime now)
    {
        var candidates = GetPossibleClientOffers();
        if (CheckForSpecialClientOffer(candidates.Count, useSupportOffer) is { } special)
        {
            candidates = [special];
        }

        if (candidates is [])
        {
            return null;
        }

        var row = candidates[Chance.Range(0, candidates.Count)];
        // The end depends on the whole list, not just on the drawn row: the watering pot as sole
        // candidate stays 10080 minutes, which is 7 days, but drawn from several it uses its row's
        // Duration.
        return new ClientOffer(row.Id, row.PremiumOfferId, candidates switch
        {
            [{ PremiumOfferId: WateringPotOffer }] => now.AddMinutes(WateringPotMinutes),
            [{ PremiumOfferId: SupportOfferId }] => DateTime.MaxValue,
            _ => now.AddMinutes(row.Duration),
        });
    }

    /// <summary>
    /// Level bounds are inclusive, and a row whose offer is missing from the catalogue is dropped.
    /// Offers with a payment package are judged by the packages bought, others by IsSoldOut.
    /// </summary>
    public static List<DataClientOffer> GetPossibleClientOffers() =>
    [
        .. Rows.Where(row => row.UsedForRandomGeneration && User.Level >= row.MinLevel && User.Level <= row.MaxLevel
            && SubModule_Premium.Instance.GetOffer(row.PremiumOfferId) is { } offer
            && !(offer.PaymentPackage is null ? offer.IsSoldOut(User) : IsPackageBoughtUp(offer))),
    ];

    /// <summary>The row that takes the place of so few ordinary candidates, if one does.</summary>
    private static DataClientOffer? CheckForSpecialClientOffer(int candidates, bool useSupportOffer)
    {
        // One ordinary candidate still gives way to the support offer, two do not. The VIP offer
        // below needs none left and the watering pot bought up.
        if (candidates <= 1 && useSupportOffer && !CheckIfClientOfferBought(SupportOfferId)
            && GetClientOffer(SupportOfferId) is { } support)
        {
            return support;
        }

        var isVipDue = candidates == 0 && CheckIfClientOfferBought(WateringPotOffer) && !CheckIfClientOfferBought(VipOffer);
        return isVipDue ? GetClientOffer(VipOffer) : null;
    }

    /// <summary>
    /// Searches the rows without the level and random generation filters, so a special offer can
    /// come from a row that the ordinary draw leaves out.
    /// </summary>
    private static DataClientOffer? GetClientOffer(string offerId) => Rows.FirstOrDefault(row => row.PremiumOfferId == offerId);

    /// <summary>
    /// An offer without a row, a catalogue entry or a payment package counts as not bought.
    /// </summary>
    private static bool CheckIfClientOfferBought(string offerId) =>
        GetClientOffer(offerId) is not null
        && SubModule_Premium.Instance.GetOffer(offerId) is { PaymentPackage: not null } offer && IsPackageBoughtUp(offer);

    private static bool IsPackageBoughtUp(PremiumOffer offer) =>
        User.BoughtPackages.TryGetValue(offer.PackageName, out var count) && count >= offer.MaxBuyAmount;
}
