namespace Fernhollow.Engine.Scenes;

/// <summary>Steps spread over frames, started with <see cref="SceneObject.StartRoutine"/>.</summary>
public sealed class Routine
{
    // Durations often come as floats, whose rounding must not cost a whole frame.
    private const double Tolerance = 1e-5;

    // A timed wait that follows another makes up this much lateness, so that a loop of one-second waits keeps time.
    private const double MostCatchUp = 0.05;

    private readonly Stack<IEnumerator<Wait>> _steps = new();
    private readonly Action<Exception> _onFailure;
    private Wait _wait;
    private double _due;
    private long _waitingSinceFrame;

    internal Routine(IEnumerator<Wait> steps, Action<Exception>? onFailure)
    {
        _steps.Push(steps);
        _onFailure = onFailure ?? Log.Exception;
    }

    public bool IsRunning { get; private set; } = true;

    /// <summary>Ends the routine. If it is in the middle of a step, that step still runs to its next wait.</summary>
    public void Stop() => IsRunning = false;

    internal void Resume(RoutinePhase phase)
    {
        try
        {
            if (IsRunning && (phase == RoutinePhase.Start || IsDue(phase)))
            {
                Advance();
            }
        }
        catch (Exception exception)
        {
            Stop();
            Log.Guard(exception, _onFailure);
        }
    }

    private bool IsDue(RoutinePhase phase) => _wait.Kind switch
    {
        WaitKind.EndOfFrame => phase == RoutinePhase.EndOfFrame,
        _ when phase != RoutinePhase.Update || Time.Frame == _waitingSinceFrame => false,
        WaitKind.GameTime => Time.Now >= _due - Tolerance,
        WaitKind.RealTime => Time.Real >= _due - Tolerance,
        WaitKind.Condition => ((Func<bool>)_wait.Subject!)(),
        _ => true,
    };

    private void Advance()
    {
        var lateness = _wait.Kind == WaitKind.GameTime ? Math.Clamp(Time.Now - _due, 0, MostCatchUp) : 0;
        while (IsRunning)
        {
            var steps = _steps.Peek();
            if (!steps.MoveNext())
            {
                _steps.Pop();
                IsRunning &= _steps.Count > 0;
                continue;
            }

            _wait = steps.Current;
            if (_wait.Subject is IEnumerator<Wait> nested)
            {
                _steps.Push(nested);
            }
            else if (_wait.Subject is not Func<bool> condition || !condition())
            {
                _waitingSinceFrame = Time.Frame;
                _due = _wait.Duration + (_wait.Kind == WaitKind.RealTime ? Time.Real : Time.Now - lateness);
                return;
            }
        }
    }
}

internal enum RoutinePhase { Start, Update, EndOfFrame }

/// <summary>Resumes the routines of a host in the order in which they were started.</summary>
internal sealed class RoutineScheduler
{
    private readonly List<Routine> _routines = [];

    public void Start(Routine routine)
    {
        _routines.Add(routine);
        routine.Resume(RoutinePhase.Start);
    }

    public void Resume(RoutinePhase phase)
    {
        for (int i = 0, count = _routines.Count; i < count; i++)
        {
            _routines[i].Resume(phase);
        }

        _routines.RemoveAll(static routine => !routine.IsRunning);
    }
}
