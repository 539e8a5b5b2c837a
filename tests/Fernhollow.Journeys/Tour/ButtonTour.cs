using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Server.Testing.Protocol;

namespace Fernhollow.Journeys.Tour;

/// <summary>A button that a player can click, and the point to click.</summary>
public sealed record ReachableButton(Button Button, Vector2 Point, string Name);

/// <summary>Finds the buttons of some screens, for a late player whose game starts afresh whenever a click has changed anything.</summary>
/// <param name="screens">Screens of one feature lead to each other, so that more of their buttons are met together.</param>
/// <param name="prepare">Is given each new game, for example to spoil its line.</param>
public sealed class ButtonTour(IReadOnlyCollection<Type> screens, Action<Play>? prepare = null) : IDisposable
{
    /// <summary>The pair game is open on this day.</summary>
    private const int DaysToThePairGame = 4;

    private const int MostOpenings = 200;

    /// <summary>A row has no more buttons; further names in its place are only those of other rows.</summary>
    private const int MostButtonsOfARow = 4;

    private const double SpringSeconds = 0.5;
    private const string SampleText = "7 Roses";

    private readonly HashSet<string> _tried = [], _vain = [];
    private readonly HashSet<Control> _clicked = [];
    private Play? _game;
    private bool _isSpoiled, _hasCalled;

    public ButtonTour(Type screen, Action<Play>? prepare = null) : this([screen], prepare)
    {
    }

    public Play Game => _game ?? throw new InvalidOperationException("No screen has been opened.");

    /// <summary>Opens a screen, wherever the player is and whatever is open.</summary>
    public void Open(Type screen)
    {
        if (_game is null || _isSpoiled || _game.Host.QuitRequested)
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

        // A window that has opened by itself keeps clicks off for a moment, even once it is closed.
        Game.WaitUntil(() => !Game.FindAll<Node>().Exists(node => node.Name == "Shield"));
    }

    /// <summary>Gives each button to be clicked; in a list only those of the first row, or of the second if they make no call.</summary>
    /// <remarks>Whatever comes of a click, the next button is there: its screen is opened again if need be.</remarks>
    public IEnumerable<ReachableButton> Buttons()
    {
        foreach (var screen in screens)
        {
            var openings = 0;
            for (var isFresh = false; !isFresh;)
            {
                Open(screen);
                isFresh = true;
                Assert.True(++openings < MostOpenings, $"{screen.Name} has other buttons every time it is opened.");
                while (!Game.Host.QuitRequested && Next() is { } reached)
                {
                    isFresh = _hasCalled = false;
                    yield return reached;
                    ComeToRest();
                    if (!_hasCalled && IsInList(reached.Button) && _vain.Add(reached.Name))
                    {
                        _tried.Remove(reached.Name);
                    }
                }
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
        _hasCalled |= calls.Count > 0;
        return calls;
    }

    public void Dispose() => _game?.Dispose();

    /// <summary>The same in every opening, and for all rows of a list.</summary>
    private static string NameOf(Control control, Screen screen)
    {
        var isInList = IsInList(control);
        var name = "";
        for (Node? node = control; node != screen; node = node?.Parent)
        {
            name = isInList ? $"/{(node == control ? node.Name : node?.GetType().Name)}{name}" : $"/{node?.Name}{node?.SiblingIndex}{name}";
        }

        return $"{screen.GetType().Name}{name}";
    }

    private static bool IsInList(Control control) => control.FindAbove<ScrollView>() is not null;

    private void Start()
    {
        _game?.Dispose();
        _game = Play.AsShipped(Stop.Arrange, landscape: true, DaysToThePairGame);

        // The sample rewards are not the server's.
        _game.BooksMustAgree = false;
        _isSpoiled = false;
        _clicked.Clear();
        prepare?.Invoke(_game);
    }

    /// <summary>The next button that has not been tried. Empty text fields on the way to it are filled in.</summary>
    private ReachableButton? Next()
    {
        foreach (var control in Game.FindAll<Control>().FindAll(control => control is Button or TextInput))
        {
            if (_clicked.Contains(control) || control.FindAbove<Screen>() is not { } screen || !IsVisited(screen, control)
                || NameOf(control, screen) is var name && (_tried.Contains(name) || IsKnownRow(control, name))
                || Game.TryHover(control) is not { } point)
            {
                continue;
            }

            _tried.Add(name);
            _clicked.Add(control);
            if (control is Button button)
            {
                return new ReachableButton(button, point, name);
            }

            if (control is TextInput { Text: "" } field)
            {
                Game.Type(field, SampleText);
            }
        }

        return null;
    }

    private bool IsKnownRow(Control control, string name) =>
        IsInList(control) && _tried.Count(tried => Path.GetDirectoryName(tried) == Path.GetDirectoryName(name)) >= MostButtonsOfARow;

    /// <summary>Of a question that one of the screens asks, only the answer that goes ahead.</summary>
    private bool IsVisited(Screen screen, Control control) =>
        screens.Contains(screen.GetType()) || (screen is UISimplePopup question && control == question.AcceptButton);

    private void ComeToRest()
    {
        Game.Settle();
        Game.Wait(SpringSeconds);
        Game.WaitUntil(
            () => Game.Host.QuitRequested || (Game.IsPlaying && !GameManager.Instance.IsReloading), what: "the game can be played");
        Game.Settle();
    }
}
