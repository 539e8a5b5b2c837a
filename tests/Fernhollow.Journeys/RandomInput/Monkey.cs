using Fernhollow.Engine.Input;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden;

namespace Fernhollow.Journeys.RandomInput;

/// <summary>Uses mouse, keyboard and window at random, and waits for nothing: neither for a dialog nor for the server.</summary>
internal sealed class Monkey
{
    private const int LongestPause = 25, DrainSeconds = 30;

    private static readonly string[] s_texts =
    [
        "Ada", "Bo Peep", "0", "7", "-1", "99999999999999999999", " ", "<b>", "</color>", "{0}", "'\"\\%", "ß🌻é", "a@b.cd", new('W', 70),
    ];

    private static readonly (int Long, int Short)[] s_windows =
        [(1280, 720), (1920, 1080), (1024, 768), (2560, 720), (800, 800), (640, 1000)];

    private readonly Play _game;
    private readonly Random _chance;
    private readonly Diary _diary;
    private readonly Action[] _deck;

    public Monkey(Play game, Random chance, Diary diary)
    {
        (_game, _chance, _diary) = (game, chance, diary);
        (int Weight, Action Move)[] moves =
        [
            (440, ClickControl), (60, DoubleClick), (30, ClickTwoControls), (90, ClickField), (90, SweepFields), (50, ClickAnywhere),
            (40, Drag), (15, Hold), (40, TurnWheel), (40, PressKey), (40, TypeText), (8, Resize), (40, Pause), (12, Idle), (4, Minimise),
            (2, SetClock), (1, Restart),
        ];
        _deck = [.. moves.SelectMany(each => Enumerable.Repeat(each.Move, each.Weight))];
    }

    /// <summary>From now on some answers take a moment, so that clicks fall between a call and its answer.</summary>
    public void TakeOverTheLine()
    {
        _game.DelayAnswers(() => Any([0, 0, 0.1, 0.4, 1.5]), _diary.NoteAnswer);
    }

    public void Move()
    {
        Any(_deck)();
        _game.Step(_chance.Next(2) == 0 ? 0 : _chance.Next(LongestPause));
        if (_game.IsOver)
        {
            Restart();
        }

        // The line is sound and nobody cheats, so unless the calendar has turned, this screen means that client and server have fallen out.
        var reasons = _game.FindAll<UINeedReload>().Select(screen => screen.Data.ErrorText);
        Assert.False(reasons.Any(reason => reason != SubModule_Config.OldConfig), "The game asks for a reload.");
        Assert.False(_game.IsPlaying && !InputManager.Instance.InputAllowed && _game.IsGardenInFront, "The garden ignores clicks.");
        Assert.False(_game.IsPlaying && _game.ScenesInView.Count > 1, $"Two places are in view: {string.Join(", ", _game.ScenesInView)}");
    }

    /// <summary>Clicks the least worn control of all, which leads deeper than chance does.</summary>
    public void Explore() =>
        Click(_game.OpenControls() is [_, ..] spots ? spots.MinBy(spot => _diary.ClicksOn(spot) + _chance.NextDouble()) : AnyControl());

    /// <summary>Sets the clock ahead, which looks like sleep, or back.</summary>
    /// <remarks>No computer falls asleep for a year just while the loading screen is up.</remarks>
    public void SetClock()
    {
        var year = TimeSpan.FromDays(370);
        var jump = Any([AnyAbsence(), year]) * Any([-1, 1]);
        _game.Clock.Jump(_diary.Note("set the clock by", jump.Duration() == year && !_game.IsPlaying ? jump / year.Days : jump));
    }

    private T Any<T>(IReadOnlyList<T> choices) => choices[_chance.Next(choices.Count)];

    private Vector2 AnyPoint() =>
        Viewport.Current.Bounds.Min + Viewport.Current.Bounds.Size * new Vector2(_chance.NextSingle(), _chance.NextSingle());

    /// <summary>Of two controls it takes the less worn one, or it would seldom get past a close button.</summary>
    private Spot AnyControl()
    {
        var spots = _game.OpenControls();
        return spots.Count == 0 ? new Spot(_game.Root, AnyPoint()) : new[] { Any(spots), Any(spots) }.MinBy(_diary.ClicksOn);
    }

    private Vector2 AnyField() => _game.OpenFields() is [_, ..] fields ? Any(fields).WorldCenter : AnyPoint();

    private void ClickControl() => Click(AnyControl());

    private void Click(Spot spot)
    {
        _diary.NoteClick(spot);
        _game.ClickAt(spot.Point);
    }

    /// <summary>The second click comes up to a few frames later, or within the same one, as it does when a frame is slow.</summary>
    private void DoubleClick()
    {
        var spot = AnyControl();
        QueueClick(spot);
        _game.Step(_chance.Next(5));
        QueueClick(spot);
        _game.Step();
    }

    private void ClickTwoControls()
    {
        var (first, second) = (AnyControl(), AnyControl());
        Click(first);
        Click(second);
    }

    private void QueueClick(Spot spot)
    {
        _diary.NoteClick(spot);
        _game.Host.Input.MovePointer(spot.Point);
        _game.Host.Input.PressPointer();
        _game.Host.Input.ReleasePointer();
    }

    private void ClickField()
    {
        if (_game.OpenFields() is [_, ..] fields && Any(fields) is var field)
        {
            _diary.Note($"click field {field.FieldId}: {field.FieldState}, {field.FieldBlockedState}");
            _game.ClickAt(field.WorldCenter);
        }
        else
        {
            ClickControl();
        }
    }

    private void SweepFields() => Drag(AnyField(), AnyField(), AnyField(), AnyField());

    private void ClickAnywhere() => _game.ClickAt(_diary.Note("click at", AnyPoint()));

    private void Drag() => Drag(AnyControl().Point, AnyPoint());

    private void Drag(params Vector2[] path)
    {
        _diary.Note($"drag from {Scene.HitFirst(path[0])} along {string.Join(' ', path)}");
        _game.Drag(path[0], path[1..]);
    }

    /// <summary>Leaves the button down, so that the next move happens in the middle of a press.</summary>
    private void Hold()
    {
        _game.MoveTo(_diary.Note("hold at", _chance.Next(2) == 0 ? AnyControl().Point : AnyField()));
        _game.Press();
        _game.Wait(_chance.NextDouble() * 2);
        Any<Action>([PressKey, Resize, Pause, Minimise, TurnWheel])();
        _game.Release();
    }

    private void TurnWheel()
    {
        _game.MoveTo(AnyControl().Point);
        _game.Host.Input.TurnWheel(new Vector2(0, _diary.Note("wheel", _chance.Next(-12, 6))));
        _game.Step();
    }

    private void PressKey() => _game.PressKey(_diary.Note("key", Any(Enum.GetValues<Key>())), shift: _chance.Next(4) == 0);

    private void TypeText()
    {
        if (_game.OpenControls().FindAll(spot => spot.Node is TextInput) is [_, ..] inputs)
        {
            Click(Any(inputs));
            _game.PressKey(Any([Key.SelectAll, Key.SelectAll, Key.End]));
        }

        _game.Host.Input.TypeText(_diary.Note("type", Any(s_texts)));
        _game.Step();
    }

    private void Resize()
    {
        var (longSide, shortSide) = _diary.Note("resize to", Any(s_windows));
        var (width, height) = GameSettings.Current.Landscape ? (longSide, shortSide) : (shortSide, longSide);
        _game.Resize(width, height);
    }

    private void Pause() => _game.Wait(_diary.Note("wait", _chance.Next(1, 4)));

    private void Idle() => _game.Wait(_diary.Note("wait", _chance.Next(10, 200)));

    private TimeSpan AnyAbsence() => TimeSpan.FromMinutes(Any([0.1, 1, 5, 14, 20, 300, 1500, 6000]));

    private void Minimise()
    {
        var absence = _diary.Note("minimise for", AnyAbsence());
        if (_game.IsPlaying)
        {
            _game.Minimise(absence);
            return;
        }

        // Loading stands still meanwhile, with calls left in the queue.
        _game.Host.SetPaused(true);
        _game.Wait(DrainSeconds);
        _game.Clock.Advance(absence);
        _game.Host.SetPaused(false);
        _game.Step();
    }

    private void Restart() => _game.Relaunch(_diary.Note("restart after", AnyAbsence()));
}
