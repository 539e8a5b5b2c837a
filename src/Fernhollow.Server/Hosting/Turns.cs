using System.Net;

namespace Fernhollow.Server.Hosting;

/// <summary>Lets each caller do one thing at a time. Whatever else they send waits for themselves alone, and holds no thread.</summary>
internal sealed class Turns
{
    /// <summary>More than an honest caller ever sends at once, and few enough to hold in memory.</summary>
    private const int MostWaiting = 16;

    private readonly Dictionary<string, Queue<TaskCompletionSource>> _waiting = [];

    /// <summary>Waits for the caller's turn, which lasts until they <see cref="Leave"/>; refuses one who has too much waiting.</summary>
    public Task Enter(string caller)
    {
        lock (_waiting)
        {
            if (!_waiting.TryGetValue(caller, out var line))
            {
                _waiting.Add(caller, new());
                return Task.CompletedTask;
            }

            if (line.Count == MostWaiting)
            {
                throw new Refusal(Errors.TooManyRequests, HttpStatusCode.TooManyRequests);
            }

            var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            line.Enqueue(turn);
            return turn.Task;
        }
    }

    /// <param name="rest">How long whatever the caller has waiting must wait yet.</param>
    public void Leave(string caller, TimeSpan rest = default)
    {
        lock (_waiting)
        {
            if (!_waiting[caller].TryDequeue(out var next))
            {
                _waiting.Remove(caller);
            }
            else if (rest == default)
            {
                next.SetResult();
            }
            else
            {
                _ = Task.Delay(rest).ContinueWith(_ => next.SetResult(), TaskScheduler.Default);
            }
        }
    }
}
