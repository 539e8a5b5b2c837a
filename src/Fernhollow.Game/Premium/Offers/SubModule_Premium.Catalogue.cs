using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Offers;

// What can be asked of the catalogue without a request.
public sealed partial class SubModule_Premium
{
    private const int RarityScale = 100;

    /// <summary>The offers by shop category. Every overview replaces them all.</summary>
    public Dictionary<int, List<PremiumOffer>> Offers { get; private set; } = [];

    public PremiumOffer? GetOffer(string? offerId) =>
        Offers.Values.SelectMany(offers => offers).FirstOrDefault(offer => offer.Id == offerId);

    /// <summary>An offer that the configuration or the server named, and that the catalogue therefore holds.</summary>
    public PremiumOffer KnownOffer(string offerId) => GetOffer(offerId) ?? throw new KeyNotFoundException($"There is no offer {offerId}.");

    /// <param name="checkIfPossible">Leaves out what the player cannot buy now; this starts the time of limited offers.</param>
    /// <returns>Null for a category without offers.</returns>
    public List<PremiumOffer>? GetOffersOfCategory(int categoryId, bool checkIfPossible) =>
        checkIfPossible ? Offers.GetValueOrDefault(categoryId)?.FindAll(IsPossible) : Offers.GetValueOrDefault(categoryId);

    /// <summary>Draws by rarity, which favours the earlier offers.</summary>
    public PremiumOffer? GetRandomOfferOfCategory(int categoryId, bool checkIfPossible) =>
        GetOffersOfCategory(categoryId, checkIfPossible) is { Count: > 0 } offers
            ? offers.Find(offer => Chance.Range(0, RarityScale) <= offer.Rarity) ?? offers[Chance.Range(0, offers.Count)]
            : null;

    private bool IsPossible(PremiumOffer offer) =>
        offer.AdmitsLevel(User.Level) && !offer.IsSoldOut(User) && offer.SecondsToWait(FernDateTime.UtcNow) == 0
        && PremiumShopManager.Instance.StillRuns(offer);
}
