/*
 * Turns one tier of a premium offer into a card. SetEntry stores Data, on which PremiumOffer, Sale
 * and Held depend, clears what an earlier entry may have left, and calls Fill. Fill looks at the
 * inventory first: a held offer gets a button that uses it, any other gets its price or the free
 * label, which a waiting time then replaces. Derived cards override Fill and can reuse its
 * helpers.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Shop.Entries;

/// <summary>Sells one tier of an offer for a currency or for money, or uses it if the inventory holds it.</summary>
public class OfferEntryPremiumOffer(Sprite plate, bool completeRow) : OfferEntry(plate, completeRow)
{
    private const int FullDiscount = 100;
    private const int MinutesPerHour = 60;

    public OfferEntryPremiumOffer() : this(Ui.Kit.Plate.Card, completeRow: false)
    {
    }

    public PremiumOffer PremiumOffer => Data.PremiumOffer;

    /// <summary>
    /// Throws if read before SetEntry, and so do PremiumOffer, Sale and Held, which build on it.
    /// </summary>
    protected OfferEntryDataPremiumOffer Data { get => field ?? throw new InvalidOperationException("The entry is empty."); private set; }

    /// <summary>
    /// Made anew on each read. ShowPrice therefore keeps one in a local, so that label and discount
    /// come from the same sale.
    /// </summary>
    protected OfferSale Sale => new(PremiumOffer, Data.AmountKey);

    protected int Held => SubModule_Inventory.Instance.GetInventoryItemAmount(InventoryItemType.Offer, PremiumOffer.Id);

    /// <summary>
    /// Sealed, so that derived cards vary only what Fill does and can count on Data being set by
    /// then.
    /// </summary>
    public sealed override void SetEntry(IOfferEntryData entryData)
    {
        Data = (OfferEntryDataPremiumOffer)entryData;
        Name = PremiumOffer.Name;
        Header.Text = PremiumOffer.TranslatedName;
        Picture.Sprite = PremiumOffer.IconSprite;
        BuyButton.Interactable = true;
        // The path for a held offer touches neither the old price nor the badge, so those of an
        // earlier entry would stay without this reset.
        OldPrice.Show(null);
        ShowDisturber(null);
        Fill();
    }

    /// <summary>Shows what follows the name and the picture.</summary>
    protected virtual void Fill()
    {
        // Only an offer with exactly one product, and one that has entries, gets a description.
        // Tier 3 of a product with amount 2 gives an extent of 6.
        ShowDescription(PremiumOffer.Products is [{ Entries: not [] } only] ? OfferTexts.Extent(only, Data.AmountKey * only.Amount) : null);
        if (Held > 0)
        {
            ShowHeld();
            return;
        }

        ShowPrice();
        // Must follow ShowPrice, since it overwrites the button's text and takes its action away.
        // The discount stays visible.
        if (PremiumOffer.SecondsToWait(FernDateTime.UtcNow) is > 0 and var seconds)
        {
            // Rounded up, so 61 seconds become 2 minutes and a running wait never shows 0.
            var minutes = (int)Math.Ceiling(TimeSpan.FromSeconds(seconds).TotalMinutes);
            // Hours are cut to whole ones: 60 still shows as 60 minutes, 61 as 1 hour and 150 as 2
            // hours.
            var time =
                minutes > MinutesPerHour ? minutes / MinutesPerHour + "short_hours".Translate() : minutes + "short_minutes".Translate();
            ShowAction($"{"ready_in".Translate()} {time}", ButtonStyle.Gold, null);
        }
    }

    protected void ShowHeld() => ShowAction($"x {Held}", ButtonStyle.Blue, OnBuyButtonClickInventory);

    protected void ShowPrice()
    {
        var sale = Sale;
        // Hides the whole card when this tier can't be bought.
        Active = sale.CanBeBought;
        if (sale.IsFree)
        {
            SetToFreeOffer();
        }
        else
        {
            sale.Label(BuyButton, OnBuyButtonClick, ButtonStyle.Gold);
        }

        // A free offer counts as 100 percent off; a null discount hides the badge.
        SetDiscount(sale.IsFree ? FullDiscount : sale.Discount, sale.OldPrice);
    }

    /// <summary>
    /// When not ready, the label stays but the null action makes the button unclickable.
    /// </summary>
    protected void SetToFreeOffer(bool isReady = true) =>
        ShowAction("PremiumOffer_ForFree".Translate(), ButtonStyle.Green, isReady ? OnBuyButtonClick : null);

    protected void OnBuyButtonClick() => Buy(Sale);

    protected sealed override void OnInfoButtonClick()
    {
        base.OnInfoButtonClick();
        OpenInformationPopUp();
    }

    protected virtual void OpenInformationPopUp()
    {
        if (Data.ShopStyle is ShopStyle.Booster or ShopStyle.FreeBooster)
        {
            BoosterScreens.OpenInformation(PremiumOffer);
        }
        else
        {
            GameManager.OpenPopup<UIPremiumOfferPreview>(
                new PremiumProductPreviewPopupData(PremiumOffer.Products, Data.AmountKey, Header.Text));
        }
    }

    private void SetDiscount(int? percent, string? oldPrice)
    {
        ShowDisturber(percent is null ? null : $"-{percent}%");
        OldPrice.Show(oldPrice);
    }

    private void OnBuyButtonClickInventory()
    {
        // Raised before Use, so that a listening screen is locked before an answer can arrive.
        RaiseButtonClicked();
        SubModule_Inventory.Instance.Use(InventoryItemType.Offer, PremiumOffer.Id, 1);
    }
}
