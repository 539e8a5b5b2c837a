/*
 * Posts each purchase, limit increase, merge and sale to the server and books it locally only when
 * the answer arrives. Buying, merging and selling replace the whole Inventory, which ParkPiece
 * reads afresh on each access, so pieces already held by a screen show the new amounts. The
 * success event comes last, after inventory and currency are up to date. An error books nothing
 * and raises only the fail event.
 */
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park;

// Buying decorations, raising their limits, and merging and selling their parts.
public sealed partial class SubModule_Park
{
    public event Action? EventBuyDecoration;

    public event Action<string>? EventBuyDecorationFail;

    public event Action? EventIncrease;

    public event Action<string>? EventIncreaseFail;

    public event Action? EventMergeParts;

    public event Action<string>? EventMergePartsFail;

    public event Action? EventSell;

    public event Action<string>? EventSellFail;

    public void BuyDecoration(ParkPiece piece, int amount) => Post(
        ApiCalls_Park.BuyDeco,
        new(piece.Id, piece.Type, amount),
        inventory =>
        {
            Inventory = inventory;
            // The price is per piece: 3 pieces at 50 cost 150.
            Pay(piece.Data.Currency, amount * piece.Data.Amount, LogTarget.Buy, piece.Data.Name, amount);
            ParkManager.Instance.AddUnseenDecoration(piece.Id, piece.Type);
            EventBuyDecoration?.Invoke();
        },
        error => EventBuyDecorationFail?.Invoke(error));

    /// <summary>
    /// The answer brings only the new limit and its step, so these are written into the piece's
    /// present inventory item and the rest of the inventory stays.
    /// </summary>
    public void IncreaseBuyLimit(ParkPiece piece, int currency, int price) => Post(
        ApiCalls_Park.Increase,
        new(piece.Id, piece.Type, currency),
        answer =>
        {
            (piece.Item.LimitIncrease, piece.Item.LimitIncreaseConfigId) = (answer.NewLimit, answer.LimitConfigId);
            Pay(currency, price, LogTarget.IncreaseBuyLimit, piece.Data.Name);
            EventIncrease?.Invoke();
        },
        error => EventIncreaseFail?.Invoke(error));

    /// <summary>Makes one whole piece, paying tickets for the parts that are missing.</summary>
    public void Merge(ParkPiece piece)
    {
        // Worked out before posting, because CompletionPrice depends on the parts held and the
        // answer replaces the inventory. Read afterwards, it would be the price for the parts left
        // over from this merge.
        var tickets = piece.CompletionPrice;
        // Currency is allowed only while fewer parts are held than DecorationPartAmount.
        Post(
            ApiCalls_Park.MergeParts,
            new(piece.Id, piece.Type, Amount: 1, AllowCurrency: piece.LacksParts),
            answer =>
            {
                Inventory = answer.Inventory;
                Pay(CurrencyIds.DecorationTickets, tickets, LogTarget.Merge, piece.Data.Name);
                ParkManager.Instance.AddUnseenDecoration(piece.Id, piece.Type);
                EventMergeParts?.Invoke();
            },
            error => EventMergePartsFail?.Invoke(error));
    }

    public void Sell(ParkPiece piece, int amount) => Post(
        ApiCalls_Park.SellParts,
        new(piece.Id, piece.Type, amount, AllowCurrency: false),
        answer =>
        {
            Inventory = answer.Inventory;
            // Tickets are earned per part: 4 parts with a scrap value of 5 bring 20.
            Earn(CurrencyIds.DecorationTickets, amount * piece.Data.MetaCurrencyAmountScrap, LogTarget.Sell, piece.Data.Name, amount);
            EventSell?.Invoke();
        },
        error => EventSellFail?.Invoke(error));
}
