using System.Runtime.CompilerServices;

namespace Fernhollow.Foundation.Services;

/// <summary>State behind a static class that starts afresh with each host, as it would with each process.</summary>
public sealed class PerHost<T> where T : class, new()
{
    private readonly ConditionalWeakTable<GameHost, T> _values = [];
    private readonly T _withoutHost = new();

    public T Value => GameHost.IsRunning ? _values.GetValue(GameHost.Current, static _ => new T()) : _withoutHost;
}
