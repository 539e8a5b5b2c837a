using System.Diagnostics;
using System.Net;
using System.Threading.RateLimiting;

namespace Fernhollow.Server.Hosting;

/// <summary>Keeps one caller's requests from crowding out the others'.</summary>
/// <remarks>
/// A game sends one call at a time. Whoever sends more waits for themselves, and in between leaves the server to the others.
/// Large bodies and slow hashes take turns besides, whoever sends them.
/// </remarks>
internal sealed class Doorkeeper : IDisposable
{
    // Far more than a game has, which sends a second call only once it has given up on the first.
    private const int MostWaitingCalls = 64;

    private static readonly TokenBucketRateLimiterOptions s_ration = new()
    {
        TokenLimit = HttpHost.RationedBurst,
        TokensPerPeriod = 1,
        ReplenishmentPeriod = TimeSpan.FromSeconds(20),
    };

    private static readonly TimeSpan s_pause = TimeSpan.FromMilliseconds(100);

    // Named by nothing that a sender could call themselves.
    private static readonly Line s_rationed = new(new object(), PausePerWork: 1), s_large = new(new object(), PausePerWork: 0);

    private readonly Turns _turns = new();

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
        var entered = new Stack<Line>();
        var work = TimeSpan.Zero;
        try
        {
            foreach (var line in LinesFor(server, request))
            {
                await _turns.Enter(line.Name, line.MostWaiting);
                entered.Push(line);
            }

            var start = Stopwatch.GetTimestamp();
            var reply = server.Handle(request);
            work = Stopwatch.GetElapsedTime(start);
            return reply;
        }
        catch (Exception fault)
        {
            return server.Explain(fault, request);
        }
        finally
        {
            foreach (var line in entered)
            {
                _turns.Leave(line.Name, pause: TimeSpan.FromMilliseconds(Math.Ceiling(work.TotalMilliseconds * line.PausePerWork)));
            }
        }
    }

    private IEnumerable<Line> LinesFor(GameServer server, Incoming request)
    {
        var route = server.Routes.Find(request);
        if (route is { IsRationed: true })
        {
            TakeRation(request.Sender);
            return [s_rationed];
        }

        request.ReadBody(route?.MostBytes ?? Route.SmallBody);
        var isLarge = request.Body.Length > Route.SmallBody;
        if (route is not { IsSigned: true })
        {
            // One for all routes, or a sender would stand in a dozen lines at a time.
            var asker = new Line(request.Sender, MostWaiting: isLarge ? MostWaitingCalls : int.MaxValue);
            return isLarge ? [asker, s_large] : [asker];
        }

        // Whoever lacks the passphrase stands in another line than the player, and never in that of the large bodies.
        var (id, passphrase) = SignedCall.CallerOf(request.Body);
        var player = new Line((id, passphrase), MostWaiting: MostWaitingCalls);
        if (!isLarge)
        {
            return [player];
        }

        // One address can have many accounts.
        server.Transact(session => SignedCall.Authenticate(session, id, passphrase));
        return [player, new Line(request.Sender), s_large];
    }

    private void TakeRation(string sender)
    {
        using var lease = _rations.Value.AttemptAcquire(sender);
        if (!lease.IsAcquired)
        {
            throw new Refusal(Errors.TooManyRequests, HttpStatusCode.TooManyRequests);
        }
    }

    /// <param name="PausePerWork">How long the next in line waits after a request, as a multiple of the time that it took.</param>
    private sealed record Line(object Name, int PausePerWork = 3, int MostWaiting = int.MaxValue);
}
