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
        if (candidates.Count <= 1 && useSupportOffer && !IsBoughtUp(SupportOfferId) && RowOf(SupportOfferId) is { } support)
        {
            candidates = [support];
        }
        else if (candidates is [] && IsBoughtUp(WateringPotOffer) && !IsBoughtUp(VipOffer) && RowOf(VipOffer) is { } vip)
        {
            candidates = [vip];
        }

        if (candidates is [])
        {
            return null;
        }

        var row = candidates[Chance.Range(0, candidates.Count)];
        return new ClientOffer(row.Id, row.PremiumOfferId, candidates switch
        {
            [{ PremiumOfferId: WateringPotOffer }] => now.AddMinutes(WateringPotMinutes),
            [{ PremiumOfferId: SupportOfferId }] => DateTime.MaxValue,
            _ => now.AddMinutes(row.Duration),
        });
    }

    public static List<DataClientOffer> GetPossibleClientOffers() =>
    [
        .. Rows.Where(row => row.UsedForRandomGeneration && User.Level >= row.MinLevel && User.Level <= row.MaxLevel
            && SubModule_Premium.Instance.GetOffer(row.PremiumOfferId) is { } offer
            && !(offer.PaymentPackage is null ? offer.IsSoldOut(User) : IsPackageBoughtUp(offer))),
    ];

    private static DataClientOffer? RowOf(string offerId) => Rows.FirstOrDefault(row => row.PremiumOfferId == offerId);

    private static bool IsBoughtUp(string offerId) =>
        RowOf(offerId) is not null
        && SubModule_Premium.Instance.GetOffer(offerId) is { PaymentPackage: not null } offer && IsPackageBoughtUp(offer);

    private static bool IsPackageBoughtUp(PremiumOffer offer) =>
        User.BoughtPackages.TryGetValue(PaymentManager.GetPaymentPackageName(offer.PaymentPackage), out var count)
        && count >= offer.MaxBuyAmount;
}
