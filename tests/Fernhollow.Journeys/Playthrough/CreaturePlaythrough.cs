/*
 * Sends a casual gardener with coins and lettuce through the game until the server itself scores
 * snail races, snail productions, fed animals and mine layers above zero.
 */
using Fernhollow.Journeys.Attractions;
using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Playthrough;

[Long, Untold]
public sealed class CreaturePlaythrough(ITestOutputHelper output)
{
    [Fact]
    public void A_player_who_has_the_buildings_races_produces_feeds_and_digs()
    {
        using var game = Play.AfterTutorial(player => player.Prosper());
        game.Restart(player => player.Stock.Add(CreatureVerbs.Lettuce, 200));
        Deed[] deeds = [Deed.SnailRaces, Deed.SnailProductions, Deed.AnimalsFed, Deed.MineLayers];
        var habits = Habits.Casual with { FirstSitting = TimeSpan.FromMinutes(4) };

        // The condition needs all four scores at once, so three positive ones keep the play going.
        new Gardener(game, habits, new Diary(game, output.WriteLine))
            .PlayOn(until: () => game.OnServer(player => deeds.All(deed => player.ScoreOf(deed) > 0)));
    }
}
