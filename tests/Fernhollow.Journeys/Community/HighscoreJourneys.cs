/*
 * Checks that the rankings open at the player's own row, switch between tabs and kinds of score,
 * and keep fetched lists for a while. The other rows come from the neighbours and from players
 * created at different levels. Whether a list was kept is read from the number of highscore calls
 * that the network has recorded.
 */
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Community.People.Highscores;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Journeys.Quests;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Community.People;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Community;

public class HighscoreJourneys
{
    [Theory, BothLayouts]
    public void The_rankings_open_on_the_players_own_row_and_are_kept_for_two_minutes(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.StandAt(17);
                player.Count(Deed.SnailLevels, 10);
                player.KnowAllLessons(but: [TutorialStep.Highscores]);
            },
            landscape,
            neighbours: true);
        // Adds seven players, at levels 10, 12 and so on up to 22, so that the list is long enough
        // to need scrolling to the own row.
        for (var level = 10; level <= 22; level += 2)
        {
            game.OtherPlayer($"WWWWWWWWWWWWW{level}").Arrange(player => player.User.Level = level);
        }

        game.WaitForPoll();
        game.Visit(FeatureType.Highscores);
        game.HearDialog("Tutorial_HighScore_13_01");
        var screen = game.Screen<UIHighscores>();
        var own = Assert.Single(screen.View.Rows, row => row.IsOwn);
        // Tenth place, counted from zero; being clickable at once, as checked next, shows that the
        // list has scrolled there.
        Assert.Equal(9, screen.View.Rows.IndexOf(own));
        Assert.True(game.CanClick(own) && own.Height > screen.View.Rows[0].Height);
        game.Snapshot(nameof(UIHighscores));

        game.ChooseTab(screen.View.TabSystem, 1);
        game.ChooseEntry(screen.View.DropDownMenu, "highscore_type_SoftCurrency");
        game.AssertShows("184,000", screen.View.Rows[0]);
        game.Snapshot("UIHighscores-top");
        game.Click(screen.View.Rows.Find(row => row.IsOwn)!);
        game.AssertShows("Snails, Level 2", game.Screen<UIBadgeInfo>());
        game.CloseDialog(game.Screen<UIBadgeInfo>());

        game.ChooseEntry(screen.View.DropDownMenu, "highscore_type_Experience");
        // The opening, the other tab and two choices make four views but three requests, so one
        // was served from a kept list.
        Assert.Equal(3, Requests());
        game.Wait(120);
        game.ChooseTab(screen.View.TabSystem, 0);
        // After 120 seconds even the list of the first tab, seen at the opening, is fetched again.
        Assert.Equal(4, Requests());

        game.ChooseEntry(screen.View.DropDownMenu, "highscore_type_GuildContest_Quarter");
        game.AssertShows("Highscore_Empty".Translate(), screen);

        int Requests() => game.Network.Calls.Count(call => call.EndsWith(ApiCalls_Highscore.Highscore.Path, StringComparison.Ordinal));
    }
}
