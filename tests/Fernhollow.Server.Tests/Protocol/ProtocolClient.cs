using System.IO.Compression;
using System.Net;
using Fernhollow.Server.Core;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Protocol;

/// <summary>A player who speaks the wire without a game around it.</summary>
public sealed class ProtocolClient(GameServer server, string id, string passphrase)
{
    private int _requestId;

    public string Id => id;
    public string Passphrase => passphrase;

    /// <summary>How far this player's clock is ahead of the server's.</summary>
    public TimeSpan ClockAhead { get; set; }

    /// <summary>The player's record as it is stored now.</summary>
    public User User => Read(player => player.User);

    public static ProtocolClient Create(GameServer server)
    {
        var created = Send(server, ApiCalls.CreateUser, null).As<NewUserData>();
        return new ProtocolClient(server, created.Id, created.Passphrase);
    }

    public static ProtocolClient Create(GameServer server, string name, params FeatureType[] features)
    {
        var client = Create(server);
        client.Arrange(player =>
        {
            player.Session.Players.Rename(player, name);
            Array.ForEach(features, feature => player.Unlock(feature));
        });
        return client;
    }

    /// <summary>Posts a body, or gets the path if there is none.</summary>
    public static Answer Send(GameServer server, string path, byte[]? body, string? apiKey = null, string sender = "")
    {
        var url = new Uri($"http://localhost/{path.Replace(" ", "%20")}");
        var key = apiKey ?? server.Options.ApiKey;
        var reply = server.Handle(
            new Incoming(body is null ? "GET" : "POST", url, name => name == "apiKey" ? key : null, body ?? []) { Sender = sender });
        return Answer.Unpack(reply.Status, reply.Body);
    }

    /// <summary>Makes a call that must succeed.</summary>
    public TAnswer Call<TRequest, TAnswer>(Call<TRequest, TAnswer> call, TRequest request)
        where TRequest : class
        where TAnswer : class => Post(call, request).As<TAnswer>();

    /// <inheritdoc cref="Call{TRequest, TAnswer}"/>
    public TAnswer Call<TAnswer>(Call<None, TAnswer> call)
        where TAnswer : class => Call(call, None.Value);

    /// <summary>Makes a call that must be refused without changing the player, and returns its error key.</summary>
    public string Refused<TRequest, TAnswer>(Call<TRequest, TAnswer> call, TRequest request)
        where TRequest : class
        where TAnswer : class
    {
        var before = StoredState();
        var error = Post(call, request).AsRefusal();
        Assert.Equal(before, StoredState());
        return error;
    }

    /// <summary>Polls once, sends the receipts, and returns the entries of one type.</summary>
    public List<T> Poll<T>(string type)
        where T : BaseNotification
    {
        var waiting = Call(ApiCalls_Notification.LoadNotifications, new(false)).Notifications?.GetValueOrDefault(type) ?? [];
        var entries = waiting.Select(entry => Wire.Read<T>($"{entry}")).ToList();
        entries.ForEach(entry => Call(ApiCalls_Notification.DeliverNotifications, new(entry.Id)));
        return entries;
    }

    public void Arrange(Action<Player> change) => server.WithPlayer(id, change);

    public T Read<T>(Func<Player, T> read) => server.WithPlayer(id, read);

    /// <summary>All of the player's stored documents as one text, to tell whether anything changed.</summary>
    public string? StoredState() =>
        server.Transact(session => session.Database.Text(
            "SELECT group_concat(json, ' ' ORDER BY key) FROM player_state WHERE player = $1", id));

    public byte[] Body<TRequest, TAnswer>(Call<TRequest, TAnswer> call, TRequest request)
        where TRequest : class
        where TAnswer : class
    {
        var payload = call.Payload(request);
        return Body(payload, call.SignedText(payload));
    }

    private Answer Post<TRequest, TAnswer>(Call<TRequest, TAnswer> call, TRequest request)
        where TRequest : class
        where TAnswer : class
    {
        var before = Story.Stored(server, id);
        var answer = Send(server, call.Path, Body(call, request));
        Story.TellCall(server, id, $"{id} {call.Path}", $"{call.Payload(request)}", before, answer.Text, answer.Status != HttpStatusCode.OK);
        return answer;
    }

    public byte[] Body(JObject payload, string signedText)
    {
        var now = server.Options.Clock.GetUtcNow().UtcDateTime + ClockAhead;
        return Wire.Gzip(new GeneralInformation(id, passphrase, Wire.Signature(signedText, id, passphrase), now, _requestId++, "en")
            .ToBody(payload));
    }
}

/// <summary>What the server answered, unpacked.</summary>
public sealed record Answer(HttpStatusCode Status, string Text)
{
    private static readonly HashSet<string> TextKeys = new(
        Directory.EnumerateFiles(Path.Combine(new ServerOptions().ContentFolder, "text", "en"), "*.json")
            .SelectMany(file => JObject.Parse(File.ReadAllText(file)).Properties())
            .Select(text => text.Name),
        StringComparer.OrdinalIgnoreCase);

    public static Answer Unpack(HttpStatusCode status, byte[] body)
    {
        Stream stream = new MemoryStream(body);
        using var reader = new StreamReader(Wire.IsGzip(body) ? new GZipStream(stream, CompressionMode.Decompress) : stream);
        return new Answer(status, reader.ReadToEnd());
    }

    public T As<T>()
    {
        Assert.True(Status == HttpStatusCode.OK, $"Expected success, but got {(int)Status} {Text}");
        return Wire.Read<T>(Text);
    }

    /// <summary>The error key of what must be a 4xx whose key has a text.</summary>
    public string AsRefusal()
    {
        Assert.True((int)Status is >= 400 and < 500, $"Expected a refusal, but got {(int)Status} {Text}");
        var error = Wire.Read<ErrorResponse>(Text).Error ?? "";
        Assert.True(TextKeys.Contains(error), $"The error \"{error}\" has no text.");
        return error;
    }
}
