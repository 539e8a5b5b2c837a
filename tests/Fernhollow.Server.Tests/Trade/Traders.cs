/*
 * Gives the trade tests a common starting point, so that they can state exact balances: NewTrader
 * builds a player with fixed level, coins and tomatoes, and Book reads the result back.
 */
using Fernhollow.Server.Community.People;

namespace Fernhollow.Server.Tests.Trade;

/// <summary>Sets up players who trade.</summary>
internal static class Traders
{
    /// <summary>
    /// Expected values elsewhere are worked out from these, such as 10 * Price = 170, so changing
    /// one shifts fees and limits in several tests.
    /// </summary>
    public const int Tomato = 5, Price = 17, Units = 50, Coins = 5000, Level = 12;

    extension(TestServer test)
    {
        public ProtocolClient NewTrader(string name, params IEnumerable<ProtocolClient> friends)
        {
            var trader = test.NewPlayer(name, FeatureType.Market, FeatureType.Contracts, FeatureType.Relationships);
            trader.Arrange(player =>
            {
                (player.User.Level, player.User.Money[CurrencyIds.Money]) = (Level, Coins);
                player.Stock.Add(Tomato, Units);
                // Asking and answering happen in one step, so the friendship already stands when
                // the trader is returned.
                foreach (var friend in friends.Select(client => player.Session.Players.Known(client.Id)))
                {
                    player.AskFriendship(friend);
                    friend.AnswerFriendship(player, accept: true);
                }
            });
            return trader;
        }
    }

    extension(ProtocolClient trader)
    {
        /// <summary>Coins, free tomatoes and reserved ones.</summary>
        public (long Coins, long Free, long Reserved) Book =>
            (trader.User.Money[CurrencyIds.Money], trader.User.Products[Tomato].Amount, trader.User.Products[Tomato].Locked);
    }
}
