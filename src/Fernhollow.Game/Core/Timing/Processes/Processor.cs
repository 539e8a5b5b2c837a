using System.Collections;

namespace Fernhollow.Game.Core.Timing.Processes;

/// <summary>The ordered list of the processes that the game ticks.</summary>
public sealed class Processor : IEnumerable<Process>
{
    private readonly List<Process> _processes = [];

    public event ProcessorEvent? Added;

    public event ProcessorEvent? Removed;

    public IReadOnlyList<Process> Processes => _processes;

    public int Count => _processes.Count;

    /// <summary>The first process whose end is still to come.</summary>
    public Process? Current => _processes.Find(process => process.IsOpenEnd);

    public void AddProcess(Process? process)
    {
        if (process is null || Contains(process))
        {
            return;
        }

        _processes.Add(process);
        Added?.Invoke(this, process);
    }

    public void RemoveProcess(Process? process)
    {
        if (process is not null && _processes.Remove(process))
        {
            Removed?.Invoke(this, process);
        }
    }

    public bool Contains(Process? process) => process is not null && _processes.Contains(process);

    public Process? Find(int identifier) => _processes.Find(process => process.Identifier == identifier);

    public T[] OfType<T>() where T : Process => [.. _processes.OfType<T>()];

    public T? FirstOrDefault<T>() where T : Process => _processes.OfType<T>().FirstOrDefault();

    /// <summary>Ticks every process; one that moves up because a handler removed its predecessor waits for the next update.</summary>
    public void Update()
    {
        for (var i = 0; i < _processes.Count; i++)
        {
            // One failing handler must not stop everything else from growing.
            Log.Guard(_processes[i], static process => process.Tick());
        }
    }

    public IEnumerator<Process> GetEnumerator() => _processes.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
