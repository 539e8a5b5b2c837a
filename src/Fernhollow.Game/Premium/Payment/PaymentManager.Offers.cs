/*
 * Carries a purchase in the game's currencies from the click to its outcome. BuyPremiumOffer notes
 * the shop entry and the callback, then passes the order to the catalogue; the handlers below take
 * the answer, charge the player, credit or store the goods, and finish. Success and refusal both
 * end in EndBuying, which releases the noted entry and callback. AddPremiumOffer also serves
 * contest rewards, which cost nothing here.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment;

// Offers bought with the game's own currencies.
public sealed partial class PaymentManager
{
    private const int RefusalTextSize = 45;

    /// <summary>
    /// Belong to the purchase under way and are null between purchases; the entry is also null when
    /// the caller gave none.
    /// </summary>
    private OfferEntry? _buyingEntry;
    private Action<bool>? _buyingEnded;

    public event Action<string>? EventPremiumOfferFailed;

    /// <summary>Buys a tier of an offer, unless another purchase still awaits its answer.</summary>
    /// <param name="offerEntry">The entry to refill afterwards, and to show a refusal on.</param>
    /// <param name="tent">The tent that leaves with it.</param>
    /// <param name="ended">Hears later whether it was bought.</param>
    /// <returns>Whether it has started; only then is there an end to wait for.</returns>
    public bool BuyPremiumOffer(
        string offerId, int currency, int amount, OfferEntry? offerEntry = null, TentPlace? tent = null, Action<bool>? ended = null)
    {
        // Leaves before the two fields are set, so the running purchase keeps its own entry and
        // callback, and the refused caller's callback is not called.
        if (Catalogue.IsBuying)
        {
            return false;
        }

        // The server must have seen the garden's earnings before it checks the price.
        Backend.SendFieldBulks();
        (_buyingEntry, _buyingEnded) = (offerEntry, ended);
        if (Catalogue.KnownOffer(offerId).ToInventory)
        {
            Catalogue.BuyToInventory(offerId, currency, amount);
        }
        else
        {
            Catalogue.Buy(offerId, currency, amount, tent?.IsMonsterGarden ?? false, tent?.FieldId, tent?.GardenId);
        }

        return true;
    }

    /// <summary>Credits an offer's answers and shows the result: a chest, the visitor's thanks, or a plain message.</summary>
    public void AddPremiumOffer(PremiumOffer offer, PremiumBuyResponseData[] answers, bool isInventoryUse = false, bool showPopup = true)
    {
        Array.ForEach(answers, AddPremiumOfferReward);
        // The goods are credited by now, and these branches only choose what is shown. A booster
        // without upgrade cards falls through to the next ones. Turning off showPopup silences
        // just the plain message, not the booster screen or the visitor.
        if (offer.IsBooster && OpenBoosterPopupData.Of(offer, answers) is { UpgradeCards.Count: > 0 } booster)
        {
            BoosterScreens.Open(booster);
        }
        else if (ClientOfferActive && ClientOffer?.PremiumOfferId == offer.Id)
        {
            HandleComplete(offer.Id, answers);
        }
        else if (showPopup && !isInventoryUse)
        {
            GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
            {
                HeaderTranslationTag = "premium_shop_bought_header",
                DescriptionTranslationTag = "premium_shop_bought",
                AcceptTranslationTag = "okay",
            });
        }
    }

    private void HandleBuyPremiumOffer(string offerId, int amount, PremiumBuyResponseData[] answers)
    {
        var offer = Catalogue.KnownOffer(offerId);
        Charge(offer, amount);
        User.CountPurchase(offerId);
        AddPremiumOffer(offer, answers);
        FinishPurchase(offer, amount);
    }

    // The sub-module has counted this purchase already.
    private void HandleBuyToInventory(string offerId, int amount)
    {
        var offer = Catalogue.KnownOffer(offerId);
        Charge(offer, amount);
        // Nothing is credited yet: the offer itself goes into the inventory, in the amount bought.
        SubModule_Inventory.Instance.AddInventoryItem(InventoryItemType.Offer, offerId, amount);
        if (GameManager.PopUpModule.IsPopupActive<UIInventoryItem>())
        {
            UIPremiumShop.Opened?.OnClickClose();
        }
        else
        {
            GameManager.OpenPopup<UIBoughtSelection>(new BoughtSelectionPopupData(new InventoryItem(offerId, amount), offer));
        }

        FinishPurchase(offer, amount);
    }

    /// <summary>
    /// Logs the price before the discount but takes what is due: a tier listed at 100 and due at 80
    /// is logged as 100 and costs 80. The log names one currency, while the loop takes each charge
    /// of the tier.
    /// </summary>
    private static void Charge(PremiumOffer offer, int amount)
    {
        var listed = offer.PriceOf(amount);
        var category = Config.ShopCategories[offer.Category].Name;
        GameManager.GameStats.LoggingHandler.Log(
            amount, listed.Listed, listed.Currency, LogAction.Shop, category.Replace(" ", ""), offer.Name.Replace(" ", ""));

        foreach (var price in offer.Charges(amount))
        {
            Backend.SubModulePlayer.RemoveCurrency(price.Currency, price.Due);
        }
    }

    private void FinishPurchase(PremiumOffer offer, int amount)
    {
        ContestManager.ScoreActions(ParkContestType.booster, Config.BoostersIn(offer));
        offer.LastBuy = Now;
        // The entry may have gone while the answer was awaited. It is refilled before EndBuying
        // forgets it, and after LastBuy is set, so that it is built from the offer's new state.
        if (_buyingEntry.Exists())
        {
            _buyingEntry.SetEntry(new OfferEntryDataPremiumOffer(offer, amount, offer.ShopStyle));
        }

        EndBuying(bought: true);
        Backend.Save();
    }

    private void EndBuying(bool bought)
    {
        // Both fields are cleared before the callback runs, so if it starts another purchase, that
        // one's entry and callback are not wiped.
        var ended = _buyingEnded;
        (_buyingEntry, _buyingEnded) = (null, null);
        ended?.Invoke(bought);
    }

    /// <summary>
    /// Nothing needs paying back, as the charge is made only on success. Listeners get the
    /// untranslated key, and EndBuying comes last because the text still needs the entry.
    /// </summary>
    private void HandleBuyPremiumOfferFail(string message)
    {
        EventPremiumOfferFailed?.Invoke(message);
        if (_buyingEntry.Exists())
        {
            FlyingTextService.Instance.SpawnFlyingText(message.Translate(), _buyingEntry, RefusalTextSize);
        }

        EndBuying(bought: false);
    }

    private void HandleContestOfferReward(string offerId, PremiumBuyResponseData[] answers) =>
        AddPremiumOffer(Catalogue.KnownOffer(offerId), answers);

    /// <summary>
    /// Stores the given maximum as the amount received, replacing the earlier value rather than
    /// adding to it, and shows nothing.
    /// </summary>
    private void HandleFreeOffer(int configId, int maxAmount, PremiumBuyResponseData answer)
    {
        AddPremiumOfferReward(answer);
        User.ReceivedFreeOffers[configId] = maxAmount;
    }
}
