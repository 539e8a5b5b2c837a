using System.Globalization;
using Fernhollow.Foundation.Payment.Purchases;
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// The mirror of a purchase that the server has booked, and its celebration.
public sealed partial class PaymentManager
{
    private const float CongratulationSeconds = 1.5f;

    private readonly Queue<(string Package, PaymentRewardPopupData Reward)> _celebrations = new();

    /// <summary>The reward screen of a package has closed.</summary>
    public event Action<string>? PaymentSuccessAnimationEnded;

    /// <summary>The store's name in the payment log.</summary>
    public static string PaymentMethod => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux";

    // What the server booked holds, since a receipt may arrive after its sale has ended.
    private static int CoinsOf(Purchase purchase) => purchase.Booking?.Coins ?? purchase.Package.PaymentItem.Coins;

    private static void Report(Purchase purchase, string type)
    {
        var (name, product) = (purchase.Package.Identifier, purchase.Package.StorePackage);
        GameManager.FirebaseService.SendPurchase(purchase.TransactionId, (double)product.LocalizedPrice, product.IsoCurrencyCode, name);
        GameManager.GameStats.LoggingHandler.LogPayment(
            name, type, PaymentMethod, product.IsoCurrencyCode, CoinsOf(purchase), forced: true);
    }

    /// <param name="isLate">An earlier run paid for it, so no screen is waiting.</param>
    private void PayOut(Purchase purchase, bool isLate)
    {
        var offer = purchase.Booking?.Offer is { } id ? Catalogue.KnownOffer(id) : null;
        HandlePurchase(purchase, offer);
        HandlePaymentSuccessfully(purchase, offer, isLate);
    }

    /// <summary>Reports the purchase and counts it.</summary>
    private void HandlePurchase(Purchase purchase, PremiumOffer? offer)
    {
        var name = purchase.Package.Identifier;
        Report(purchase, offer is null ? "coins" : "starterPackage");
        User.BoughtPackages[name] = User.BoughtPackages.GetValueOrDefault(name) + 1;
        if (offer is not null)
        {
            PauseClientOffersAfter(offer);
            User.CountPurchase(offer.Id);
            offer.LastBuy = Now;
        }

        GameManager.OpenPopup<UIPayment>(PaymentPopupData.Pending);
        Backend.Save();
    }

    /// <summary>Credits the goods and celebrates them.</summary>
    private void HandlePaymentSuccessfully(Purchase purchase, PremiumOffer? offer, bool isLate)
    {
        var name = purchase.Package.Identifier;
        EventPaymentSuccess?.Invoke(name);
        if (offer is not null)
        {
            CreditOffer(name, offer, CoinsOf(purchase), isLate);
            if (LocalStore.TentOf(purchase) is { } tent)
            {
                RemoveTent(tent, offer.Id, isLate);
            }
        }
        else if (name == Config.PiggybankPaymentPackageName)
        {
            // The piggy bank credits its box itself, when the celebration is over.
            ShowPurchaseSuccessful(name, null, PiggybankManager.Instance.Payout);
        }
        else
        {
            CreditCoins(name, null, CoinsOf(purchase));
        }
    }

    private void CreditCoins(string package, PremiumOffer? offer, int coins)
    {
        Backend.SubModulePlayer.AddCurrency(CurrencyIds.Premium, coins);
        ShowPurchaseSuccessful(package, offer, coins);
    }

    private void CreditOffer(string package, PremiumOffer offer, int coins, bool isLate)
    {
        if (offer.IsIn(ShopCategory.SpecialDwarfs))
        {
            CreditCoins(package, offer, coins);
        }

        // A visitor's offer is celebrated by the visitor, who may have left since.
        if (isLate || !offer.IsIn(ShopCategory.Customer))
        {
            ShowPurchaseSuccessful(package, offer, 0);
        }

        AddPremiumOfferRewards(offer);
    }

    // The payment has taken the tent away on the server, which is told all the same. The screen that sold it clears the field.
    private static void RemoveTent(TentPlace tent, string offerId, bool isLate)
    {
        var date = Now.ToString(CultureInfo.CurrentCulture);
        if (tent.IsMonsterGarden)
        {
            Submodule_MonsterPlants.Instance.MonsterBlockerPayment(tent.FieldId, tent.GardenId, offerId, date);
            return;
        }

        Catalogue.BlockerPayment(offerId, tent.GardenId, tent.FieldId, date);
        if (isLate && GardenManager.Instance is { AreFieldsInPlay: true } gardens && gardens.ActualGardenId == tent.GardenId)
        {
            FieldManager.Instance.Fields[tent.FieldId].StartClearField(video: true, instant: false);
        }
    }

    private void ShowPurchaseSuccessful(string package, PremiumOffer? offer, int coins)
    {
        _celebrations.Enqueue((package, new PaymentRewardPopupData(offer, coins)));
        if (_celebrations.Count == 1)
        {
            StartRoutine(CelebrateInTurn());
        }
    }

    private IEnumerator<Wait> CelebrateInTurn()
    {
        while (_celebrations.TryPeek(out var next))
        {
            FlyingTextService.Instance.SpawnFlyingTextCongratulations("Congratulation_Payment_Success".Translate());
            SoundManager.Instance.PlayNormalSound(SoundName.PaymentSuccess);
            yield return Wait.Seconds(CongratulationSeconds);

            if (GameManager.OpenPopup<UIPaymentReward>(next.Reward, requireClickblocker: false) is UIPaymentReward screen)
            {
                yield return Wait.Until(() => !screen.ActiveInScene);
            }

            Log.Guard(next.Package, package => PaymentSuccessAnimationEnded?.Invoke(package));
            _celebrations.Dequeue();
        }
    }
}
