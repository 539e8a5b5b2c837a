namespace Fernhollow.Foundation.Adverts.Mediation;

/// <summary>Tells whether two descriptions are of the same advert, which they are when they come from the same auction.</summary>
public sealed class IronSourceAdInfoComparer : IEqualityComparer<AdInfo>
{
    private static readonly StringComparer s_auctions = StringComparer.InvariantCultureIgnoreCase;

    public static IronSourceAdInfoComparer Instance { get; } = new();

    public bool Equals(AdInfo? x, AdInfo? y) =>
        ReferenceEquals(x, y) || (x is not null && x.GetType() == y?.GetType() && s_auctions.Equals(x.AuctionId, y.AuctionId));

    public int GetHashCode(AdInfo info) => string.IsNullOrEmpty(info.AuctionId) ? 0 : s_auctions.GetHashCode(info.AuctionId);
}
