namespace Fernhollow.Journeys.Tour;

[Long]
public sealed class TourJourneys
{
    [Theory, BothLayouts]
    public void Every_screen_and_place_opens_for_a_late_player(bool landscape)
    {
        using var game = Play.AfterTutorial(Stop.Arrange, landscape);
        game.BooksMustAgree = false;
        var shown = new List<string>();
        var bad = new List<string>();
        foreach (var stop in Stop.All())
        {
            try {
            stop.Open();
            shown.AddRange(game.FindAll<Game.Ui.Screens.Screen>().Where(screen => !screen.IsClosing).Select(screen => screen.GetType().Name));
            game.WaitUntil(stop.HasArrived, what: $"the {stop.Name} is shown");
            game.Wait(0.5);
            stop.Close();
            } catch (Exception e) { bad.Add($"{stop.Name}: {string.Join('\n', e.ToString().Split('\n').Take(4))}"); }
        }

        Assert.Fail(string.Join('\n', bad.Concat(Stop.Screens.Select(screen => screen.Name).Except(shown))));
    }
}
