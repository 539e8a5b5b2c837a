using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing.Processes;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Blockers;

// The summer rain, which takes its minutes off every crop when it ends.
public sealed partial class EventManager
{
    private const int PuddleCount = 10;

    private FernSummerstormProcess? _rain;
    private bool _isMereWeather;

    /// <summary>Whether no rain is falling.</summary>
    public static bool EventAllowed => Instance._rain is null;

    /// <summary>Starts a rain, unless one is falling.</summary>
    /// <param name="random">It is only weather, and shortens nothing.</param>
    public void SpawnSummerRain(bool random) => SpawnRain(random, FieldManager.Instance.Fields.Select(field => field.GetEventParent()));

    /// <summary>Shows the rain of a monster or bee garden, whose effect the server has booked.</summary>
    /// <param name="spots">Where puddles may form.</param>
    public void SpawnMonsterSummerRain(IEnumerable<Node> spots) => SpawnRain(isMereWeather: true, spots);

    public void SkipSummerRain() => _rain?.ReduceTime(_rain.Remaining);

    private void SpawnRain(bool isMereWeather, IEnumerable<Node> spots)
    {
        if (_rain is not null)
        {
            return;
        }

        _rain = new FernSummerstormProcess(Config.SummerRainDuration)
        {
            EventObject = InputManager.Instance.CanvasFlyingIcons.Add(new SummerRain()),
        };
        _isMereWeather = isMereWeather || !GardenManager.Instance.AreFieldsInPlay;
        _rain.EventEnded += _ => EndRain();
        GameManager.Instance.Processor.AddProcess(_rain);
        _rain.Start();

        Node[] shuffled = [.. spots];
        Chance.Source.Shuffle(shuffled);
        foreach (var spot in shuffled.Take(PuddleCount))
        {
            spot.Add(new Puddle()).SendToBack();
        }
    }

    // The server's rain does not wait for a paused game, so this one must not either.
    private void HandleTimePassed(int seconds)
    {
        if (seconds >= _rain?.Remaining)
        {
            EndRain();
        }
    }

    private void EndRain()
    {
        if (!_isMereWeather)
        {
            FieldManager.ReduceProcessTime(Config.StormSeconds(GameManager.User.SummerStormLevel), showTimeEffect: true);
        }

        if (GardenManager.Instance.AreFieldsInPlay)
        {
            FieldManager.Instance.SetShowTime();
        }

        DropRain();
    }

    // A garden that is left in the rain loses nothing: the server counts the rain in when it is loaded again.
    private void DropRain()
    {
        (_rain?.EventObject as SummerRain)?.ClearUp();
        GameManager.Instance.Processor.RemoveProcess(_rain);
        _rain = null;
    }
}
