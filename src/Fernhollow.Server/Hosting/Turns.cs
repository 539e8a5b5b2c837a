using System.Net;

namespace Fernhollow.Server.Hosting;

/// <summary>Lines in which requests wait, each letting one through at a time. Waiting holds no thread.</summary>
internal sealed class Turns
{
    private readonly Dictionary<object, Queue<TaskCompletionSource>> _waiting = [];

    /// <summary>Waits for a turn, which lasts until <see cref="Leave"/>.</summary>
    /// <param name="line">Anything that equals itself.</param>
    /// <param name="mostWaiting">Whoever comes to a longer line is refused.</param>
    public Task Enter(object line, int mostWaiting)
    {
        lock (_waiting)
        {
            if (!_waiting.TryGetValue(line, out var others))
            {
                _waiting.Add(line, new());
                return Task.CompletedTask;
            }

            if (others.Count >= mostWaiting)
            {
                throw new Refusal(Errors.TooManyRequests, HttpStatusCode.TooManyRequests);
            }

            var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            others.Enqueue(turn);
            return turn.Task;
        }
    }

    /// <param name="pause">How long whoever waits must wait yet. One who comes to an empty line need not.</param>
    public void Leave(object line, TimeSpan pause)
    {
        lock (_waiting)
        {
            if (_waiting[line].TryDequeue(out var next))
            {
                _ = Task.Delay(pause).ContinueWith(_ => next.SetResult(), TaskScheduler.Default);
            }
            else
            {
                _waiting.Remove(line);
            }
        }
    }
}
