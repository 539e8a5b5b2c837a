using System.Diagnostics;
using System.Net;
using System.Threading.RateLimiting;

namespace Fernhollow.Server.Hosting;

/// <summary>Keeps costly requests from crowding out the others: they take turns, and hold no thread while they wait.</summary>
internal sealed class Doorkeeper : IDisposable
{
    private static readonly TokenBucketRateLimiterOptions s_ration = new()
    {
        TokenLimit = HttpHost.RationedBurst,
        TokensPerPeriod = 1,
        ReplenishmentPeriod = TimeSpan.FromSeconds(20),
    };

    private static readonly TimeSpan s_pause = TimeSpan.FromMilliseconds(100);

    private readonly SemaphoreSlim _rationedTurn = new(1), _largeTurn = new(1);

    // Made on first use: it runs a timer, which most local servers can do without.
    private readonly Lazy<PartitionedRateLimiter<string>> _rations = new(() =>
        PartitionedRateLimiter.Create<string, string>(sender => RateLimitPartition.GetTokenBucketLimiter(sender, _ => s_ration)));

    public async Task<Reply> Admit(GameServer server, Incoming request)
    {
        var reply = await InTurn(server, request);
        if (reply.Status is HttpStatusCode.TooManyRequests or HttpStatusCode.RequestEntityTooLarge)
        {
            // Told at once, the sender could ask again thousands of times a second.
            await Task.Delay(s_pause);
        }

        return reply;
    }

    public void Dispose()
    {
        if (_rations.IsValueCreated)
        {
            _rations.Value.Dispose();
        }
    }

    private async Task<Reply> InTurn(GameServer server, Incoming request)
    {
        var isRationed = server.Routes.Find(request) is { IsRationed: true };
        if (isRationed && !TakeRation(request.Sender))
        {
            return Reply.Error("too_many_requests", HttpStatusCode.TooManyRequests);
        }

        if (!isRationed && !request.IsLargerThan(Route.SmallBody))
        {
            return server.Handle(request);
        }

        var turn = isRationed ? _rationedTurn : _largeTurn;
        await turn.WaitAsync();
        try
        {
            // Resting as long as the work took leaves the others half of the time free of it and of its garbage.
            var start = Stopwatch.GetTimestamp();
            var reply = server.Handle(request);
            await Task.Delay(Stopwatch.GetElapsedTime(start));
            return reply;
        }
        finally
        {
            turn.Release();
        }
    }

    private bool TakeRation(string sender)
    {
        using var lease = _rations.Value.AttemptAcquire(sender);
        return lease.IsAcquired;
    }
}
