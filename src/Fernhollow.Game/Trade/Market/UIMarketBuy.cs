/*
 * Lets the player choose how many units of an offer to buy and sends the purchase. OnOpened fills
 * the screen, and each change of the amount runs CheckBuyButton, which weighs the total against
 * the money and the amount against the room. Buy hands over to Submodule_Market.CheckBuy, whose
 * events lead to Finish or, after other errors, just end the wait. Finish writes the remaining
 * units into the record that the market's row shares.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Market;

/// <summary>Opens <see cref="UIMarketBuy"/> with the very record that the market's row shows.</summary>
public sealed record MarketOfferPopupData(MarketOffer MarketOffer) : IPopupData;

/// <summary>Buys some units of one offer.</summary>
public sealed partial class UIMarketBuy : Screen<MarketOfferPopupData>
{
    private MarketOffer Offer => Data.MarketOffer;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        UserButton.Clicked.Add(() => MessengerManager.Instance.OpenChat(new Person(Offer.UserId, Offer.UserData)));
        Amount.Changed += CheckBuyButton;
        // Getting fewer units than asked means that the offer is used up. Of 10 units, 4 asked and
        // 4 bought leave 6, but 4 asked and 3 bought leave 0.
        Submodule_Market.Instance.OnMarketBuy +=
            (offer, asked, bought) => Finish(offer, left: bought < asked ? 0 : offer.ItemAmount - asked);
        Submodule_Market.Instance.OnMarketBuyFail += HandleBuyFail;
    }

    protected override void OnOpened()
    {
        var item = Offer.Item;
        _tile.Show(item);
        _avatar.SetAvatar(Offer.UserData.EquippedAvatar);
        _price.Show(Offer.PriceAmount);
        _name.Text = item.TranslatedName;
        _seller.Text = Offer.UserData.UserName;
        _offered.Text = CurrencyHelper.GetAmountFormated(Offer.ItemAmount);

        // An answer could not be read before the friends' screen opens, which lists the conversations.
        UserButton.Enabled = _chat.Active = FeatureManager.IsUnlocked(FeatureType.Relationships);
        BuyButton.Interactable = item.Held.Level > 0;
        Amount.Interactable = item.FreeRoom > 0;
        // The slider ends at what fits: with 50 units offered and room for 20 it ends at 20.
        Amount.Offer(1, Offer.ItemAmount, 1, sliderEnd: Math.Min(item.FreeRoom, Offer.ItemAmount));
    }

    private void CheckBuyButton()
    {
        var total = (long)Offer.PriceAmount * Amount.Value;
        var coins = GameManager.User.Money.GetValueOrDefault(Offer.PriceId);
        var lacksRoom = Offer.Item.FreeRoom < Amount.Value;
        _coins.Show(coins);
        _total.Show(total, isLacking: coins < total);
        Amount.InputField.Label.Color = lacksRoom ? StyleHelper.RedColor : StyleHelper.DarkColor;
        // Lack of money is named before lack of room, yet the amount turns red for missing room in
        // either case.
        BuyButton.SetDeal(coins < total ? "market_buy_not_enough_money" : lacksRoom ? "market_buy_storage_full" : null, Buy);
    }

    private void Buy()
    {
        // Comes first because CheckBuy can fail before it returns, and the wait must have begun by
        // then.
        AwaitAnswer();
        Submodule_Market.Instance.CheckBuy(Offer, Amount.Value);
    }

    private void HandleBuyFail(string error)
    {
        if (error == Submodule_Market.OfferNotFound)
        {
            // A vanished offer is treated as sold out, which takes its row from the market. Other
            // errors leave the screen open for another try.
            Finish(Offer, left: 0);
        }
        else
        {
            StopAwaiting();
        }
    }

    private void Finish(MarketOffer offer, int left)
    {
        // Must precede the refresh, which leaves out offers whose amount is 0.
        offer.ItemAmount = left;
        UIMarket.Shown?.RefreshMarketEntries();
        CloseOnAnswer();
    }
}
