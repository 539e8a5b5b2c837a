using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Journeys.Tour;
using Xunit.Sdk;

namespace Fernhollow.Journeys.Faults;

/// <summary>Whatever befalls a call, its screen can be used or closed, and the game books nothing that the server has not booked.</summary>
[Long, Untold]
public sealed class CallJourneys(ITestOutputHelper output)
{
    /// <summary>Some screens close a moment after they have celebrated, and some buttons rest after each click.</summary>
    private const double LongestRest = 10;

    private readonly HashSet<string> _met = [];
    private readonly List<string> _faults = [];

    public static TheoryData<string> Features => ButtonJourneys.Features;

    [Theory, MemberData(nameof(Features))]
    public void Every_call_of_a_screen_may_be_refused_lost_or_late(string feature)
    {
        UnluckyLine? line = null;
        var (screens, last) = (Stop.Screens.FindAll(screen => Stop.FeatureOf(screen) == feature), "");
        using var tour = new ButtonTour(screens, game => (line = new UnluckyLine(game, _met)).TakeOver());
        try
        {
            foreach (var screen in screens)
            {
                do
                {
                    tour.Open(screen);
                }
                while (Befalls(screen.Name, () => tour.Open(screen)));
            }

            foreach (var reached in tour.Buttons())
            {
                while (tour.Game.CanClick(reached.Button) && Befalls(reached.Name, () => tour.Game.ClickAt(reached.Point)))
                {
                }
            }
        }
        catch (XunitException failure)
        {
            _faults.Add($"{last} leads to: {failure.Message}");
        }

        output.WriteLine(string.Join('\n', _met.Order()));
        Assert.True(_faults is [], string.Join('\n', _faults));

        bool Befalls(string control, Action action)
        {
            last = control;
            if (FaultOf(tour, line!, control, action) is { } fault)
            {
                _faults.Add($"{control}, {line!.Last}: {fault}");
            }

            return line!.Last.Mishap != Mishap.None;
        }
    }

    /// <param name="control">A button by its name, which begins with its screen, or a screen that is opened.</param>
    private static string? FaultOf(ButtonTour tour, UnluckyLine line, string control, Action action)
    {
        var game = tour.Game;
        var (screens, usable) = (OpenScreens(game), game.FindAll<Control>().FindAll(each => each.IsUsable));
        var (booked, difference) = (game.ClientBook, game.Difference());
        var calls = tour.CallsOf(() =>
        {
            line.Spoil(control.Split('/')[0], action);
            if (line.Last.Mishap == Mishap.LostAndLate)
            {
                TryToLeave(game);
            }
        });
        if (line.Last.Mishap == Mishap.None)
        {
            return null;
        }

        if (game.IsOpen<UINeedReload>())
        {
            game.Click("Restart", game.Screen<UINeedReload>());
            game.WaitForReload();
            return null;
        }

        if (game.IsOpen<UIError>())
        {
            game.DismissError();
        }

        // What goes by itself, such as a save, may be refused while the button's own call is accepted.
        var isRefused = line.Last.Mishap == Mishap.Refused && calls.TrueForAll(call => call == line.Last.Call);
        if (isRefused && !game.ClientBook.SetEquals(booked))
        {
            return $"The game has booked {string.Join(", ", game.ClientBook.Except(booked))}.";
        }

        if (game.Difference() is var now && now != difference)
        {
            return $"The books part.\n{now}";
        }

        if (Locked() is not null)
        {
            game.Wait(LongestRest);
        }

        return Locked() is { } locked ? $"{locked} stays locked." : null;

        // After a refused click everything must be as it was, unless another screen has come up.
        Node? Locked() => (Node?)OpenScreens(game).Find(screen => !screen.Interactable)
            ?? (isRefused && control.Contains('/') && OpenScreens(game).TrueForAll(screens.Contains) ? usable.Find(IsLocked) : null);
    }

    private static bool IsLocked(Control control) => control is { ActiveInScene: true, IsUsable: false } and not TabEntryData;

    private static List<Screen> OpenScreens(Play game) => game.FindAll<Screen>().FindAll(screen => !screen.IsClosing);

    private static void TryToLeave(Play game)
    {
        game.Wait(1);
        if (game.FindAll<Dialog>().ConvertAll(dialog => dialog.CloseButton).FindLast(game.CanClick) is { } close)
        {
            game.ClickAt(game.PointToClick(close));
        }
    }
}
