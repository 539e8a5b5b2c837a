namespace Fernhollow.Game.Premium.Payment;

/// <summary>The offer that a visitor carries into the garden.</summary>
/// <param name="ClientOfferId">The configuration's row, and as text the visitor's customer id.</param>
public sealed record ClientOffer(int ClientOfferId, string PremiumOfferId, DateTime EndDate)
{
    /// <summary>The earliest return of a visitor who was sent away.</summary>
    public DateTime NextSpawnDate { get; set; }
}

/// <summary>The save blob of the visitors' offers.</summary>
public sealed record SaveDataPaymentManager(DateTime ClientOfferCooldown, bool ClientOfferActive, ClientOffer? ClientOffer);
