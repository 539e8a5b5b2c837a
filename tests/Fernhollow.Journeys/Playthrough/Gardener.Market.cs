/*
 * Trades surplus plants for coins and coins for wanted goods. Haggle asks SellAtMarket, then
 * AnswerContracts, then SendContract, and takes the first move it gets. The market and the
 * received contracts are only visited until their lessons are complete, which lets the tutorial
 * take over. Amounts come from Surplus, WantedOf and SpareCoins, so what is needed elsewhere
 * bounds the trade.
 */
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Trade;

namespace Fernhollow.Journeys.Playthrough;

// Keeps one offer of the most valuable surplus on the market, fetches its earnings, and takes the contracts that a quest can use.
// Once a level it offers a contract to a friend.
internal sealed partial class Gardener
{
    /// <summary>
    /// The least surplus for a market offer, and both the least surplus and the exact amount for a
    /// contract to a friend.
    /// </summary>
    private const int FewestUnitsToOffer = 10;

    private Move? Haggle() => SellAtMarket() ?? AnswerContracts() ?? SendContract();

    /// <summary>
    /// Earnings are fetched before a new offer is considered, and an offer is made only while none
    /// is open. The best plant is the one whose surplus is worth most: 40 units at 3 coins, worth
    /// 120, beat 15 at 7, worth 105. That plant alone must then reach FewestUnitsToOffer, and the
    /// market's fee on its whole value must be covered by SpareCoins.
    /// </summary>
    private Move? SellAtMarket()
    {
        var market = Submodule_Market.Instance;
        return !FeatureManager.IsUnlocked(FeatureType.Market) ? null
            : !TutorialManager.IsComplete(TutorialStep.Market) ? new("market", () => game.Visit(FeatureType.Market))
            : market.ShowNotificationMarker ? new("market earnings", () => game.OpenMarket(UIMarket.OwnTab))
            : market.ActualOfferCount == 0 && Plants.MaxBy(plant => Surplus(plant) * plant.Price) is { } best
                && Surplus(best) >= FewestUnitsToOffer && Submodule_Market.CalculateMarketFee(Surplus(best) * best.Price) <= SpareCoins
                ? new("market offer", () => Offer(best), best.Id)
            : null;
    }

    /// <summary>
    /// Surplus is worked out again here, as the move is made after it was chosen.
    /// </summary>
    private void Offer(DataProduct plant)
    {
        var form = game.OpenMarket(UIMarket.CreateTab).CreateOfferData;
        game.FillIn(form, plant.Id, (int)Surplus(plant), plant.Price);
        game.Click(form.Send);
        game.Settle();
    }

    private Move? AnswerContracts() =>
        !FeatureManager.IsUnlocked(FeatureType.Contracts) ? null
        : !TutorialManager.IsComplete(TutorialStep.Contracts) ? new("contracts", () => game.Visit(FeatureType.Contracts))
        : SubModule_Contract.Instance.ListOf(ContractType.Received) is [var contract, ..] ? new("contract", AnswerContract, contract.Id)
        : null;

    private void AnswerContract()
    {
        // The row can be gone by the time the screen is open, and then nothing is done.
        if (game.OpenContracts(UIContract.ReceivedTab).Received.Rows.FirstOrDefault() is { } row)
        {
            // This button opens the question in which the contract can be accepted as well as
            // declined, so it is clicked in both cases.
            game.Click(row.RejectButton);
            var question = game.Screen<UISimplePopup>();
            // Relies on the first received contract being the one in the first row; if the two
            // orders differed, the answer would go to the wrong contract.
            var contract = SubModule_Contract.Instance.ListOf(ContractType.Received)[0];
            game.Click(IsWorthIt(contract) ? question.AcceptButton : question.DeclineButton);
            game.WaitUntilClosed<UISimplePopup>();
        }
    }

    /// <summary>
    /// Waits until no sent contract is open. Here the plant with the most spare units is chosen,
    /// whatever its price, and ten units of it must be worth no more than SpareCoins.
    /// </summary>
    private Move? SendContract() =>
        FeatureManager.IsUnlocked(FeatureType.Contracts) && SubModule_Relationship.Instance.GetFriendCount() > 0
        && SubModule_Contract.Instance.ListOf(ContractType.Sent) is [] && Plants.MaxBy(Surplus) is { } plant
        && Surplus(plant) >= FewestUnitsToOffer && FewestUnitsToOffer * plant.Price <= SpareCoins
            ? OnceALevel("contract offer", () =>
            {
                var screen = game.OpenContracts(UIContract.NewTab);
                game.Click(screen.SearchUserButton);
                var friends = game.Screen<UIUserSelection>();
                game.Settle();
                game.PickPlayer(friends.Users.Names[0]);
                // The form can be filled in only when the player selection no longer covers it.
                game.WaitUntil(() => game.CanClick(screen.SearchUserButton));
                game.FillIn(screen.Form, plant.Id, FewestUnitsToOffer, plant.Price);
                game.Click(screen.Form.Send);
                game.Settle();
            })
            : null;

    /// <summary>
    /// With 30 wanted and 12 in stock a contract is worth taking, provided that SpareCoins cover
    /// its total and its whole amount fits into the free room.
    /// </summary>
    private bool IsWorthIt(Contract contract) => WantedOf(contract.ItemId) > game.Stock(contract.ItemId)
        && contract.Total <= SpareCoins && contract.Amount <= contract.Item.FreeRoom;

    /// <summary>The two choices of the lesson at which no finger points.</summary>
    private void LearnContracts(Screen screen)
    {
        // Reached from Answer while the contracts lesson is under way. Closing screens are left
        // out, so a choice already made is not made twice.
        if (screen is UIProductSelection { IsClosing: false } picker && !picker.CurrentList.Enabled)
        {
            game.Click(picker.CurrentList.LiveCells.First(game.CanClick));
        }
        else if (screen is UIUserSelection { IsClosing: false, Users.Names: [var name, ..] })
        {
            game.PickPlayer(name);
        }
    }
}
