/*
 * Gives the journeys their park vocabulary as extension members: one on the server's Player to
 * stock the inventory, the rest on Play to read what is shown and to click. The properties look up
 * the stage or the manager on each read, so they still hold after a restart or a change of park.
 * The clicking verbs wait for dialogs to close or pieces to settle before they return, so that
 * calls can follow one another directly. Find turns a piece's name into type and id for both
 * sides.
 */
using Fernhollow.Engine.Tiles;
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Building;
using Fernhollow.Game.Park.Decorations;
using Fernhollow.Game.Park.Hud;
using Fernhollow.Game.Park.World;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;
using Fernhollow.Server.Park;

namespace Fernhollow.Journeys.Park;

/// <summary>Gets into the park and builds there, by clicking.</summary>
public static class ParkVerbs
{
    extension(Player player)
    {
        public void Store(string name, int amount = 1)
        {
            var (type, id) = Find(player.Config, name);
            // Only the read counts, as the value is dropped; it comes before the inventory is
            // touched.
            _ = player.Parks.Well;
            player.Parks.Inventory.GetItem(id, type).AmountStored += amount;
        }
    }

    extension(Play game)
    {
        public ParkUserUI ParkHud => ParkStage.Instance.MainUi.UserUi;

        public ParkNavigationMenu ParkMenu => ParkStage.Instance.Menu;

        public ParkWorld ParkShown => ParkManager.Instance.World ?? throw new InvalidOperationException("No park is shown.");

        public Placement InHand => ParkManager.Instance.Placement ?? throw new InvalidOperationException("Nothing is being placed.");

        // The pattern merely names the two halves of the tuple and always matches. An unknown name
        // already fails in Find.
        public ParkPiece Piece(string name) => Find(ConfigManager.Config, name) is var (type, id) ? ParkPiece.Find(type, id)! : null!;

        public void EnterPark()
        {
            game.Visit(FeatureType.Park);
            game.WaitForPark();
        }

        public void WaitForPark()
        {
            // A world can exist before the game takes input again, so both are awaited.
            game.WaitUntil(() => ParkManager.Instance.World is not null && game.IsPlaying);
            game.Settle();
        }

        public void LeavePark()
        {
            game.Click(game.ParkHud.CityButton);
            game.LeaveTown();
        }

        /// <summary>The point of the canvas at the middle of a cell.</summary>
        public Vector2 PointOf(int x, int y) => game.ParkShown.ToWorld(ParkWorld.Grid.CenterOf(new GridPoint(x, y)));

        /// <summary>Clicks a cell, after dragging the park if the cell is out of sight or covered.</summary>
        public void ClickCell(int x, int y)
        {
            var (view, last) = (ParkStage.Instance.View, new Vector2(float.NaN));
            // Compares the focus of the previous check with the present one, the left side being
            // read before the assignment. NaN equals nothing, so the first check cannot pass and
            // two equal readings in a row are needed.
            game.WaitUntil(() => last == (last = view.Focus), what: "the view is at rest");
            // A cell can be in sight and still lie under a button; only when the park's own input
            // is hit first will the click reach it.
            if (!Viewport.Current.Bounds.Contains(game.PointOf(x, y)) || Scene.HitFirst(game.PointOf(x, y)) is not ParkInputManager)
            {
                game.PanTo(view, ParkWorld.Grid.CenterOf(new GridPoint(x, y)));
            }

            // The point is worked out again, because panning has moved the cell.
            game.ClickAt(game.PointOf(x, y));
        }

        public void BuyDecoration(string name, int amount = 1)
        {
            var shop = game.OpenPurchase(name);
            game.Type(shop.Chooser.InputField, $"{amount}");
            game.Click(shop.BuyButton);
            game.WaitUntilClosed<UIBuyDecoration>();
            game.CloseDialog(game.Screen<UIDecorationShop>());
        }

        public UIBuyDecoration OpenPurchase(string name)
        {
            // The shop may still be open from an earlier purchase, and its button is then not
            // needed.
            if (!game.IsOpen<UIDecorationShop>())
            {
                game.Click(game.ParkHud.ShopButton);
            }

            game.Click(game.ScrollUntil<DecorationShopEntry>(game.Screen<UIDecorationShop>().List, entry => entry.Name == name));
            return game.Screen<UIBuyDecoration>();
        }

        /// <summary>Takes a piece out of the inventory, and waits until it is in hand.</summary>
        public void TakeFromStore(string name)
        {
            game.Click(game.ParkHud.InventoryButton);
            game.Click(game.ScrollUntil<DecorationEntry>(game.Screen<UIDecorationInventory>().StorageList, entry => entry.Name == name));
            game.WaitUntilClosed<UIDecorationInventory>();
            game.Wait(1);
        }

        public void ApplyPlacement()
        {
            game.Click(game.ParkMenu.ApplyButton);
            game.Wait(0.8);
        }
    }

    /// <summary>
    /// Searches the tables of all types, and throws unless exactly one piece bears the name.
    /// </summary>
    private static (ParkDecorationType Type, int Id) Find(FernConfigData config, string name) => config.OrderedDecorations
        .SelectMany(table => table.Value.Values.Where(piece => piece.Name == name).Select(piece => (table.Key, piece.Id))).Single();
}
