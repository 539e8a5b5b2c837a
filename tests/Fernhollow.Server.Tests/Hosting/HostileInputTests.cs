/*
 * Feeds the server requests with wrong keys, signatures, shapes and sizes, and checks that they
 * are refused by name and cause no fault. The calls come from DeclaredCalls and the signed paths
 * from the server's routes; Payloads builds bodies by reflection over a call's request type.
 * Requests go to the one TestServer of the instance, which xunit creates anew for each test case,
 * so no case sees another's players. The payload theory also compares the stored state before and
 * after a refusal.
 */
using System.Net;
using System.Reflection;
using System.Text;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Hosting;

/// <summary>Runs over every call that exists, so a new feature's calls are covered without a line being added here.</summary>
[Untold]
public sealed class HostileInputTests : IDisposable
{
    /// <summary>
    /// Holds the bounds of int and long, numbers beyond them, and wrong kinds of values. The tokens
    /// are shared by the payloads: Json.NET clones a token that already has a parent, so putting
    /// one into another object does not take it out of here.
    /// </summary>
    private static readonly JToken[] HostileValues =
    [
        .. JArray.Parse("""
            [null, -1, 0, 1, 2, 2000, 9000, 9001, 999999, 2147483647, -2147483648, 9223372036854775807, 1e400, 99999999999999999999999, 0.5,
             true, "", "NaN", "1", "'; DROP TABLE players; --", "\u0000", "9999-12-31T23:59:59Z", "0001-01-01T00:00:00+14:00",
             [], [null], [-1], [1, 1], [2147483647], [[]], [{}], ["x"], {}, {"1": null}, {"1": -1}, {"9000": -1}, {"x": {}}, {"999999": 1}]
            """),
        new string('x', 10_000),
    ];

    private readonly TestServer _test = new(options => options with { DevMode = true });

    public static TheoryData<string> CallNames => [.. DeclaredCalls.ByName.Keys];

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// An empty body is enough, because whatever else a call says to it, only unknown_call shows
    /// that its path has no route.
    /// </summary>
    [Fact]
    public void Every_declared_call_is_served() => Assert.DoesNotContain(
        DeclaredCalls.ByName.Values.Select(call => (string)((dynamic)call).Path), path => Send(path, []).Text.Contains("unknown_call"));

    [Fact]
    public void Every_signed_call_checks_api_key_and_passphrase()
    {
        var (player, other) = (_test.NewPlayer(), _test.NewPlayer());
        // Without this, a server that lists no signed paths would pass, as the loop would check
        // nothing.
        Assert.NotEmpty(_test.Server.Routes.SignedPaths);
        foreach (var path in _test.Server.Routes.SignedPaths)
        {
            // The body is a real player's, so the key alone is wrong.
            Assert.Equal("invalid_api_key", ProtocolClient.Send(_test.Server, path, player.Body([], ""), apiKey: "guess").AsRefusal());
            // Another player's real passphrase and an id that nobody has must give the same
            // refusal, so the answer does not tell which ids exist.
            foreach (var (id, passphrase) in new[] { (player.Id, other.Passphrase), ("nobody", player.Passphrase), ("", "") })
            {
                Assert.Equal("invalid_credentials", Send(path, new ProtocolClient(_test.Server, id, passphrase).Body([], "")).AsRefusal());
            }
        }
    }

    /// <summary>
    /// The body says 2 while the signature is made over 1, as if the value had been changed after
    /// signing.
    /// </summary>
    [Fact]
    public void A_signature_for_other_values_is_refused() => Assert.Equal(
        "invalid_signature",
        Send(ApiCalls_Player.Reward.Path, _test.NewPlayer().Body(new JObject { ["RewardId"] = 2 }, signedText: "1")).AsRefusal());

    [Fact]
    public void Malformed_and_oversized_bodies_are_refused()
    {
        var sound = _test.NewPlayer().Body(ApiCalls.Load, None.Value);
        string[] texts = ["", "null", "[]", "{}", "{", "7", "{}{}", "{\"Id\":{}}", "{\"Id\":null}", new string('[', 100_000)];
        // Each text goes once packed and once raw. The 100,000 open brackets are there for the
        // depth: a parser that recursed into them could overflow the stack, which ends a .NET
        // process and cannot be caught.
        byte[][] malformed =
            [.. texts.Select(Wire.Gzip), .. texts.Select(Encoding.UTF8.GetBytes), sound[..(sound.Length / 2)], [0x1f, 0x8b, 9, 9, 9]];
        // One byte too many in two ways: as received, and only after unpacking. The second is tiny
        // on the wire, so a check of the received length alone would let it through.
        byte[][] oversized = [new byte[Route.SignedBody + 1], Wire.Gzip(new string(' ', Route.SignedBody + 1))];

        Assert.All(malformed, body => Assert.Equal("invalid_request", Send(ApiCalls.Load.Path, body).AsRefusal()));
        Assert.All(oversized, body => Assert.Equal("request_too_large", Send(ApiCalls.Load.Path, body).AsRefusal()));
        Assert.Equal("unknown_call", Send("api/user/adminlogin", sound).AsRefusal());
    }

    /// <summary>
    /// Json.NET can represent and write undefined and constructors although JSON has neither, so
    /// they need a check besides the parsing.
    /// </summary>
    [Fact]
    public void A_save_that_is_no_JSON_is_refused() => Assert.All<JToken>(
        [JValue.CreateUndefined(), new JConstructor("Foo", 1)],
        value => Assert.Equal(
            "invalid_request", _test.NewPlayer().Refused(ApiCalls_Player.UpdateBlobs, new(new() { ["X"] = new() { ["a"] = value } }))));

    [Theory]
    [MemberData(nameof(CallNames))]
    public void No_payload_causes_a_fault_and_a_refused_one_changes_nothing(string name)
    {
        // Each call has its own request type, so Path and SignedText are bound at run time.
        dynamic call = DeclaredCalls.ByName[name];
        var player = _test.NewPlayer();
        // A player without means would be turned away at the price, before the code that does the
        // sums is reached.
        player.Arrange(rich => rich.Grant(new(RewardType.Currency, CurrencyIds.Premium, 5000), new(RewardType.Product, 1, 20)));
        foreach (var payload in Payloads(DeclaredCalls.ByName[name].GetType().GenericTypeArguments[0]))
        {
            // Read anew for each payload, since an accepted one may have changed the state.
            var before = player.StoredState();
            var answer = Send((string)call.Path, player.Body(payload, (string)call.SignedText(payload)));
            if (answer.Status == HttpStatusCode.OK)
            {
                // The null check comes first: a call that leaves no stored state leaves no user
                // whose amounts could be read.
                Assert.True(player.StoredState() is null || IsSolvent(player.User), $"{payload} left a negative amount.");
            }
            else
            {
                Assert.True(answer.Status < HttpStatusCode.InternalServerError, $"{payload} caused a fault.");
                answer.AsRefusal();
                Assert.Equal(before, player.StoredState());
            }
        }
    }

    private static bool IsSolvent(User user) =>
        user.Experience >= 0 && user.Money.Values.All(amount => amount >= 0) && user.Products.Values.All(item => item.Amount >= 0);

    // A plausible payload with one member at a time made hostile, so that it gets past the checks of the others.
    private static IEnumerable<JObject> Payloads(Type request)
    {
        var members = request.GetProperties(BindingFlags.Public | BindingFlags.Instance);
        var plausible = new JObject(members.Select(member => new JProperty(member.Name, Plausible(member.PropertyType))));
        // With 38 hostile values, a request of two members gives 2 × 38 + 1 = 77 payloads, the
        // first of them empty. A request without members gives only the empty one.
        return members
            .SelectMany(member => HostileValues.Select(value => new JObject(plausible) { [member.Name] = value }))
            .Prepend([]);
    }

    /// <summary>
    /// The order matters: DateTime and nullable types are value types too and would become 1 if
    /// that case came first. Lists and arrays are ILists and get an empty array; a dictionary is
    /// not and gets an empty object.
    /// </summary>
    private static JToken Plausible(Type type) =>
        type == typeof(string) ? "abc"
        : type == typeof(DateTime) ? "2026-05-04T10:00:00Z"
        : Nullable.GetUnderlyingType(type) is not null ? JValue.CreateNull()
        : type.IsValueType ? 1
        : type.IsAssignableTo(typeof(System.Collections.IList)) ? new JArray()
        : new JObject();

    private Answer Send(string path, byte[] body) => ProtocolClient.Send(_test.Server, path, body);
}
