using Fernhollow.Game.Guild.Gifts;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Journeys.Tour;

[Long]
public sealed class TourJourneys
{
    private const int DaysToThePairGame = 4;

    [Theory, BothLayouts]
    public void Every_screen_and_place_opens_for_a_late_player(bool landscape)
    {
        using var game = Play.AsShipped(Stop.Arrange, landscape, DaysToThePairGame);

        // The sample rewards are not the server's.
        game.BooksMustAgree = false;
        var shown = new HashSet<Type>();
        foreach (var stop in Stop.All())
        {
            stop.Open();
            shown.UnionWith(game.FindAll<Screen>().Where(screen => !screen.IsClosing).Select(screen => screen.GetType()));
            game.WaitUntil(stop.HasArrived, what: $"the {stop.Name} is shown");
            game.Wait(0.5);
            stop.Close();
        }

        // The friend package is out of season.
        Assert.Empty(Stop.Screens.Except(shown).Except([typeof(UIGuildMemberCurrencyPopup)]));
    }
}
