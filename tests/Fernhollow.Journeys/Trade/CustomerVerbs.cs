/*
 * Puts a known queue of customers into a player's state and then deals with them through the
 * game's own screens. LineUp belongs to the arranging of a Player, while the verbs on Play need a
 * running game. Serve builds on Greet, which waits for the queue to stand, clicks the customer and
 * hands over the opened screen.
 */
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Core;
using Fernhollow.Server.Trade;

namespace Fernhollow.Journeys.Trade;

/// <summary>Sets up customers and deals with them.</summary>
public static class CustomerVerbs
{
    public const int OrderCoins = 240, OrderXp = 5;

    /// <summary>
    /// Replaces the garden's whole entry, so customers that waited there before are gone. Ids
    /// follow the order of the arguments, from customer-0 upwards.
    /// </summary>
    extension(Player player)
    {
        /// <summary>Lines up a customer for each order in the first garden; no other comes for an hour.</summary>
        public void LineUp(params Dictionary<int, int>[] orders) => player.State<CustomerBook>().Gardens[GardenRules.FirstGarden] = new()
        {
            NextArrival = player.Now.AddHours(1),
            Waiting =
            [
                .. orders.Select((order, place) => new Customer
                {
                    CustomerId = $"customer-{place}",
                    RequiredProducts = order,
                    RewardCurrencies = { [CurrencyIds.Money] = OrderCoins },
                    RewardXp = OrderXp,
                }),
            ],
        };
    }

    extension(Play game)
    {
        public IReadOnlyList<CustomerData> Customers => [.. CustomerManager.Instance.Customer.Values];

        // A customer without an object fails the pattern and keeps the wait going, while an empty
        // queue passes at once.
        public void WaitUntilCustomersStand() => game.WaitUntil(
            () => game.Customers.All(customer => customer.CustomerObject is { IsMoving: false, Alpha: 1 }), what: "every customer stands");

        public UICustomer Greet(CustomerData customer)
        {
            game.WaitUntilCustomersStand();
            game.Click(customer.CustomerObject);
            return game.Screen<UICustomer>();
        }

        /// <summary>Sells to a customer and skips the thanks.</summary>
        public void Serve(CustomerData customer)
        {
            game.ClickText("SellCustomer", game.Greet(customer));
            game.ClickText("skip", game.Screen<UICustomerReward>());
            // Returning only after the thanks have closed leaves the next customer free to be
            // clicked.
            game.WaitUntilClosed<UICustomerReward>();
        }
    }
}
