/*
 * Stands between a game and its in-process server and spoils requests on the way. Carry asks Plan
 * for a fault, has Delivery prepare the sending, decides whether the server gets to see the
 * request, and lets Spoil turn the answer into what the game receives. Each delivery compares the
 * player's book before and after, and logs an error if the same request changes it a second time.
 * Delays and repeats run on the game's clock, and Dispose puts the game's network back.
 */
using System.Net;
using System.Text;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Faults;

/// <summary>Spoils a game's requests, and checks that one which reaches the server twice changes its book only once.</summary>
public sealed class BadLine : IDisposable
{
    /// <summary>
    /// Repeats arrive within this time, while a TooSlow answer takes 5 seconds longer than it.
    /// </summary>
    private const int LongestWaitSeconds = 30, TraceLength = 25;

    private readonly Play _game;
    private readonly Random _chance;
    private readonly HttpMessageInvoker _server;
    /// <summary>
    /// Identities of the requests that have changed the book; one that would be added again has
    /// been booked twice.
    /// </summary>
    private readonly HashSet<string> _booked = [];
    private readonly List<ITimer> _timers = [];
    private readonly List<string> _trace = [];

    public BadLine(Play game, Random chance)
    {
        (_game, _chance, _server) = (game, chance, new HttpMessageInvoker(new InProcessHandler(game.Server)));
        game.NetworkPatience = TimeSpan.Zero;
        game.Network.Intercept("", (request, _) => Carry(request));
        Array.ForEach(Complaints, game.AllowErrors);
    }

    /// <summary>
    /// Leaves out the lowest value of the enumeration. That has to be Fault.None, or SpoilAtRandom
    /// would count sound requests among its faults.
    /// </summary>
    public static Fault[] Faults { get; } = Enum.GetValues<Fault>()[1..];

    /// <summary>Chooses the fault for a path.</summary>
    public Func<string, Fault> Plan { get; set; } = _ => Fault.None;

    /// <summary>
    /// Counts requests for which Plan chose a fault, whatever came of it. The later delivery of a
    /// repeated request is not counted again.
    /// </summary>
    public int Spoiled { get; private set; }

    /// <summary>The last requests and what befell them, to explain a failure.</summary>
    public string Trace => string.Join('\n', _trace.TakeLast(TraceLength));

    // What the game rightly logs about a bad line.
    private static string[] Complaints =>
    [
        "Failed to Load Notifications", "Request error", "request timeout", "Could not deserialize translations", "CONFIG NULL",
        "Payment initialization failed", "payment not initialized",
        "Request to route", "Failed to parse payment response", "Unable to work with server response",
        "Error while downloading version meta", "JsonReaderException", "JsonSerializationException", "Unable to read json string",
        "Error: Fail", "Error: empty", "Error: Offline", "Error: parsing", "Error: NoResponse",
        "Tried to get free", "Tried to buy", "PayPopUpFail", "The server is out of reach",
    ];

    public void Note(string what) => _trace.Add($"{_game.Clock.GetUtcNow():HH:mm:ss.f} {what}");

    public void SpoilAtRandom()
    {
        // One kind of fault that keeps coming outlasts the retries; a mixture tries their order.
        var kinds = _chance.GetItems(Faults, _chance.Next(2) == 0 ? 1 : 4);
        // Kinds and share are drawn once and hold until Plan is replaced; only the decision for a
        // request is drawn anew. With a share of 0.3, a draw of 0.25 spoils the request and 0.6
        // lets it pass. The four kinds may contain the same one twice.
        var share = _chance.GetItems([0.1, 0.3, 0.7], 1)[0];
        Plan = _ => _chance.NextDouble() < share ? kinds[_chance.Next(kinds.Length)] : Fault.None;
    }

    /// <summary>
    /// Affects only requests still to come: a repeat that is already scheduled will reach the
    /// server all the same.
    /// </summary>
    public void Mend()
    {
        Note("the line is sound again");
        Plan = _ => Fault.None;
    }

    public void Dispose()
    {
        // Timers go first, as a repeat that came due later would use the server's invoker after
        // its disposal. The game itself belongs to the caller.
        _timers.ForEach(timer => timer.Dispose());
        _game.Network.Restore();
        _server.Dispose();
    }

    private static HttpResponseMessage Reply(HttpStatusCode status, string text) => Reply(status, Encoding.UTF8.GetBytes(text));

    private static HttpResponseMessage Reply(HttpStatusCode status, byte[] body) => new(status) { Content = new ByteArrayContent(body) };

    /// <summary>
    /// Keeps the answer valid JSON but breaks its structure: {"a":1,"b":[2]} becomes
    /// {"a":1,"b":"rubbish"}. An answer that does not begin with a brace is replaced by an empty
    /// object.
    /// </summary>
    private static string Misshapen(string answer)
    {
        var json = answer.StartsWith('{') ? JObject.Parse(answer) : [];
        json.Properties().Where(member => member.Value is JContainer).ToList().ForEach(member => member.Value = "rubbish");
        return json.ToString();
    }

    private HttpResponseMessage Carry(HttpRequestMessage request)
    {
        // Relies on the network having recorded this call before it hands the request over.
        var path = _game.Network.Calls[^1];
        var fault = Plan(path);
        Spoiled += fault == Fault.None ? 0 : 1;
        Note($"{path} {(fault == Fault.None ? "" : fault)}");
        var deliver = Delivery(request, path);

        // Rubbish comes from something in between, which may or may not have passed the request on.
        var isDelivered = fault switch
        {
            Fault.RequestDropped => false,
            Fault.Noise or Fault.ForeignJson or Fault.ErrorPage or Fault.ServerError or Fault.BadGateway => _chance.Next(2) == 0,
            _ => true,
        };
        // The empty answer is only a placeholder: for each fault that can skip delivery, Spoil
        // throws or builds a reply of its own.
        var answer = isDelivered ? deliver() : new HttpResponseMessage();
        if (fault == Fault.Repeated)
        {
            // The server gets the request a second time up to 29 seconds later, and that answer is
            // thrown away. The game sees only the first one.
            Later(_chance.Next(LongestWaitSeconds), () => deliver());
        }

        return Spoil(answer, fault);
    }

    /// <summary>
    /// A dropped request and a dropped answer look the same to the game; they differ in whether
    /// Carry let the server act. An answer cut short loses at least its last byte, because the
    /// upper bound of Next is exclusive, and an empty one stays empty.
    /// </summary>
    private HttpResponseMessage Spoil(HttpResponseMessage answer, Fault fault) => fault switch
    {
        Fault.RequestDropped or Fault.AnswerDropped => throw new HttpRequestException("The connection was lost."),
        Fault.Slow => Delay(answer, _chance.Next(1, 9)),
        Fault.TooSlow => Delay(answer, LongestWaitSeconds + 5),
        Fault.AnswerCutShort when answer.Content.Bytes() is var whole => Reply(answer.StatusCode, whole[.._chance.Next(whole.Length)]),
        Fault.Noise => Reply(HttpStatusCode.OK, [.. Enumerable.Range(0, 64).Select(_ => (byte)_chance.Next(256))]),
        Fault.ForeignJson => Reply(HttpStatusCode.OK, _chance.GetItems(["{}", "[]", "null", "42", """{"status":"ok"}"""], 1)[0]),
        Fault.WrongShape => Reply(answer.StatusCode, Misshapen(answer.Content.Unpacked())),
        Fault.ErrorPage => Reply(HttpStatusCode.NotFound, "<html>Not found</html>"),
        Fault.ServerError => Reply(HttpStatusCode.InternalServerError, """{"Error":"server_error"}"""),
        Fault.BadGateway => Reply(HttpStatusCode.BadGateway, "<html>Bad gateway</html>"),
        _ => answer,
    };

    private Func<HttpResponseMessage> Delivery(HttpRequestMessage request, string path)
    {
        // Body and type are read now, since the returned function may run again long after the
        // game has finished with the request.
        var (body, type) = (request.Content.Bytes(), request.Content?.Headers.ContentType);
        var identity = $"{request.RequestUri} {Convert.ToBase64String(body)}";
        return () =>
        {
            using var copy = new HttpRequestMessage(request.Method, request.RequestUri) { Content = new ByteArrayContent(body) };
            copy.Content.Headers.ContentType = type;
            request.Headers.ToList().ForEach(header => copy.Headers.TryAddWithoutValidation(header.Key, header.Value));
            // A first delivery that changes the book enters its identity. If a repeat changes the
            // book again, Add returns false and the error is logged; a repeat without effect never
            // gets as far as Add.
            var before = Book();
            var answer = _server.Send(copy, CancellationToken.None);

            // What has changed nothing may be asked again, and finds more after a year.
            if (before is not null && before != Book() && !_booked.Add(identity))
            {
                Log.Error($"{path} was booked twice.");
            }

            if (!answer.IsSuccessStatusCode)
            {
                Note($"{path} is refused: {answer.Content.Unpacked()}");
            }

            return answer;
        };
    }

    /// <summary>
    /// Written out as text so that two states can be compared by value. Only money, products, level
    /// and experience count as booked. Without a player id there is no book, and Delivery then
    /// skips its check.
    /// </summary>
    private string? Book() => Credentials.PlayerId.Length == 0 ? null
        : _game.OnServer(player => Wire.Write(new { player.User.Money, player.User.Products, player.User.Level, player.User.Experience }));

    /// <summary>
    /// The server has already acted and the status is known; only the content is held back. The
    /// extra tenth puts the arrival just past the full second, so TooSlow means 35.1 seconds.
    /// </summary>
    private HttpResponseMessage Delay(HttpResponseMessage answer, int seconds)
    {
        answer.Content = new LateContent(answer.Content, _game.Clock, TimeSpan.FromSeconds(seconds + 0.1));
        return answer;
    }

    /// <summary>
    /// Fires once, as the infinite period rules out a repetition. The timer is kept so that Dispose
    /// can cancel it.
    /// </summary>
    private void Later(int seconds, Action action) =>
        _timers.Add(_game.Clock.CreateTimer(_ => action(), null, TimeSpan.FromSeconds(seconds + 0.1), Timeout.InfiniteTimeSpan));
}
