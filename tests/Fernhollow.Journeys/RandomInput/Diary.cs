/*
 * Keeps the record of a random run. Note stamps a line with the game's clock, the running lesson
 * and the open screens, and adds those screens to the set of screens met. Only the latest lines
 * are kept for the failure message, while click counts, screens and refusals cover the whole run.
 */
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Journeys.RandomInput;

/// <summary>What a random run has done and met: the last moves for a failure's message, and the screens that it came by.</summary>
internal sealed class Diary(Play game)
{
    private const int KeptLines = 60;

    private readonly Queue<string> _lines = [];
    private readonly Dictionary<string, int> _clicks = [];

    public SortedSet<string> Screens { get; } = [];

    public SortedSet<string> Refusals { get; } = [];

    public IEnumerable<string> ScreensNeverMet => typeof(Screen).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(Screen)) && !type.IsAbstract).Select(type => type.Name).Except(Screens).Order();

    public int ControlsClicked => _clicks.Count;

    /// <summary>
    /// Counts go by name, so controls that share a name share a count; one not yet clicked gives 0.
    /// </summary>
    public int ClicksOn(Spot spot) => _clicks.GetValueOrDefault(spot.Name);

    public void NoteClick(Spot spot)
    {
        _clicks[spot.Name] = ClicksOn(spot) + 1;
        Note($"click {spot.Name} \"{string.Join(' ', game.ShownTexts(spot.Node).Take(2))}\"");
    }

    public T Note<T>(string what, T value)
    {
        Note($"{what} {value}");
        return value;
    }

    public void Note(string what)
    {
        var open = game.FindAll<Screen>().ConvertAll(screen => screen.GetType().Name);
        Screens.UnionWith(open);
        var lesson = game.IsPlaying && TutorialManager.Instance is { TutorialIsRunning: true } tutor ? tutor.TutorialStepRunning : null;
        Add($"{game.Clock.GetUtcNow():MM-dd HH:mm:ss.ff} {lesson}[{string.Join(' ', open)}] {what}");
    }

    public override string ToString() => string.Join('\n', _lines);

    public void NoteAnswer(HttpResponseMessage response)
    {
        // Drops path parts that contain a digit, so "api/quest/3001" becomes "api/quest" and calls
        // that differ only in an id read alike.
        var call = string.Join('/', game.Network.Calls[^1].Split('/').Where(part => !part.Any(char.IsDigit)));
        if (!response.IsSuccessStatusCode)
        {
            Refusals.Add(call = $"{call} {response.Content.Unpacked()}");
        }

        Add($"    {call}");
    }

    private void Add(string line)
    {
        _lines.Enqueue(line);
        if (_lines.Count > KeptLines)
        {
            _lines.Dequeue();
        }
    }
}
