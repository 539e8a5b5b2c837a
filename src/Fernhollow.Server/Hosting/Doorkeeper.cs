using System.Net;

namespace Fernhollow.Server.Hosting;

/// <summary>Keeps one sender's requests from crowding out the others'.</summary>
/// <remarks>
/// A sender is an address, and so a household: whoever shares it waits for each other, which takes moments. An account counts for
/// nothing here, since one sender can have many.
/// </remarks>
internal sealed class Doorkeeper
{
    // The store serves one at a time; meanwhile another request can be read or answered. A household's games need less than this
    // for their start, and far less from then on.
    private readonly Floor _calls = new(places: 2, much: TimeSpan.FromSeconds(0.5));

    // A password's hash takes longer than a hundred calls, and nobody but the next log-in shall wait for it.
    private readonly Floor _slowCalls = new(places: 1, much: TimeSpan.Zero);

    private readonly Dictionary<string, Caller> _callers = [];
    private int _mostCallers = 1000;

    /// <param name="receive">Reads the request's body; not called if the sender has too many requests under way.</param>
    /// <param name="gone">Tells that the sender has hung up.</param>
    public async Task<Reply> Admit(GameServer server, string sender, Func<Task<Incoming>> receive, CancellationToken gone)
    {
        var caller = Find(sender);
        var reply = await Answer(server, caller, receive, gone);
        if (reply.Status is HttpStatusCode.TooManyRequests or HttpStatusCode.RequestEntityTooLarge or HttpStatusCode.Unauthorized)
        {
            await Task.Delay(Ask(caller.CountRefusal), gone);
        }

        return reply;
    }

    private async Task<Reply> Answer(GameServer server, Caller caller, Func<Task<Incoming>> receive, CancellationToken gone)
    {
        if (!Ask(caller.TryEnter))
        {
            return TooManyRequests();
        }

        try
        {
            var request = await receive();
            return server.Routes.Find(request) switch
            {
                { IsRationed: true } when !Ask(caller.TryTakeRation) => TooManyRequests(),
                { IsSlow: true } => await _slowCalls.Serve(caller.SlowCalls, () => server.Handle(request), gone),
                _ => await _calls.Serve(caller.Calls, () => server.Handle(request), gone),
            };
        }
        catch (Refusal refusal)
        {
            return Reply.Error(refusal.Error, refusal.Status);
        }
        finally
        {
            lock (_callers)
            {
                caller.Leave();
            }
        }
    }

    private static Reply TooManyRequests() => Reply.Error(Errors.TooManyRequests, HttpStatusCode.TooManyRequests);

    private T Ask<T>(Func<T> question)
    {
        lock (_callers)
        {
            return question();
        }
    }

    private Caller Find(string sender)
    {
        lock (_callers)
        {
            if (_callers.Count > _mostCallers)
            {
                _callers.RemoveWhere((_, caller) => caller.IsForgettable);
                _mostCallers = Math.Max(_mostCallers, 2 * _callers.Count);
            }

            if (!_callers.TryGetValue(sender, out var known))
            {
                _callers[sender] = known = new Caller();
            }

            return known;
        }
    }
}
