/*
 * Runs the market screen, whose own and search tabs share one list of offers. Opening either, or
 * choosing a search, switches the area, clears the rows, starts waiting and sends a request; the
 * submodule's event then reaches ShowList, which keeps the list and draws it. What the next offer
 * sells and which product is sought live in MarketManager and are read from there. After a
 * purchase UIMarketBuy lowers the amount in the shared offer record and calls
 * RefreshMarketEntries, so the rows change without a new request.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Market;

/// <summary>Opens the market on one of its tabs.</summary>
public sealed record MarketPopUpData(int TabIndex) : IPopupData;

/// <summary>The market: one tab makes an offer, one lists the player's own, and one those of everybody.</summary>
public sealed partial class UIMarket : Screen<MarketPopUpData>, ILessonScreen
{
    /// <summary>
    /// These are positions in TabSystem, so they must match the order of the AddTabEntry calls in
    /// Initialize.
    /// </summary>
    public const int CreateTab = 0, OwnTab = 1, SearchTab = 2;

    private const int RefreshPauseSeconds = 9;

    /// <summary>
    /// The list last accepted by ShowList. Offers with 0 units may remain in it, since
    /// RefreshMarketEntries filters only what it draws.
    /// </summary>
    private List<MarketOffer> _listed = [];
    private int _refreshTime;
    /// <summary>
    /// The sum earned since the own tab was last opened; OpenMyOffer sets it back to 0.
    /// </summary>
    private long _earnings;

    /// <summary>
    /// Null also when the popup exists but is not active in the scene, so callers that use ?. skip
    /// the refresh in both cases.
    /// </summary>
    public static UIMarket? Shown => GameManager.PopUpModule.GetPopupOfType<UIMarket>() is { ActiveInScene: true } screen ? screen : null;

    /// <summary>
    /// Reads the button's own state, so that the tutorial prevents closing by hiding the button,
    /// with no second flag to keep in step.
    /// </summary>
    protected override bool CanClose => _dialog.CloseButton.Active;

    private static Submodule_Market Market => Submodule_Market.Instance;

    private static MarketManager Manager => MarketManager.Instance;

    public void RefreshCreateOffer() => CreateOfferData.Show(Manager.ActualAddItem, Manager.ActualAddAmount);

    public void RefreshSearchProduct()
    {
        // Has to come before the request: it activates the search area, and ShowList drops an
        // answer whose area is not active.
        BeginSearch(Manager.ActualSearchItem.TranslatedName, Manager.ActualSearchItem);
        Market.Search(MarketSearchData.For(Manager.ActualSearchItem));
    }

    /// <summary>Lists all offers of this offer's seller.</summary>
    public void RefreshSearchSeller(MarketOffer offer)
    {
        BeginSearch(offer.UserData.UserName);
        Market.Search(new(UserId: offer.UserId));
    }

    /// <summary>Draws the rows anew, without the offers of which nothing is left.</summary>
    public void RefreshMarketEntries()
    {
        // Amounts of 5, 0 and 2 give two rows. FindAll makes a new list, so _listed keeps all
        // three.
        var offers = _listed.FindAll(offer => offer.ItemAmount > 0);
        (_ownArea.Active ? MyOffers : Offers).Show(offers, (row, offer) => row.SetMarketEntry(offer));
        // Both captions are set alike, since only the one inside the active area can be seen.
        _ownHeadings.Active = _searchHeadings.Active = offers.Count > 0;
        RefreshMarketOfferAmount();
    }

    public void OnTutorialActive() => _dialog.CloseButton.Active = false;

    public void OnTutorialComplete() => _dialog.CloseButton.Active = true;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        // Stopping at 0 lets the ticker run on when there is no pause to count down.
        Add(new SecondTicker(() => SetRefreshTime(Math.Max(0, _refreshTime - 1))));
        TabSystem.AddTabEntry(OpenCreateOffer, "", "Button_MarketNew".Translate());
        TabSystem.AddTabEntry(OpenMyOffer, "", "Button_MarketMyOffers".Translate());
        TabSystem.AddTabEntry(OpenSearchOffer, "", "Button_MarketSearch".Translate());
        CreateOfferData.Changed += CheckCreateButton;
        RefreshButton.Sounds(SoundName.ButtonSquare).Clicked.Add(RefreshOffers);
        ChooseProductButton.Sounds(SoundName.ButtonSquare).Clicked.Add(() => GameManager.OpenPopup<UIProductSelection>(
            new ProductSelectionPopupData { SelectionType = ProductSelectionType.MarketSearch, ContentType = ContentType.ImageOnly }));

        Market.OnMarketAdd += _ => HandleCreateOffer();
        Market.OnGetMyOffers += offers => ShowList(_ownArea, offers);
        Market.OnMarketSearch += offers => ShowList(_searchArea, offers);
        Market.OnMarketRevoke += HandleRevoke;
        // Each failure ends the wait that AwaitAnswer began. No rows are drawn, so the list stays
        // as it was when the request went out.
        Market.OnMarketAddFail += _ => StopAwaiting();
        Market.OnGetMyOffersFail += _ => StopAwaiting();
        Market.OnMarketSearchFail += _ => StopAwaiting();
        Market.OnMaxOffersIncreased += RefreshMarketOfferAmount;
        Market.OnCurrencyEarned += HandleCurrencyEarned;
    }

    protected override void OnOpened()
    {
        GameManager.SaveModule.SendFieldBulks();
        Submodule_DwarfHealer.Instance.SendFieldBulks();
        // Drops what is left of a pause from an earlier opening, so the button can be used at
        // once.
        SetRefreshTime(0);
        TabSystem.SelectTabEntry(Data.TabIndex);
        // The own tab is left out because selecting it has already asked for the earnings to which
        // the marker points.
        if (Market.ShowNotificationMarker && Data.TabIndex != OwnTab)
        {
            TabSystem.TabButtonNotification(OwnTab);
        }

        // Started after the tab is selected, because the lesson looks at the current tab to choose
        // which one to highlight.
        TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Market);
    }

    protected override void OnHidden() => ScreenLesson.Abandon(TutorialStep.Market, this);

    /// <summary>
    /// The create and search tabs call this when opened, as the lesson points to those two. Opening
    /// the own tab does not move the lesson on.
    /// </summary>
    private static void AdvanceLesson() => TutorialManager.Instance.TutorialParts[TutorialStep.Market].NextStep();

    private void ShowTab(Node area)
    {
        (_createArea.Active, _ownArea.Active, _searchArea.Active) = (area == _createArea, area == _ownArea, area == _searchArea);
        // The offer count in the footer serves both the create and the own tab, while the Send
        // button beside it belongs to the create tab alone.
        _footer.Active = !_searchArea.Active;
        CreateOfferData.Send.Active = _createArea.Active;
        RefreshMarketOfferAmount();
    }

    private void RefreshMarketOfferAmount() => _offerCount.Text = $"{Market.ActualOfferCount} / {GameManager.User.MaxMarketOffers}";

    private void OpenCreateOffer()
    {
        AdvanceLesson();
        ShowTab(_createArea);
        RefreshCreateOffer();
    }

    /// <summary>
    /// A missing fee is named before a missing slot, so a player who lacks both reads about the
    /// money. Null stands for no obstacle.
    /// </summary>
    private void CheckCreateButton() => CreateOfferData.Send.SetDeal(
        CreateOfferData.LacksFee ? "market_new_offer_not_enough_money" : Market.HasFreeSlot ? null : "market_new_offer_no_market_slots",
        CreateOffer);

    private void CreateOffer()
    {
        // Waiting starts first, because AddMarketEntry can raise OnMarketAddFail before it
        // returns, and StopAwaiting must come after AwaitAnswer.
        AwaitAnswer();
        // Stored so that the form opens with this amount again, until ChooseAddProduct sets it
        // back to 1.
        Manager.ActualAddAmount = CreateOfferData.Amount.Value;
        Market.AddMarketEntry(Manager.ActualAddItem, Manager.ActualAddAmount, CreateOfferData.Price.Value);
    }

    private void HandleCreateOffer()
    {
        StopAwaiting();
        // Selecting the tab runs OpenMyOffer, which fetches the own offers afresh, the new one
        // among them.
        TabSystem.SelectTabEntry(OwnTab);
    }

    private void OpenMyOffer()
    {
        ShowTab(_ownArea);
        _earned.Active = false;
        // Reset before the request, since HandleCurrencyEarned adds to it while the answer is
        // being handled, before the list arrives.
        _earnings = 0;
        MyOffers.Clear();
        AwaitAnswer();
        Market.GetMyOffers();
    }

    private void OpenSearchOffer()
    {
        AdvanceLesson();
        RefreshSearchNewest();
    }

    private void RefreshSearchNewest()
    {
        BeginSearch("Market_Newest".Translate());
        Market.GetNewestMarketOffer();
    }

    /// <summary>
    /// The item is passed only by a product search. The newest offers and a seller's offers leave
    /// it null and show the general picture.
    /// </summary>
    private void BeginSearch(string title, MarketItem? item = null)
    {
        ShowTab(_searchArea);
        _searchTitle.Text = title;
        _searchTile.Active = item is not null;
        _searchImage.Active = item is null;
        if (item is { } wanted)
        {
            _searchTile.Show(wanted);
        }

        Offers.Clear();
        AwaitAnswer();
    }

    private void RefreshOffers()
    {
        // Goes back to the newest offers even if a product's or a seller's were listed before.
        RefreshSearchNewest();
        SetRefreshTime(RefreshPauseSeconds);
    }

    private void SetRefreshTime(int seconds)
    {
        _refreshTime = seconds;
        _refreshTimer.Text = $"{seconds}";
        _refreshTimer.Active = seconds > 0;
        // During a pause the button is off and its icon hidden; at 0 both return as the timer
        // disappears.
        RefreshButton.Interactable = RefreshButton.Icon.Active = seconds == 0;
    }

    private void ShowList(Node area, List<MarketOffer> offers)
    {
        // An answer for an area that is no longer active is dropped, so a late list cannot replace
        // the rows of the tab now open.
        if (area.Active)
        {
            StopAwaiting();
            _listed = offers;
            RefreshMarketEntries();
        }
    }

    private void HandleRevoke(MarketOffer revoked)
    {
        // The submodule removes the offer from its own list. This one is separate and needs the
        // same removal, or the row would be drawn again.
        _listed.RemoveAll(offer => offer.Id == revoked.Id);
        RefreshMarketEntries();
    }

    private void HandleCurrencyEarned(Dictionary<int, long> earned)
    {
        // The pattern matches a map with exactly one currency. The submodule has booked the money
        // before this event, so only the display depends on it.
        if (ActiveInScene && earned.ToList() is [var (currency, amount)])
        {
            FlyingTextService.Instance.SpawnFlyingText(
                $"+ {CurrencyHelper.GetAmountFormated(amount)}", this, sprite: SpriteService.IconOf(currency));

            // This stays in sight, since what is sold out has left the list.
            _earnings += amount;
            // The text is rebuilt from the running sum: after 100 and then 50 it reads 150, while
            // the flying texts show each sum alone.
            _earned.Active = true;
            _earned.Text = "Market_Earned".TranslateFormatted(
                $"{CurrencyHelper.GetAmountFormated(_earnings)} {CurrencyHelper.SpriteTag(currency)}");
        }
    }
}
