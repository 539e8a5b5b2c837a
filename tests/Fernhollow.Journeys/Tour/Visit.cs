using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Server.Tests.Protocol;

namespace Fernhollow.Journeys.Tour;

/// <summary>A button that a player can click, and the point to click.</summary>
public sealed record Door(Button Button, Vector2 Point, string Name);

/// <summary>One screen of the late player, in a game that starts afresh whenever a click has changed anything.</summary>
/// <param name="prepare">Is given each new game, for example to spoil its line.</param>
public sealed class Visit(Type screen, Action<Play>? prepare = null) : IDisposable
{
    /// <summary>The pair game is open on this day.</summary>
    private const int DaysToThePairGame = 4;

    private const double SpringSeconds = 0.5;

    /// <summary>Of a list's rows, which are all alike, the first ones will do.</summary>
    private const int MostAlike = 2;

    private readonly Dictionary<string, int> _tried = [];
    private Play? _game;
    private bool _isSpoiled;

    public Play Game => _game ?? throw new InvalidOperationException("The screen has not been opened.");

    /// <summary>Opens the screen, wherever the player is and whatever is open.</summary>
    public void Open()
    {
        if (_game is null || _isSpoiled)
        {
            Start();
        }

        GameManager.PopUpModule.CloseAllPopups();
        foreach (var stop in Stop.To(screen).Where(stop => stop.IsScreen || !stop.HasArrived()))
        {
            stop.Open();
            Game.WaitUntil(stop.HasArrived, what: $"the {stop.Name} is shown");
            Game.Settle();
        }

        Game.Wait(SpringSeconds);
    }

    /// <summary>Gives each button of the screen, and of a question that the screen asks, for the caller to click.</summary>
    /// <remarks>Whatever comes of a click, the next button is there: the screen is opened again if need be.</remarks>
    public IEnumerable<Door> Doors()
    {
        for (var isFresh = false; !isFresh;)
        {
            Open();
            isFresh = true;
            while (!Game.Host.QuitRequested && Next() is { } door)
            {
                isFresh = false;
                yield return door;
                ComeToRest();
            }
        }
    }

    /// <summary>The paths of the calls that a click leads to, but for those that only ask for news.</summary>
    public List<string> CallsOf(Action click)
    {
        var before = Game.Network.Calls.Count;
        click();

        // Whatever is asked for later has causes of its own, such as a poll.
        var isIdle = Game.Network.Calls.Count == before && GameManager.SaveModule.IsIdle;
        ComeToRest();
        List<string> calls = isIdle ? [] : [.. Game.Network.Calls.Skip(before).Where(call => !DeclaredCalls.Refreshes.Contains(call))];
        _isSpoiled |= calls.Count > 0;
        return calls;
    }

    public void Dispose() => _game?.Dispose();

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

    private void Start()
    {
        _game?.Dispose();
        _game = Play.AsShipped(Stop.Arrange, landscape: true, DaysToThePairGame);

        // The sample rewards are not the server's.
        _game.BooksMustAgree = false;
        _isSpoiled = false;
        prepare?.Invoke(_game);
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

    private bool IsVisited(Screen open) => open.GetType() == screen || open is UISimplePopup;

    private void ComeToRest()
    {
        Game.Settle();
        Game.Wait(SpringSeconds);
        Game.WaitUntil(() => Game.Host.QuitRequested || (Game.IsPlaying && !GameManager.Instance.IsReloading), what: "the game can be played");
        Game.Settle();
    }
}
