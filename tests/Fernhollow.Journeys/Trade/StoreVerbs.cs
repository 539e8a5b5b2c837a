/*
 * Leads from the town to a product's detail dialog; OpenShelves has to come first, because Shelf
 * and AskFor look for their button in the store that is already open.
 */
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Store;

namespace Fernhollow.Journeys.Trade;

/// <summary>Goes shopping in the town's store.</summary>
public static class StoreVerbs
{
    extension(Play game)
    {
        public UIStore OpenShelves()
        {
            var store = game.Visit<UIStore>(FeatureType.Shop);
            // While the lesson is still open no tab is clicked, and the wait below covers both
            // cases.
            if (TutorialManager.IsComplete(TutorialStep.Store))
            {
                game.Click(store.TabSystem.GetTabEntry(UIStore.ProductTab));
            }

            game.WaitUntil(() => store.ShowsProducts);
            return store;
        }

        public StoreProductButton Shelf(int productId) =>
            game.ScrollUntil<StoreProductButton>(game.Screen<UIStore>().Products, button => button.ProductId == productId);

        public UIStoreDetail AskFor(int productId)
        {
            game.Click(game.Shelf(productId));
            return game.Screen<UIStoreDetail>();
        }
    }
}
