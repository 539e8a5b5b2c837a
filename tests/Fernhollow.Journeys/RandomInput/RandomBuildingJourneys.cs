/*
 * Mixes three kinds of move in one seeded loop: clicks on the menu of a piece being placed,
 * building steps in the park, and moves of the general monkey. A monkey move can lead anywhere, so
 * the player is brought back to the park after it. Loop and monkey draw from the same Random, so
 * an added or dropped draw changes the rest of a seed's run. The refusals and the number of update
 * calls are judged once the game has settled.
 */
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Building;
using Fernhollow.Game.Park.World;
using Fernhollow.Journeys.Park;
using Fernhollow.Model.Park;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.RandomInput;

/// <summary>Random input in the park, on a line that answers late, never makes game and server fall out over what stands where.</summary>
[Long, Untold]
public sealed class RandomBuildingJourneys
{
    private const int Moves = 500;

    private static readonly string[] s_pieces = ["Bench", "Fountain", "FlowerBorder", "Spring", "Footbridge", "BrickPath", "Water"];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Building_at_random_keeps_the_books_equal(int seed)
    {
        using var game = Play.AfterTutorial(
            player => Array.ForEach(s_pieces, name => ParkJourneys.Rich(player).Store(name, 12)), landscape: seed % 2 == 1);
        var (chance, diary) = (new Random(seed), new Diary(game));
        var monkey = new Monkey(game, chance, diary);
        game.EnterPark();
        monkey.TakeOverTheLine();
        for (var move = 0; move < Moves; move++)
        {
            // With a piece in hand in the park, 2/3 of moves go to its menu, 2/9 build and 1/9 are
            // the monkey's, since the next branch draws anew.
            if (ParkManager.Instance.Placement is not null && chance.Next(3) > 0)
            {
                // Four extra entries favour applying: if the menu lists four buttons, at least
                // four of the eight entries apply.
                var buttons = game.FindAll<Button>(game.ParkMenu).Concat(Enumerable.Repeat(game.ParkMenu.ApplyButton, 4)).ToList();
                game.ClickAt(buttons[chance.Next(buttons.Count)].WorldCenter);
            }
            else if (ParkManager.Instance.ParkActive && chance.Next(3) > 0)
            {
                Build(game, chance);
            }
            else
            {
                monkey.Move();
                ReturnToPark(game);
            }
        }

        game.Settle();
        game.CheckRepainting();
        Assert.DoesNotContain(diary.Refusals, refusal => $"{refusal}".Contains("park"));
        // The lower bound fails a run that hardly built anything, which would otherwise pass
        // without proving much.
        Assert.InRange(game.Network.Calls.Count(call => call.Contains(ApiCalls_Park.Update.Path)), 10, Moves);
    }

    private static void Build(Play game, Random chance)
    {
        GameManager.PopUpModule.CloseAllPopups();
        if (ParkManager.Instance.World is not { } park)
        {
            game.Step();
        }
        else if (chance.Next(2) == 0 && park.Decorations.ToList() is [_, ..] standing)
        {
            var point = ParkWorld.Grid.CenterOf(standing[chance.Next(standing.Count)].Origin);
            // Both are read before the click, which may change them. Another piece can cover the
            // chosen origin, so the last one drawn there is expected in hand, and only if the hand
            // was empty.
            var (hand, seen) = (ParkManager.Instance.Placement, standing.FindLast(each => each.IsDrawnAt(point)));
            game.ClickAt(park.ToWorld(point));
            if (hand is null && seen is not null && ParkManager.Instance.Placement is DecorationPlacement { Decoration: var taken })
            {
                Assert.Same(seen, taken);
            }
        }
        else if (game.Piece(s_pieces[chance.Next(s_pieces.Length)]) is { Stored: > 0 } piece)
        {
            ParkManager.Instance.PlaceDecoration(piece);
            game.Step(2);
        }
    }

    private static void ReturnToPark(Play game)
    {
        if (!ParkManager.Instance.ParkActive)
        {
            game.WaitUntilPlaying();
            ParkManager.Instance.EnterPark(ParkRules.FirstPark);
            game.WaitForPark();
        }
    }
}
