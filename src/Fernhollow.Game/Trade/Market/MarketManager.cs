/*
 * Holds the item and amount last chosen for a new offer and the item last searched for, so that
 * UIMarket can read them when it redraws. Choosing an item stores it first and then asks the
 * market, if it is on show, to refresh from it. Events of Submodule_Market become log entries, the
 * popup after a purchase and the end of the withdrawal question. OpenRevoke asks, accepting sends
 * the call, and HandleRevoke or the failure handler settles the question.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Market;

/// <summary>Keeps the choices that outlive the market's screens, opens those, and has a withdrawal confirmed.</summary>
public sealed class MarketManager : SaveLoadManager<MarketManager>
{
    private static readonly MarketItem s_firstItem = MarketItem.Product(1);

    private readonly Question _question = new();

    /// <summary>What the next offer sells.</summary>
    public MarketItem ActualAddItem { get; private set; } = s_firstItem;

    /// <summary>The units of the last offer of that item.</summary>
    public int ActualAddAmount { get; set; } = 1;

    public MarketItem ActualSearchItem { get; private set; } = s_firstItem;

    private static Submodule_Market Market => Submodule_Market.Instance;

    public static void OpenUIMarket(int tabIndex) => GameManager.OpenPopup<UIMarket>(new MarketPopUpData(tabIndex));

    public static void OpenUIMarketBuy(MarketOffer offer) => GameManager.OpenPopup<UIMarketBuy>(new MarketOfferPopupData(offer));

    public override void Initialize()
    {
        Market.OnMarketAdd += offer => LogTrade(offer, LogTarget.Add);
        Market.OnMarketBuy += HandleBuy;
        Market.OnMarketRevoke += HandleRevoke;
        Market.OnMarketRevokeFail += error => _question.Refuse(error, mayAcceptAgain: true);
        // Fetches the player's own offers without the screen, so that HasFreeSlot has a real count
        // to go by before the own tab is opened.
        FeatureManager.WhenUnlocked(FeatureType.Market, Market.GetMyOffers);
    }

    public void ChooseAddProduct(MarketItem item)
    {
        ActualAddItem = item;
        // Must be reset before the refresh, which hands item and amount to the form together.
        ActualAddAmount = 1;
        UIMarket.Shown?.RefreshCreateOffer();
    }

    public void ChooseSearchProduct(MarketItem item)
    {
        ActualSearchItem = item;
        UIMarket.Shown?.RefreshSearchProduct();
    }

    public void OpenRevoke(MarketOffer offer) => _question.Ask(new SimplePopupData
    {
        HeaderTranslationTag = "Header_RevokeMarketOffer",
        DescriptionTranslationTag = "Description_RevokeMarketOffer",
        AcceptTranslationTag = "Button_RevokeMarketOffer",
        DeclineTranslationTag = "Button_Cancel",
        CloseOnDecline = true,
        AcceptAction = () =>
        {
            // The hold comes before the call because Revoke can fail before it returns, for
            // example while a purchase is pending, and the refusal has to follow the hold.
            _question.Hold();
            Market.Revoke(offer.Id);
        },
    });

    /// <summary>
    /// The price logged is that of one unit, whatever number was offered or bought.
    /// </summary>
    private static void LogTrade(MarketOffer offer, LogTarget target) => GameManager.GameStats.LoggingHandler.Log(
        1, offer.PriceAmount, offer.PriceId, LogAction.Market, target, $"{offer.ItemType}_{offer.ItemId}");

    private static void HandleBuy(MarketOffer offer, int amount, int boughtAmount)
    {
        // The last argument tells whether the purchase was complete: 5 asked and 3 bought gives
        // false.
        GameManager.OpenPopup<UIMarketOfferBought>(new MarketOfferBoughtPopUpData(offer.Item, boughtAmount, amount == boughtAmount));
        LogTrade(offer, LogTarget.Buy);
    }

    private void HandleRevoke(MarketOffer offer)
    {
        LogTrade(offer, LogTarget.Revoke);
        _question.Close();
    }
}

/// <summary>The market's building in the town.</summary>
public sealed class MarketDoor() : CityDoor<UIMarket>(new(FeatureType.Market, "Market", 3250, 2170))
{
    public override bool HasNews => Submodule_Market.Instance.ShowNotificationMarker;

    public override void Open(CityButtonData building) => MarketManager.OpenUIMarket(UIMarket.SearchTab);
}
