/*
 * Sends the market's calls to the backend and keeps the player's own offers, money and stock in
 * step with the answers. Adding, buying and withdrawing pass through Begin, which either reports
 * an obstacle or sets the pending flag; the answer's handler or Fail clears it. Money and stock
 * are booked only once an answer has arrived, so a failed call leaves nothing to undo. Outcomes
 * are raised as events, to which UIMarket, UIMarketBuy and MarketManager listen. Lists are
 * requested without the flag, and a purchase repeats the last list request before it is sent.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Market;

/// <summary>The market's calls and the player's own offers. One offer, purchase or withdrawal is under way at a time.</summary>
public sealed class Submodule_Market : SubModule<Submodule_Market>
{
    /// <summary>
    /// UIMarketBuy compares errors with this text: it alone makes that screen treat the offer as
    /// gone and close.
    /// </summary>
    public const string OfferNotFound = "offer_not_found";

    private const string AlreadyPending = "already_pending";

    private List<MarketOffer> _myMarketOffers = [];
    /// <summary>
    /// Begin sets it, and each answer handler or Fail must clear it. A path that ended without
    /// doing so would have later offers, purchases and withdrawals refused as pending.
    /// </summary>
    private bool _isPending;

    // Null for the list of the newest offers.
    private MarketSearchData? _lastSearchData;

    public event Action<MarketOffer>? OnMarketAdd;
    public event Action<string>? OnMarketAddFail;
    public event Action<List<MarketOffer>>? OnMarketSearch;
    public event Action<string>? OnMarketSearchFail;

    /// <summary>The offer, the units asked for and the units bought.</summary>
    public event Action<MarketOffer, int, int>? OnMarketBuy;

    public event Action<string>? OnMarketBuyFail;
    public event Action<MarketOffer>? OnMarketRevoke;
    public event Action<string>? OnMarketRevokeFail;
    public event Action<List<MarketOffer>>? OnGetMyOffers;
    public event Action<string>? OnGetMyOffersFail;
    public event Action? OnMaxOffersIncreased;
    public event Action<Dictionary<int, long>>? OnCurrencyEarned;

    /// <summary>Whether earnings wait for the next list of the player's own offers.</summary>
    public bool ShowNotificationMarker { get; private set; }

    public int ActualOfferCount => _myMarketOffers.Count;

    public bool HasFreeSlot => ActualOfferCount < User.MaxMarketOffers;

    public static int CalculateMarketFee(long price) => TradeRules.Fee(price, ConfigManager.Config.MarketFee);

    public void IncreaseMaxOffers(int amount)
    {
        // The upgrade is booked before the event, since UIMarket answers the event by reading the
        // limit again.
        User.Upgrade(AccountUpgrades.MarketUpgrade, amount);
        OnMaxOffersIncreased?.Invoke();
    }

    public void AddMarketEntry(MarketItem item, int amount, int price)
    {
        // The cast widens the price before the multiplication: 100,000 units at 30,000 make
        // 3,000,000,000, which an int cannot hold.
        var fee = CalculateMarketFee((long)price * amount);
        // The first obstacle found is the one reported: slots, then stock, then money. A player
        // without an entry for the currency counts as having 0.
        var obstacle = !HasFreeSlot ? "max_market_offer_count_reached"
            : item.Held.Amount < amount ? "not_enough_products"
            : User.Money.GetValueOrDefault(CurrencyIds.Money) < fee ? "not_enough_money"
            : null;
        if (Begin(obstacle, OnMarketAddFail))
        {
            Post(ApiCalls_Market.Add, MarketAddData.Of(item, amount, price), HandleAdd, error => Fail(OnMarketAddFail, error));
        }

        void HandleAdd(MarketOfferIdData answer)
        {
            // Cleared before the event below, so that a listener can start the next call at once.
            _isPending = false;
            // Takes the fee that was checked before the call instead of working it out again.
            Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Money, fee);
            // Offered units are locked, not removed. HandleRevoke later releases those that
            // return, and HandleGetMyOffers those that were sold.
            item.Lock(amount);
            _myMarketOffers.Add(new MarketOffer
            {
                Id = answer.EntryId,
                UserId = User.Id,
                UserData = new() { UserName = User.UserName },
                ItemType = item.Type,
                ItemId = item.Id,
                ItemAmount = amount,
                PriceAmount = price,
                Created = FernDateTime.UtcNow,
            });
            OnMarketAdd?.Invoke(_myMarketOffers[^1]);
        }
    }

    public void Search(MarketSearchData search) => List(search);

    public void GetNewestMarketOffer() => List(null);

    /// <summary>Asks for the last list again, and buys only if the offer is still on it.</summary>
    public void CheckBuy(MarketOffer offer, int amount)
    {
        if (Begin(offer.ItemAmount == 0 ? "invalid_amount" : null, OnMarketBuyFail))
        {
            // The flag set by Begin stays set through this check and the purchase that follows, so
            // no other call slips in between. If the list cannot be fetched, the joined delegate
            // tells the listeners of both events.
            RequestLastList(BuyIfListed, error => Fail(OnMarketSearchFail + OnMarketBuyFail, error));
        }

        void BuyIfListed(MarketOffers list)
        {
            // The fresh list serves for this check only. OnMarketSearch is not raised, so the rows
            // on screen stay as they are.
            if (list.Entries.Exists(listed => listed.Id == offer.Id))
            {
                Buy(offer, amount);
                return;
            }

            Backend.RaiseError(OfferNotFound);
            Fail(OnMarketBuyFail, OfferNotFound);
        }
    }

    public void Revoke(string offerId)
    {
        var offer = _myMarketOffers.Find(own => own.Id == offerId);
        // Begin has already returned false for a missing offer; the second test lets the compiler
        // see that offer is not null inside the block.
        if (Begin(offer is null ? OfferNotFound : null, OnMarketRevokeFail) && offer is not null)
        {
            Post(ApiCalls_Market.Revoke, new(offerId), answer => HandleRevoke(offer, answer), error => Fail(OnMarketRevokeFail, error));
        }
    }

    public void GetMyOffers()
    {
        // Cleared when the request is sent, not when it is answered, so a notification that
        // arrives in between can set it again.
        ShowNotificationMarker = false;
        Post(ApiCalls_Market.Get, HandleGetMyOffers, error => OnGetMyOffersFail?.Invoke(error));
    }

    protected override void OnRegister()
    {
        SubModule_Notification.Instance.OnMarketNotification += HandleNotification;
        Initialized = true;
    }

    private bool Begin(string? obstacle, Action<string>? failed)
    {
        // A pending call outranks the caller's own obstacle. The pattern matches only a non-null
        // error, so null means that the call may start.
        if ((_isPending ? AlreadyPending : obstacle) is { } error)
        {
            // Invoked directly and not through Fail, which would clear the flag of the call still
            // under way.
            failed?.Invoke(error);
            return false;
        }

        return _isPending = true;
    }

    private void Fail(Action<string>? failed, string error)
    {
        _isPending = false;
        failed?.Invoke(error);
    }

    private void List(MarketSearchData? search)
    {
        // Stored before the request, because RequestLastList reads it, and kept afterwards so that
        // CheckBuy can repeat the same list.
        _lastSearchData = search;
        RequestLastList(list => OnMarketSearch?.Invoke(list.Entries), error => OnMarketSearchFail?.Invoke(error));
    }

    private void RequestLastList(Action<MarketOffers> answered, Action<string> failed)
    {
        if (_lastSearchData is null)
        {
            Post(ApiCalls_Market.Newest, answered, failed);
        }
        else
        {
            Post(ApiCalls_Market.Search, _lastSearchData, answered, failed);
        }
    }

    private void Buy(MarketOffer offer, int amount) => Post(
        ApiCalls_Market.Buy,
        new(offer.Id, amount),
        answer =>
        {
            _isPending = false;
            offer.Item.AddToStock(answer.AmountBought);
            // Charges for the units bought, not those asked for: if 5 were asked at 40 each and 3
            // bought, 120 is taken.
            Backend.SubModulePlayer.RemoveCurrency(offer.PriceId, (long)offer.PriceAmount * answer.AmountBought);
            OnMarketBuy?.Invoke(offer, amount, answer.AmountBought);
        },
        error => Fail(OnMarketBuyFail, error));

    private void HandleRevoke(MarketOffer offer, MarketRevokeResponseData answer)
    {
        _isPending = false;
        // The answer decides how many units return, not the amount the offer record holds.
        offer.Item.Unlock(answer.ReturnedAmount, comesBack: true);
        _myMarketOffers.RemoveAll(own => own.Id == offer.Id);
        OnMarketRevoke?.Invoke(offer);
    }

    private void HandleGetMyOffers(MarketOffers answer)
    {
        // Copied into a list of its own, because UIMarket keeps the answer's list and removes rows
        // from it, while this one changes with offers added and withdrawn.
        _myMarketOffers = [.. answer.Entries];
        // The event is raised once for each map of currencies, so one answer can bring listeners
        // several sums.
        foreach (var earned in answer.Earnings.Values)
        {
            earned.ToList().ForEach(paid => Backend.SubModulePlayer.AddCurrency(paid.Key, paid.Value));
            OnCurrencyEarned?.Invoke(earned);
        }

        foreach (var (type, sold) in answer.ItemsToUnlock)
        {
            // Sold units were locked when they were offered; here the lock ends without their
            // coming back to the stock.
            sold.ToList().ForEach(units => new MarketItem(type, units.Key).Unlock(units.Value, comesBack: false));
        }

        OnGetMyOffers?.Invoke(answer.Entries);
    }

    private void HandleNotification(MarketBaseNotification notification)
    {
        // The |= keeps a marker that is already set when a notification of another kind arrives.
        ShowNotificationMarker |= notification.Name == MarketOffer.PendingEarnings;
        SubModule_Notification.Instance.AddNotificationToBatch(notification.Id);
    }
}
