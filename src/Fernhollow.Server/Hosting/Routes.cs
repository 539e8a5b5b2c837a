using Fernhollow.Model.Services;
using Fernhollow.Server.Premium.Payment;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Hosting;

/// <summary>The server's route table, where each feature maps its calls to the rules that answer them.</summary>
public sealed class Routes
{
    private readonly Dictionary<(string Method, string Path), Route> _exact = [];
    private readonly List<(string Method, string[] Segments, Route Route)> _patterns = [];
    private readonly List<string> _signedPaths = [];
    private readonly Dictionary<VideoAdType, Action<Player, VideoParameter>> _videos = [];

    /// <summary>The paths of all calls that need a player's credentials.</summary>
    public IReadOnlyList<string> SignedPaths => _signedPaths;

    internal IReadOnlyDictionary<VideoAdType, Action<Player, VideoParameter>> Videos => _videos;

    internal List<PackageRule> Packages { get; } = [];

    internal Dictionary<string, Action<Session, Deadline>> Deadlines { get; } = [];

    /// <summary>Maps a signed call; the rule gets a verified player, whose changes are stored unless it refuses.</summary>
    /// <param name="answerIsSecret">Keeps the answer out of the store; a retry then runs the rule again.</param>
    public void Map<TRequest, TAnswer>(Call<TRequest, TAnswer> call, Func<Player, TRequest, TAnswer> rule, bool answerIsSecret = false)
        where TRequest : class
        where TAnswer : class
    {
        _signedPaths.Add(call.Path);
        var route = GameCall((server, request) => SignedCall.Answer(server, request, call, rule, answerIsSecret));
        Add(HttpMethod.Post, call.Path, route with { MostBytes = Route.SignedBody });
    }

    /// <summary>Maps a signed call that is answered with the envelope alone.</summary>
    public void Map<TRequest>(Call<TRequest, None> call, Action<Player, TRequest> rule)
        where TRequest : class => Map(call, (player, request) =>
    {
        rule(player, request);
        return None.Value;
    });

    /// <summary>Maps a signed call without payload.</summary>
    public void Map<TAnswer>(Call<None, TAnswer> call, Func<Player, TAnswer> rule)
        where TAnswer : class => Map(call, (player, _) => rule(player));

    /// <summary>Maps a signed call with neither payload nor answer.</summary>
    public void Map(Call<None, None> call, Action<Player> rule) => Map(call, (player, _) => rule(player));

    /// <summary>Says what a watched video of one kind credits. Anyone can claim to have watched one, so the rule sets the limits.</summary>
    public void MapVideo(VideoAdType type, Action<Player, VideoParameter> credit) => _videos[type] = credit;

    /// <summary>Says what a feature's own packages buy, in place of coins or an offer. It runs once for a receipt.</summary>
    public void MapPackages(Func<Player, string, bool> owns, PackageBooking book) => Packages.Add(new PackageRule(owns, book));

    /// <summary>Says how a deadline of one kind is settled. Its subject may be gone by then, and the time long past.</summary>
    public void MapDeadline(string kind, Action<Session, Deadline> settle) => Deadlines.Add(kind, settle);

    /// <summary>Maps a game call that has API key and envelope but no player; it answers a record, or an object's JSON text.</summary>
    public void MapUnsigned(HttpMethod method, string path, Func<Session, Incoming, object> rule, bool isRationed = false)
    {
        var route = GameCall((server, request) => server.TransactFor(request, session => rule(session, request)));
        Add(method, path, route with { IsRationed = isRationed });
    }

    /// <summary>Maps a route of another protocol, where nothing is checked or wrapped, and the handler is one transaction.</summary>
    public void MapPlain(HttpMethod method, string path, Func<Session, Incoming, Reply> handler) =>
        Add(method, path, new Route((server, request) => server.TransactFor(request, session => handler(session, request))));

    /// <summary>Maps a route that has slow work to do outside its transaction; the path may hold <c>{placeholders}</c>.</summary>
    public void Add(HttpMethod method, string path, Route route)
    {
        path = path.Trim('/', ' ');
        if (path.Contains('{'))
        {
            _patterns.Add((method.Method, path.Split('/'), route));
        }
        else
        {
            _exact.Add((method.Method, path), route);
        }
    }

    internal Route? Find(Incoming request)
    {
        if (_exact.TryGetValue((request.Method, request.Path), out var exact))
        {
            return exact;
        }

        var given = request.Path.Split('/');
        foreach (var (method, segments, route) in _patterns)
        {
            if (method == request.Method && Match(segments, given) is { } values)
            {
                request.Route = values;
                return route;
            }
        }

        return null;
    }

    private static Route GameCall(Func<GameServer, Incoming, object> answer) => new((server, request) =>
    {
        Envelope.CheckApiKey(server, request);
        return Envelope.Wrap(server, answer(server, request));
    });

    private static Dictionary<string, string>? Match(string[] pattern, string[] given)
    {
        var pairs = pattern.Zip(given, (expected, actual) => (Expected: expected, Actual: actual));
        return pattern.Length == given.Length && pairs.All(pair => pair.Expected is ['{', ..] || pair.Expected == pair.Actual)
            ? pairs.Where(pair => pair.Expected is ['{', ..]).ToDictionary(pair => pair.Expected[1..^1], pair => pair.Actual)
            : null;
    }
}
