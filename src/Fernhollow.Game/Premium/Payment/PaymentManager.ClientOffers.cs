using System.Globalization;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// The offers that a visitor brings, one at a time and with a pause between two.
public sealed partial class PaymentManager
{
    private const string ClientOfferBlob = "PaymentSaveData";
    private const int Minute = 60;
    private const int LastWateringPotPauseMinutes = 1440;

    /// <summary>An offer starts, or its visitor may come back; carries <see cref="ClientOffer.ClientOfferId"/>.</summary>
    public event Action<int>? EventClientOfferActive;
    public event Action<int>? EventClientOfferExpired;

    /// <summary>The running offer was bought and credited.</summary>
    public event Action<string, PremiumBuyResponseData[]>? EventPremiumOffer;

    /// <summary>The running offer while <see cref="ClientOfferActive"/>, and otherwise the last one.</summary>
    public ClientOffer? ClientOffer { get; private set; }
    public bool ClientOfferActive { get; private set; }
    public bool ClientOfferCooldownActive => ClientOfferCooldown > Now;
    public DateTime ClientOfferCooldown { get; private set; }

    private bool SupportOfferIsNext => ClientOffer?.PremiumOfferId is OfferIds.WateringPotOffer or OfferIds.VipOffer;

    /// <summary>The store's name of a configured package; empty for none.</summary>
    public static string GetPaymentPackageName(int? packageId) =>
        Config.PaymentPackages.Values.FirstOrDefault(package => package.Id == packageId)?.PackageName ?? "";

    /// <summary>A customer was served.</summary>
    public void HandleComplete(string customerId) => OfferIfIdle();

    /// <summary>A customer was sent away. The visitor comes back later if enough of the offer is left.</summary>
    public void HandleDismiss(string customerId)
    {
        if (!ClientOfferActive)
        {
            OfferIfIdle();
        }
        else if (ClientOffer is { } offer && customerId == offer.ClientOfferId.ToString(CultureInfo.InvariantCulture))
        {
            var minutes = Config.ClientOffers[offer.ClientOfferId].Interval;
            if ((offer.EndDate - Now).TotalMinutes > minutes)
            {
                offer.NextSpawnDate = Now.AddMinutes(minutes);
                CheckAt(offer.NextSpawnDate);
            }
            else
            {
                StartClientOfferPause(Config.ClientOfferCooldown);
            }
        }
    }

    private void HandleComplete(string premiumOfferId, PremiumBuyResponseData[] answers)
    {
        var wasLast = premiumOfferId == OfferIds.WateringPotOffer && ClientOfferChoice.GetPossibleClientOffers() is [];
        StartClientOfferPause(wasLast ? LastWateringPotPauseMinutes : Config.ClientOfferCooldown);
        EventPremiumOffer?.Invoke(premiumOfferId, answers);
    }

    // Any offer bought with money ends the running one, whose visitor must not stay behind with nothing to sell.
    private void PauseClientOffersAfter(PremiumOffer paid)
    {
        var ended = ClientOfferActive && ClientOffer?.PremiumOfferId != paid.Id ? ClientOffer : null;
        StartClientOfferPause(Config.ClientOfferCooldown);
        if (ended is not null)
        {
            EventClientOfferExpired?.Invoke(ended.ClientOfferId);
        }
    }

    private void StartClientOfferPause(int minutes)
    {
        ClientOfferActive = false;
        ClientOfferCooldown = Now.AddMinutes(minutes);
        Backend.AddTimeCheck(CheckClientOfferCustomer, (minutes + 1) * Minute, repeat: false);
    }

    private void OfferIfIdle() => CreateNewClientOffer(useSupportOffer: false);

    private void CreateNewClientOffer(bool useSupportOffer)
    {
        if (!ClientOfferActive && !ClientOfferCooldownActive && ClientOfferChoice.Choose(useSupportOffer, Now) is { } offer)
        {
            (ClientOffer, ClientOfferActive) = (offer, true);
            EventClientOfferActive?.Invoke(offer.ClientOfferId);
            CheckAt(offer.EndDate);
        }
    }

    private void CheckClientOfferCustomer()
    {
        if (!ClientOfferActive || ClientOffer is not { } offer)
        {
            OfferIfIdle();
        }
        else if (offer.EndDate > Now)
        {
            EventClientOfferActive?.Invoke(offer.ClientOfferId);
        }
        else
        {
            ClientOfferActive = false;
            EventClientOfferExpired?.Invoke(offer.ClientOfferId);
            CreateNewClientOffer(SupportOfferIsNext);
        }
    }

    // The timer's first tick may come at once and the seconds are cut off, so two more make sure that the time has passed.
    private void CheckAt(DateTime time)
    {
        if (SecondsUntil(time) is < int.MaxValue - 1 and var seconds)
        {
            Backend.AddTimeCheck(CheckClientOfferCustomer, seconds + 2, repeat: false);
        }
    }

    private void SaveClientOffer() =>
        Backend.SetSaveData(ClientOfferBlob, new SaveDataPaymentManager(ClientOfferCooldown, ClientOfferActive, ClientOffer));

    private void LoadClientOffer()
    {
        var saved = Backend.GetSavedData<SaveDataPaymentManager>(ClientOfferBlob);
        ClientOffer = saved?.ClientOffer;
        ClientOfferCooldown = saved?.ClientOfferCooldown ?? default;
        if (ClientOfferCooldownActive)
        {
            CheckAt(ClientOfferCooldown);
        }
        else if (saved is { ClientOfferActive: true, ClientOffer: { } offer } && offer.EndDate > Now && CanStillBeBought(offer))
        {
            ClientOfferActive = true;
            CheckAt(offer.EndDate);
            if (offer.NextSpawnDate > Now)
            {
                CheckAt(offer.NextSpawnDate);
            }
            else
            {
                EventClientOfferActive?.Invoke(offer.ClientOfferId);
            }
        }
        else
        {
            CreateNewClientOffer(SupportOfferIsNext);
        }
    }

    private static bool CanStillBeBought(ClientOffer running) =>
        Config.ClientOffers.GetValueOrDefault(running.ClientOfferId)?.PremiumOfferId == running.PremiumOfferId
        && Catalogue.GetOffer(running.PremiumOfferId) is { } offer && !offer.IsSoldOut(User);
}
