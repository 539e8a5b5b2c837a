using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Premium;

/// <summary>What a player does in the shop.</summary>
public static class OfferVerbs
{
    /// <summary>A stored player at a level, with exactly these gems.</summary>
    public static Action<Player> Shopper(int level, long gems) =>
        player => (player.User.Level, player.User.Money[CurrencyIds.Premium]) = (level, gems);

    public static PremiumOffer OfferNamed(string name) =>
        SubModule_Premium.Instance.Offers.Values.SelectMany(offers => offers).Single(offer => offer.Name == name);

    extension(Play game)
    {
        public UIPremiumShop OpenShop(int tab)
        {
            UIPremiumShop.Open(tab);
            return game.Screen<UIPremiumShop>();
        }

        /// <summary>Scrolls the open shop to the first entry of an offer.</summary>
        public OfferEntry Entry(string offerName)
        {
            var shop = game.Screen<UIPremiumShop>();
            var entry = shop.FindAll<OfferEntry>().First(each => each.Name == offerName);
            shop.Find<ScrollView>()?.CenterOn(entry);
            game.Step(2);
            return entry;
        }

        public int Held(string offerName) =>
            SubModule_Inventory.Instance.GetInventoryItemAmount(InventoryItemType.Offer, OfferNamed(offerName).Id);
    }
}
