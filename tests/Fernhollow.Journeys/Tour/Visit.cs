using Fernhollow.Foundation.AccountDeletion;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Server.Tests.Protocol;

namespace Fernhollow.Journeys.Tour;

/// <summary>A button that a player can click, and the point to click.</summary>
public sealed record Door(Button Button, Vector2 Point, string Name);

/// <summary>One screen of the late player in a game of its own, so that nothing done here spoils the next.</summary>
public sealed class Visit : IDisposable
{
    /// <summary>The pair game is open on this day.</summary>
    private const int DaysToThePairGame = 4;

    private const double SpringSeconds = 0.5;

    /// <summary>Of a list's rows, which are all alike, the first ones will do.</summary>
    private const int MostAlike = 2;

    private readonly Type _screen;
    private readonly Dictionary<string, int> _tried = [];

    public Visit(Type screen)
    {
        _screen = screen;
        Game = Play.AsShipped(Stop.Arrange, landscape: true, DaysToThePairGame);

        // The sample rewards are not the server's.
        Game.BooksMustAgree = false;
    }

    public Play Game { get; }

    /// <summary>Opens the screen, wherever the player is and whatever is open.</summary>
    public void Open()
    {
        GameManager.PopUpModule.CloseAllPopups();
        foreach (var stop in Stop.To(_screen).Where(stop => stop.IsScreen || !stop.HasArrived()))
        {
            stop.Open();
            Game.WaitUntil(stop.HasArrived, what: $"the {stop.Name} is shown");
            Game.Settle();
        }

        Game.Wait(SpringSeconds);
    }

    /// <summary>
    /// Gives each button of the screen, and of a question that the screen asks, for the caller to click. Whatever comes of it, the next
    /// one can be clicked again.
    /// </summary>
    public IEnumerable<Door> Doors()
    {
        for (var isFresh = false; !isFresh;)
        {
            Open();
            isFresh = true;
            while (Next() is { } door)
            {
                isFresh = false;
                yield return door;
                ComeToRest();
                if (Game.Host.QuitRequested || Game.FindAll<UserAccountDeletionPopup>() is [_, ..])
                {
                    yield break;
                }
            }
        }
    }

    /// <summary>The paths of the calls that an action leads to, but for those that only ask for news.</summary>
    public List<string> CallsOf(Action action)
    {
        var before = Game.Network.Calls.Count;
        action();
        ComeToRest();
        return [.. Game.Network.Calls.Skip(before).Where(call => !DeclaredCalls.Refreshes.Contains(call))];
    }

    public void Dispose() => Game.Dispose();

    private static string NameOf(Button button)
    {
        var isInList = button.FindAbove<ScrollView>() is not null;
        var name = button.Name;
        for (var node = button.Parent; node is not null and not Screen; node = node.Parent)
        {
            name = isInList ? $"{node.GetType().Name}/{name}" : $"{node.Name}{node.SiblingIndex}/{name}";
        }

        return name;
    }

    private Door? Next()
    {
        foreach (var button in Game.FindAll<Button>().FindAll(button => button.FindAbove<Screen>() is { } screen && IsVisited(screen)))
        {
            var name = NameOf(button);
            if (_tried.GetValueOrDefault(name) < MostAlike && Game.TryHover(button) is { } point)
            {
                _tried[name] = _tried.GetValueOrDefault(name) + 1;
                return new Door(button, point, name);
            }
        }

        return null;
    }

    private bool IsVisited(Screen screen) => screen.GetType() == _screen || screen is UISimplePopup;

    private void ComeToRest()
    {
        Game.Settle();
        Game.Wait(SpringSeconds);
        Game.WaitUntil(() => Game.Host.QuitRequested || (Game.IsPlaying && !GameManager.Instance.IsReloading), what: "the game can be played");
        Game.Settle();
    }
}
