namespace Fernhollow.Game.Core.Timing.Processes;

/// <summary>Handles an event of one process.</summary>
public delegate void ProcessEvent(Process process);

/// <summary>Handles the shortening of a process by some seconds.</summary>
public delegate void ProcessTimeEvent(Process process, float time);

/// <summary>Handles a process entering or leaving a <see cref="Processor"/>.</summary>
public delegate void ProcessorEvent(object sender, Process process);

/// <summary>A countdown that can be started, ticked, paused, shortened and aborted.</summary>
public interface IProcessable
{
    event ProcessEvent? EventStarted;

    event ProcessEvent? EventRefreshed;

    event ProcessEvent? EventAborted;

    event ProcessEvent? EventEnded;

    event ProcessTimeEvent? EventTimeReduced;

    int Identifier { get; }

    bool IsRunning { get; }

    bool IsPaused { get; }

    DateTime StartTime { get; }

    DateTime EndTime { get; }

    int Duration { get; }

    float Remaining { get; }

    float Normalized { get; }

    void Start();

    void Tick();

    void Pause();

    void Resume();

    void Abort();

    void ReduceTime(float seconds);
}

/// <summary>A process was asked to do something that its state does not allow.</summary>
public sealed class ProcessException(string message) : InvalidOperationException(message);
