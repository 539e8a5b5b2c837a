/*
 * Extends Player with ways to prepare the server's state and Play with steps taken on the client's
 * screens. The Player methods are meant for the delegate that sets up a game, while the Play
 * methods click, then wait for the screen or state that shows the step is finished. A caller can
 * therefore chain them without waits of its own.
 */
using Fernhollow.Game.Attractions.Animals;
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Journeys.MonsterPlants;
using Fernhollow.Journeys.Quests;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Attractions;

/// <summary>Sets up and plays the races, the production, the enclosures and the mines.</summary>
public static class CreatureVerbs
{
    /// <summary>
    /// These ids belong to different kinds of thing, so equal numbers do not clash: Chicken is an
    /// animal and shares its 1 with a product.
    /// </summary>
    public const int Lettuce = 2, Strawberry = 4, SnailGarden = 2200, Chicken = 1;

    extension(Player player)
    {
        /// <summary>A rich player with full shelves and four dwarfs, at the level that opens the last of these buildings.</summary>
        public void Prosper()
        {
            player.OpenChoirHouses();
            player.StandAt(level: 28);
            player.Wallet.Add(CurrencyIds.Money, 200_000);
            player.Grant(Enumerable.Range(1, 4).Select(id => new RewardItem(RewardType.Dwarf, id, 1)));
            // Gives 80 each of products 1 to 12, which includes Lettuce and Strawberry.
            Enumerable.Range(1, 12).ToList().ForEach(id => player.Stock.Add(id, 80));
        }

        // With no ids given, the player gets only the licence.
        public void OwnRacers(params int[] snailIds) => player.Grant(
            [new RewardItem(RewardType.SnailraceLicense, -1, 1), .. snailIds.Select(id => new RewardItem(RewardType.Snail, id, 1))]);
    }

    extension(Play game)
    {
        // Fills only the seats that are empty, so it can be called again on a team that already
        // has its snail or its dwarf, and an occupant is never replaced, even if its id differs
        // from the one asked for.
        public void Harness(SnailTeam team, int snailId, int dwarfId)
        {
            if (team.SnailId is null)
            {
                game.Click(team.SnailAddButton);
                game.Click(game.ScrollUntil<SnailHouseEntry>(game.Screen<UISnailHouse>().Rows, row => row.SnailId == snailId).SelectButton);
                game.WaitUntilClosed<UISnailHouse>();
                game.Settle();
            }

            if (team.DwarfId is null)
            {
                game.PickDwarf(team.DwarfAddButton, dwarfId);
            }
        }

        public UISnailrace ChooseTrack(int trackId)
        {
            game.Click(game.ScrollUntil<SnailraceEntry>(game.Screen<UISnailraceOverview>().Rows, row => row.TrackId == trackId)
                .StartButton);
            return game.Screen<UISnailrace>();
        }

        /// <summary>Goes to a production garden or an enclosure by the garden list.</summary>
        public TView EnterYard<TView>(GardenType type, int gardenId)
            where TView : Node
        {
            game.Click(game.ScrollUntil<GardenEntry>(game.ListGardens(type).Rows, row => row.GardenId == gardenId).ChangeGardenButton);
            game.WaitUntilClosed<UIGardenSelection>();
            // The garden type alone is not enough when the trip starts in town, so the city must
            // be gone from the screen as well.
            game.WaitUntil(() => GardenManager.Instance.ActiveGardenType == type && UICity.Shown is null);
            game.Wait(0.5);
            return game.Find<TView>();
        }

        // Waits first, because the animal may not be clickable yet, and returns only when the
        // client no longer shows it as hungry.
        public void Feed(Animal animal)
        {
            game.WaitUntil(() => game.CanClick(animal));
            game.Click(animal);
            game.WaitUntil(() => !animal.NeedsFood);
        }

        // A drop type or product the player has never had counts as 0 instead of throwing.
        public long Drops(int productId, int dropType) =>
            game.User.DropInventory.GetValueOrDefault(dropType)?.StoredDrops.GetValueOrDefault(productId)?.Amount ?? 0;

        /// <summary>Buys a storm on the rainbow's screen, which is open or about to be.</summary>
        public void CallStorm()
        {
            game.Click("Storm for rainbow coins", game.Screen<UIRainbow>());
            game.WaitUntilClosed<UIRainbow>();
        }

        // The quest's detail screen must already be open or opening; the book behind it is left to
        // the caller.
        public void SolveShownQuest()
        {
            game.Click("Quest_SolveButton", game.Screen<UISpecialQuestDetail>());
            game.WaitUntilClosed<UISpecialQuestDetail>();
            game.Settle();
        }
    }
}
