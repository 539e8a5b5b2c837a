/*
 * Shows the offer that belongs to a clicked tent, sells it, and clears the tent's field once the
 * purchase has succeeded. The derived screen says which garden and offer are meant and how a field
 * is cleared there. OnOpened fills the nodes and wires the button to Buy, and the answer comes
 * back through EndPurchase.
 */
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>Sells a camper's goods, whereupon he takes his tent off the field.</summary>
public abstract partial class BlockerOfferScreen(string fieldHeaderKey, string fieldDescriptionKey) : Screen<EventPopupData>
{
    protected abstract int GardenId { get; }

    protected abstract bool IsMonsterGarden { get; }

    /// <summary>The offer of the tent that was clicked.</summary>
    protected abstract string? OfferId { get; }

    /// <summary>The ground that the tent leaves free.</summary>
    protected abstract Sprite? FieldSprite { get; }

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        // Without an offer id, a known offer or a sale that can be bought there is nothing to
        // show, so the screen closes before any node is filled.
        if (OfferId is not { } offerId || SubModule_Premium.Instance.GetOffer(offerId) is not { } offer
            || new OfferSale(offer) is not { CanBeBought: true } sale)
        {
            OnClickClose();
            return;
        }

        ShowPrice(sale);
        (_headline.Text, _description.Text) = OfferTexts.Pitch(offer, days: IsMonsterGarden ? null : offer.Products[0].Amount);
        _offerIcon.Sprite = offer.IconSprite;
        _fieldIcon.Sprite = FieldSprite;
        _goods.Show(offer.Rewards()
            .Select(good => RewardData.GetRewardData(good.Type, $"{good.Id}", (int)good.Amount)).OfType<RewardData>());
    }

    protected abstract void ClearField(int fieldId);

    private void ShowPrice(OfferSale sale)
    {
        sale.Label(_buyButton, () => Buy(sale));
        // Without a discount this reads "-%", which is not seen because the badge is then switched
        // off.
        _discount.Label.Text = $"-{sale.Discount}%";
        _discount.Active = sale.Discount is not null;
        _oldPriceIcon.Sprite = sale.Currency is { } currency ? SpriteService.IconOf(currency) : null;
        _oldPriceIcon.Active = sale is { OldPrice: not null, Currency: not null };
        _oldPrice.Show(sale.OldPrice);
    }

    private void Buy(OfferSale sale)
    {
        // The place is fixed before the purchase starts, since Data and the garden may be
        // different ones by the time the answer comes.
        var tent = new TentPlace(GardenId, Data.FieldId, IsMonsterGarden);
        if (sale.Buy(bought => EndPurchase(tent, bought), tent))
        {
            AwaitAnswer(showOverlay: !sale.IsForMoney);
        }
    }

    // Also for a screen that was dropped for another one while it waited.
    private void EndPurchase(TentPlace tent, bool bought)
    {
        // A failed purchase only ends the waiting and leaves the offer open. After a successful
        // one the garden is compared first, because field ids repeat between gardens: a tent
        // bought on field 5 of garden 2 must not clear field 5 of garden 1.
        StopAwaiting();
        if (bought && tent.GardenId == GardenId)
        {
            ClearField(tent.FieldId);
            OnClickClose();
        }
    }
}
