/*
 * Turns a call to Signal into a completion that carries no value or failure; once set, IsCompleted
 * stays true.
 */
namespace Fernhollow.Foundation.Await;

/// <summary>A completion flag whose listeners run on every signal.</summary>
public sealed class ManualSignalAwaitable : IAwaitable, IAwaiter
{
    private Action? _completed;

    public bool IsCompleted { get; private set; }

    public void Signal()
    {
        // Set first, so that listeners already find it completed.
        IsCompleted = true;
        _completed?.Invoke();
    }

    public IAwaiter GetAwaiter() => this;

    public void OnCompleted(Action continuation) => _completed += continuation;

    public void GetResult() { }
}
