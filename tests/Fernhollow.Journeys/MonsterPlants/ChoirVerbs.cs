/*
 * Gives the journeys their vocabulary for monster and bee gardens, in two groups. The verbs on
 * Player write straight into the player's state and belong in the arrangement, with
 * OpenChoirHouses before OwnChoir as Begin does it. The verbs on Play click through the running
 * game and return once the awaited screen or state is there, so they can be called one after
 * another; EnterChoir comes first, since TurnCrop acts on the garden that is on show.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;
using Fernhollow.Server.Core;
using Fernhollow.Server.MonsterPlants;

namespace Fernhollow.Journeys.MonsterPlants;

/// <summary>Sets up and plays monster and bee gardens.</summary>
public static class ChoirVerbs
{
    /// <summary>
    /// The garden numbers are the first of their kind, and the journeys add 1 for a second garden.
    /// Carrot serves both as the id of the plant and as that of the product it is fed with.
    /// </summary>
    public const int MonsterGarden = 1700, BeeGarden = 1800, Carrot = 1, FirstHoney = 4;

    extension(Player player)
    {
        /// <summary>A player of level 23 with the rain and all four houses, and with no plant, honey or garden yet.</summary>
        public void OpenChoirHouses()
        {
            player.StandAt(level: 23);
            player.Donated(FeatureType.MonsterHouse, FeatureType.DwarfHouse, FeatureType.BeeHouse);
            foreach (var feature in new[] { FeatureType.HoneyHouse, FeatureType.Summerrain })
            {
                player.Unlock(feature);
                // The time of unlocking is written into the blob as well, under the feature's
                // name. The blob must already hold its UnlockedFeatures entry, or this throws.
                player.Blobs[FeatureManager.BlobKey]["UnlockedFeatures"]![$"{feature}"] = player.Now;
            }
        }

        /// <summary>The player has the garden and its first crop, with these dwarfs on the first fields only.</summary>
        public ChoirGarden OwnChoir(int gardenId, params IEnumerable<int> dwarfs)
        {
            ChoirGarden garden;
            // The configuration decides the kind; an id that is not a bee garden's is taken for a
            // monster garden.
            if (player.Config.BeeGarden.ContainsKey(gardenId))
            {
                player.Grant(new(RewardType.Honey, FirstHoney, 1), new(RewardType.Bee, 1, 1), new(RewardType.Bee, 2, 1));
                // The list and the local variable hold the same object, so dwarfs added below, or
                // by the caller on the returned garden, are part of the player's state.
                player.State<HoneyState>().Gardens.Add((BeeGardenData)(garden = new BeeGardenData { GardenId = gardenId }));
            }
            else
            {
                player.Grant(new RewardItem(RewardType.MonsterPlant, Carrot, 1));
                player.State<MonsterPlantState>().Gardens.Add((MonsterGardenData)(garden = new MonsterGardenData { GardenId = gardenId }));
            }

            // The position in the argument list is the field: dwarfs 5 and 7 land on fields 0 and
            // 1.
            foreach (var (field, dwarf) in dwarfs.Index())
            {
                player.Grant(new RewardItem(RewardType.Dwarf, dwarf, 1));
                // The loan in the roster and the entry in the garden must name the same garden, so
                // both are written together.
                player.DwarfRoster.Lend(dwarf, gardenId);
                garden.Dwarfs.Add(new() { FieldId = field, DwarfId = dwarf, PlacedInGardenId = gardenId });
            }

            return garden;
        }
    }

    extension(Play game)
    {
        /// <summary>Opens the list of gardens, unless it is open, and turns it to a kind.</summary>
        public UIGardenSelection ListGardens(GardenType type)
        {
            if (!game.IsOpen<UIGardenSelection>())
            {
                game.Click(MainUI.Instance.ChangeGardenButton);
            }

            var list = game.Screen<UIGardenSelection>();
            var name = GardenManager.Instance.KindOf(type).NameKey.Translate();
            // The menu shows translated names, so the kind is compared and clicked by its
            // translation, and only when it is not yet chosen.
            if (list.DropDownMenu.Choice != name)
            {
                game.Click(list.DropDownMenu.ExpandButton);
                game.Click(name, list.DropDownMenu);
            }

            return list;
        }

        // Buys the garden but does not enter it; callers follow with EnterChoir.
        public void BuyTendedGarden(GardenType type)
        {
            game.Click(game.ScrollUntil<GardenEntry>(game.ListGardens(type).Rows, row => row.BuyNewGardenButton.Active).BuyNewGardenButton);
            game.Click(game.Screen<UIBuyGarden>().Prices.BuyButton);
            game.WaitUntilClosed<UIBuyGarden>();
        }

        public ChoirManager EnterChoir(int gardenId)
        {
            var list = game.ListGardens(ConfigManager.Config.BeeGarden.ContainsKey(gardenId) ? GardenType.Bee : GardenType.Monster);
            game.Click(game.ScrollUntil<GardenEntry>(list.Rows, row => row.GardenId == gardenId).ChangeGardenButton);
            // While no garden is shown the id is null and matches nothing, so the wait lasts until
            // the right garden is there and the game is playing.
            game.WaitUntil(() => ChoirManager.Shown?.CurrentId == gardenId && game.IsPlaying);
            return ChoirManager.Shown!;
        }

        /// <summary>Clicks what opens the dwarfs' house, and picks one there.</summary>
        public void PickDwarf(Node opener, int dwarfId)
        {
            game.Click(opener);
            var rows = game.Screen<UISingingDwarfHouse>().Rows;
            game.Click(game.ScrollUntil<HelperHouseEntry>(rows, row => row.Helper?.Id == dwarfId).SelectButton);
            game.WaitUntilClosed<UISingingDwarfHouse>();
            game.Settle();
        }

        // The field must be free, as only then does the click open the house. The wait makes sure
        // that the dwarf stands there before the next step.
        public void PlaceDwarf(MonsterGardenField field, int dwarfId)
        {
            game.PickDwarf(field, dwarfId);
            game.WaitUntil(() => field.FieldBlockedState == FieldBlockedState.BlockedSingingDwarf);
        }

        /// <summary>Starts a resting garden's crop or harvests a ripe one: by a click on the bed, or on a bee garden's button.</summary>
        public void TurnCrop()
        {
            var manager = ChoirManager.Shown!;
            var stage = MonsterGardenStage.Instance;
            // Noted before the click, so that one wait serves both for starting and for
            // harvesting. A click that leaves the state as it was never satisfies it.
            var before = manager.State;
            game.Click(manager.Type == GardenType.Bee ? stage.Display.SpendButton : stage.PlantField);
            // The question about idle dwarfs appears only in some cases, so it is answered with a
            // yes if it is open and otherwise passed over.
            if (GameManager.PopUpModule.IsPopupActive<UIInfoPopup>())
            {
                game.ClickText("start", game.Screen<UIInfoPopup>());
                game.WaitUntilClosed<UIInfoPopup>();
            }

            game.WaitUntil(() => manager.State != before);
        }
    }
}
