/*
 * Drives the market and contract screens for the journeys, and equips the players who trade there.
 * Trader sets up a Player before play, and TradingFriend applies it to a friend who acts over the
 * protocol. The other verbs click through open screens and build on one another: FillIn opens the
 * picker, leaves the choice to PickGoods and then sets both numbers with Choose.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Config.Display;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Trade.Goods;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Journeys.Community;
using Fernhollow.Server.Core;
using Fernhollow.Server.Testing.Protocol;

namespace Fernhollow.Journeys.Trade;

/// <summary>Trades with other players.</summary>
public static class MarketVerbs
{
    /// <summary>
    /// Units is what Trader adds, and journeys count their expected stock from it.
    /// </summary>
    public const int Tomato = 5, Units = 50;

    /// <summary>Has market, contracts, coins and tomatoes.</summary>
    public static void Trader(Player player)
    {
        player.User.Level = 12;
        player.Donated(FeatureType.Market, FeatureType.Contracts);
        player.Wallet.Add(CurrencyIds.Money, 5000);
        player.Stock.Add(Tomato, Units);
    }

    extension(Play game)
    {
        public ProtocolClient TradingFriend(string name)
        {
            var friend = game.Friend(name);
            friend.Arrange(Trader);
            return friend;
        }

        public UIMarket OpenMarket(int tab = UIMarket.SearchTab)
        {
            var market = game.Visit<UIMarket>(FeatureType.Market);
            game.ChooseTab(market.TabSystem, tab);
            return market;
        }

        public UIContract OpenContracts(int tab)
        {
            var contracts = game.Visit<UIContract>(FeatureType.Contracts);
            game.ChooseTab(contracts.TabSystem, tab);
            return contracts;
        }

        /// <summary>Picks a product in the open picker.</summary>
        public void PickGoods(int productId)
        {
            var (picker, config) = (game.Screen<UIProductSelection>(), ConfigManager.Config);
            // The var pattern matches whatever it is given and merely names the biome. The list is
            // therefore opened only when another biome is chosen.
            if (config.Biomes[config.Products[productId].Biome].TranslatedName is var biome && picker.DropDownMenu.Choice != biome)
            {
                game.Click(picker.DropDownMenu.ExpandButton);
                game.Click(biome, picker.DropDownMenu);
            }

            // Cells that carry no product yield null here and are passed over.
            game.Click(game.ScrollUntil<ProductCell>(picker.CurrentList, cell => cell.GetProductInformation()?.Id == productId));
            game.WaitUntilClosed<UIProductSelection>();
            game.Settle();
        }

        public void FillIn(NewContractData form, int productId, int amount, int price)
        {
            game.Click(form.ProductButton);
            game.PickGoods(productId);
            // The form must know its product first, and the numbers are typed once the picker has
            // closed.
            game.Choose(form.Amount, amount);
            game.Choose(form.Price, price);
        }

        /// <summary>Types a number, unless there is no other to choose.</summary>
        public void Choose(NumberChoice choice, int number)
        {
            if (choice.Value != number)
            {
                game.Type(choice.InputField, $"{number}");
            }
        }

        /// <returns>The screen that tells how it went.</returns>
        public UIMarketOfferBought BuyFrom(MarketEntry row, int amount)
        {
            game.Click(row.PriceButton);
            var buying = game.Screen<UIMarketBuy>();
            game.Type(buying.Amount.InputField, $"{amount}");
            game.Click(buying.BuyButton);
            // Fits only purchases that go through. Where the dialog stays open or an error comes
            // up, a journey has to click the buttons itself.
            game.WaitUntilClosed<UIMarketBuy>();
            return game.Screen<UIMarketOfferBought>();
        }
    }
}
