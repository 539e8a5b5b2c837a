/*
 * Brings in the visitor with the running offer and follows the payment events that end the visit.
 * The visitor stands in _shown among the other customers, takes up one of their places and is
 * found there by type. AddPremiumOfferCustomer adds one only while there is none, so there is at
 * most one at a time.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Trade.Customers.Screens;

namespace Fernhollow.Game.Trade.Customers;

// The one customer whom the client makes itself: the visitor who brings the running offer.
public sealed partial class CustomerManager
{
    private static PaymentManager Payment => PaymentManager.Instance;

    private CustomerDataPremiumOffer? Visitor => _shown.Values.OfType<CustomerDataPremiumOffer>().FirstOrDefault();

    private void FollowClientOffers()
    {
        Payment.EventClientOfferActive += _ => AddPremiumOfferCustomer(setPosition: true);
        Payment.EventClientOfferExpired += _ => HandleClientOfferExpired();
        // A purchase can be reported by offer id or by package name. Whichever is handled first
        // removes the visitor, so a second report finds nobody to thank.
        Payment.EventPremiumOffer += (offerId, _) => HandlePurchase(Visitor?.PremiumOffer.Id == offerId);
        Payment.EventPaymentSuccess += paymentId => HandlePurchase(Visitor?.PremiumOffer.PackageName == paymentId);
    }

    /// <summary>
    /// Asked whenever new customers are looked for, hence the test of the cooldown; the event of an
    /// offer becoming active goes straight to AddPremiumOfferCustomer.
    /// </summary>
    private void CheckForPremiumOfferCustomer(bool setPosition)
    {
        if (Payment is { Initialized: true, ClientOfferCooldownActive: false })
        {
            AddPremiumOfferCustomer(setPosition);
        }
    }

    private void AddPremiumOfferCustomer(bool setPosition)
    {
        // Testing IsFull is enough here, because the limit to one customer ends with the lesson,
        // which must be complete anyway.
        if (AreCustomersInView && !IsFull && Visitor is null && CustomerTutorial.IsComplete
            && Payment is { ClientOfferActive: true, ClientOffer: { } running } && running.NextSpawnDate <= FernDateTime.UtcNow
            && SubModule_Premium.Instance.GetOffer(running.PremiumOfferId) is { } offer)
        {
            var skin = ConfigManager.Config.CustomerSkins[ConfigManager.Config.ClientOffers[running.ClientOfferId].UsedSkin];
            Show(new CustomerDataPremiumOffer(running, offer, skin), setPosition, xPositionCorrection: 0);
            CheckTimer();
        }
    }

    private void HandleClientOfferExpired()
    {
        if (Visitor is { } visitor)
        {
            UICustomer.Showing(visitor)?.OnClickClose();
            visitor.CustomerObject.Dismiss();
            _shown.Remove(visitor.CustomerId);
            // Unlike RemoveCustomer, this lets the next customers walk in at once, without waiting
            // for the visitor to set out.
            ShowAllCustomer();
        }
    }

    private void HandlePurchase(bool isVisitorsOffer)
    {
        if (isVisitorsOffer && Visitor is { } visitor)
        {
            RemoveCustomer(visitor.CustomerId);
            Thank(visitor);
        }
    }
}
