using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Journeys.Tour;
using Xunit.Abstractions;

namespace Fernhollow.Journeys.Faults;

/// <summary>Whatever befalls a call, its screen can be used or closed, and the game books nothing that the server has not booked.</summary>
[Long]
public sealed class CallJourneys(ITestOutputHelper output)
{
    private const int Parts = 4;

    /// <summary>Some screens close a moment after they have celebrated, and some buttons rest after each click.</summary>
    private const double LongestRest = 10;

    private readonly Dictionary<string, Mishap> _fate = [];
    private readonly List<string> _faults = [];

    public static TheoryData<int> AllParts => [.. Enumerable.Range(0, Parts)];

    [Theory, MemberData(nameof(AllParts))]
    public void Every_call_of_a_screen_may_be_refused_late_or_lost(int part)
    {
        foreach (var screen in Stop.Screens.Where((_, number) => number % Parts == part))
        {
            // An accepted call may take its button along. What else can befall it must then wait for another visit.
            HashSet<string> refused = [];
            HashSet<string>? left = null;
            for (var leftBefore = -1; left?.Count is not 0 && left?.Count != leftBefore;)
            {
                leftBefore = left?.Count ?? -1;
                var w = System.Diagnostics.Stopwatch.StartNew(); var c = System.Diagnostics.Process.GetCurrentProcess().TotalProcessorTime;
                left = GoThrough(screen, refused, left);
                output.WriteLine($"TOOK {w.ElapsedMilliseconds} cpu {(System.Diagnostics.Process.GetCurrentProcess().TotalProcessorTime - c).TotalMilliseconds:0} {screen.Name} visit {leftBefore} left {string.Join(' ', left)}");
            }
        }

        output.WriteLine($"{_fate.Values.Count(last => last == Mishap.Lost)} of {_fate.Count} calls have met with everything.");
        Assert.True(_faults is [], string.Join('\n', _faults));
    }

    private static bool IsLocked(Control control) => control is { ActiveInScene: true, IsUsable: false } and not TabEntryData;

    private static List<Screen> OpenScreens(Play game) => game.FindAll<Screen>().FindAll(screen => !screen.IsClosing);

    /// <summary>Opens a screen and clicks each button, or only those named, until nothing more befalls the calls that this makes.</summary>
    /// <returns>The buttons that went before that.</returns>
    private HashSet<string> GoThrough(Type screen, HashSet<string> refused, HashSet<string>? only)
    {
        HashSet<string> left = [];
        UnluckyLine? line = null;
        using var visit = new Visit(screen, game => line = new UnluckyLine(game, _fate, refused));
        do
        {
            visit.Open();
        }
        while (only is null && Befalls(null, visit.Open));

        foreach (var door in visit.Doors().Where(door => only?.Contains(door.Name) != false))
        {
            left.Add(door.Name);
            while (visit.Game.CanClick(door.Button))
            {
                if (!Befalls(door.Name, () => visit.Game.ClickAt(door.Point)))
                {
                    left.Remove(door.Name);
                    break;
                }
            }
        }

        return left;

        bool Befalls(string? button, Action action)
        {
            if (Check(visit, line!, action, isClick: button is not null) is { } fault)
            {
                _faults.Add($"{screen.Name}, {button ?? "when opened"}, {line!.Last}: {fault}");
            }

            if (line!.Last.Mishap != Mishap.None) output.WriteLine($"{screen.Name}, {button ?? "when opened"}, {line!.Last}");
            return line!.Last.Mishap != Mishap.None;
        }
    }

    private static string? Check(Visit visit, UnluckyLine line, Action action, bool isClick)
    {
        var game = visit.Game;
        var (screens, usable) = (OpenScreens(game), game.FindAll<Control>().FindAll(control => control.IsUsable));
        var before = game.ReadBooks();
        var calls = visit.CallsOf(() =>
        {
            line.Spoil(action);
            if (line.Last.Mishap == Mishap.Late)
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
        var now = game.ReadBooks();
        if (isRefused && !now.Client.SetEquals(before.Client))
        {
            return $"The game has booked {string.Join(", ", now.Client.Except(before.Client))}.";
        }

        if (before.Client.SetEquals(before.Server) && !now.Client.SetEquals(now.Server))
        {
            return $"The game has {string.Join(", ", now.Client.Except(now.Server))}, "
                + $"and the server {string.Join(", ", now.Server.Except(now.Client))}.";
        }

        if (Locked() is not null)
        {
            game.Wait(LongestRest);
        }

        return Locked() is { } locked ? $"{locked} stays locked." : null;

        // After a refused click everything must be as it was, unless another screen has come up.
        Node? Locked() => (Node?)OpenScreens(game).Find(screen => !screen.Interactable)
            ?? (isRefused && isClick && OpenScreens(game).TrueForAll(screens.Contains) ? usable.Find(IsLocked) : null);
    }

    private static void TryToLeave(Play game)
    {
        game.Wait(1);
        if (game.FindAll<Dialog>().ConvertAll(dialog => dialog.CloseButton).FindLast(game.CanClick) is { } close)
        {
            game.ClickAt(game.PointToClick(close));
        }
    }
}
