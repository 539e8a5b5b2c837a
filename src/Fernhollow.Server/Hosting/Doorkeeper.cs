using System.Diagnostics;
using System.Net;
using System.Threading.RateLimiting;

namespace Fernhollow.Server.Hosting;

/// <summary>Keeps one caller's requests from crowding out the others': they take turns, and hold no thread while they wait.</summary>
internal sealed class Doorkeeper : IDisposable
{
    // Whoever sends large bodies without a pause leaves most of the time to the others.
    private const int RestPerWork = 3;

    private static readonly TokenBucketRateLimiterOptions s_ration = new()
    {
        TokenLimit = HttpHost.RationedBurst,
        TokensPerPeriod = 1,
        ReplenishmentPeriod = TimeSpan.FromSeconds(20),
    };

    private static readonly TimeSpan s_pause = TimeSpan.FromMilliseconds(100);

    private readonly SemaphoreSlim _rationedTurn = new(1), _largeTurn = new(1);
    private readonly Turns _players = new(), _sendersOfLarge = new();

    // Made on first use: it runs a timer, which most local servers can do without.
    private readonly Lazy<PartitionedRateLimiter<string>> _rations = new(() =>
        PartitionedRateLimiter.Create<string, string>(sender => RateLimitPartition.GetTokenBucketLimiter(sender, _ => s_ration)));

    public async Task<Reply> Admit(GameServer server, Incoming request)
    {
        var reply = await Receive(server, request);
        if (reply.Status is HttpStatusCode.TooManyRequests or HttpStatusCode.RequestEntityTooLarge or HttpStatusCode.Unauthorized)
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

    private async Task<Reply> Receive(GameServer server, Incoming request)
    {
        try
        {
            switch (server.Routes.Find(request))
            {
                case { IsRationed: true }:
                    return await AnswerRationed(server, request);
                case { } route:
                    request.ReadBody(route.MostBytes);
                    return await (route.IsSigned ? AnswerSigned(server, request) : Answer(server, request));
                default:
                    return server.Handle(request);
            }
        }
        catch (Refusal refusal)
        {
            return refusal.ToReply();
        }
    }

    private async Task<Reply> AnswerRationed(GameServer server, Incoming request)
    {
        using (var lease = _rations.Value.AttemptAcquire(request.Sender))
        {
            if (!lease.IsAcquired)
            {
                throw new Refusal(Errors.TooManyRequests, HttpStatusCode.TooManyRequests);
            }
        }

        await _rationedTurn.WaitAsync();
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
            _rationedTurn.Release();
        }
    }

    // A game sends one call at a time. With the passphrase in its name, nobody else can join the player's line.
    private async Task<Reply> AnswerSigned(GameServer server, Incoming request)
    {
        var (id, passphrase) = SignedCall.CallerOf(request.Body);
        var player = $"{id} {passphrase}";
        await _players.Enter(player);
        try
        {
            if (IsLarge(request))
            {
                server.Transact(session => SignedCall.Authenticate(session, id, passphrase));
            }

            return await Answer(server, request);
        }
        finally
        {
            _players.Leave(player);
        }
    }

    private async Task<Reply> Answer(GameServer server, Incoming request)
    {
        if (!IsLarge(request))
        {
            return server.Handle(request);
        }

        await _sendersOfLarge.Enter(request.Sender);
        await _largeTurn.WaitAsync();
        var start = Stopwatch.GetTimestamp();
        try
        {
            return server.Handle(request);
        }
        finally
        {
            _largeTurn.Release();
            _sendersOfLarge.Leave(request.Sender, rest: RestPerWork * Stopwatch.GetElapsedTime(start));
        }
    }

    private static bool IsLarge(Incoming request) => request.Body.Length > Route.SmallBody;
}
