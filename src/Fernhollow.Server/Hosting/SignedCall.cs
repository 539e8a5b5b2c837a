using System.Net;
using System.Text.Json;
using Fernhollow.Server.Storage;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Hosting;

/// <summary>The way of a signed call: credentials, signature, replay, the rule, and saving.</summary>
internal static class SignedCall
{
    private static readonly string[] CommonMembers = [.. typeof(GeneralInformation).GetProperties().Select(member => member.Name)];

    public static string Answer<TRequest, TAnswer>(
        GameServer server, Incoming request, Call<TRequest, TAnswer> call, Func<Player, TRequest, TAnswer> rule, bool answerIsSecret)
        where TRequest : class
        where TAnswer : class
    {
        // Read before the transaction, which everybody else waits for.
        var payload = RequestJson.Parse<JObject>(request.Text);
        var common = TakeCommonMembers(payload);

        // Repeated or oddly quoted members would let a caller wait in one line and be served as somebody else.
        Refuse.Unless(CallerOf(request.Body) == (common.Id, common.Passphrase), Errors.InvalidRequest);
        var record = RequestJson.TryBind<TRequest>(payload);
        var isSigned = record is not null
            && Secrets.AreEqual(common.Signature, Wire.Signature(call.SignedText(payload), common.Id, common.Passphrase));

        return server.TransactFor(request, session =>
        {
            var player = Authenticate(session, common.Id, common.Passphrase);
            Refuse.If(record is null, Errors.InvalidRequest);
            return isSigned
                ? Replays.Find(session, common, call.Path) ?? Run(player, record)
                : throw new Refusal("invalid_signature", HttpStatusCode.Unauthorized);
        });

        string Run(Player player, TRequest bound)
        {
            var session = player.Session;
            session.Departure = (common.ClientDepartureTime, common.RequestId);
            var rowsBefore = session.Database.RowsWritten;
            var answer = Wire.Write(rule(player, bound));
            session.Players.Save();
            if (!answerIsSecret && session.Database.RowsWritten != rowsBefore)
            {
                Replays.Remember(session, common, call.Path, answer);
            }

            return answer;
        }
    }

    public static Player Authenticate(Session session, string id, string passphrase) =>
        session.Players.Authenticate(id, passphrase) ?? throw new Refusal(Errors.InvalidCredentials, HttpStatusCode.Unauthorized);

    /// <summary>Finds out whom a body claims to come from, without reading more of it than that takes.</summary>
    /// <returns>Blanks for what it lacks.</returns>
    public static (string Id, string Passphrase) CallerOf(ReadOnlySpan<byte> body)
    {
        var (id, passphrase) = ("", "");
        try
        {
            var reader = new Utf8JsonReader(body);
            reader.Read();
            while ((id == "" || passphrase == "") && reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
            {
                var name = reader.GetString();
                reader.Read();
                if (reader.TokenType == JsonTokenType.String)
                {
                    id = name == nameof(GeneralInformation.Id) ? reader.GetString()! : id;
                    passphrase = name == nameof(GeneralInformation.Passphrase) ? reader.GetString()! : passphrase;
                }

                reader.Skip();
            }
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException)
        {
            // It will be refused for that.
        }

        return (id, passphrase);
    }

    // Records are bound without regard to case, so the two are parted by exact name first: a payload may hold "id" or "IsWebgl".
    private static GeneralInformation TakeCommonMembers(JObject body)
    {
        var common = new JObject();
        foreach (var name in CommonMembers)
        {
            if (body.Property(name, StringComparison.Ordinal) is { } member)
            {
                member.Remove();
                common.Add(member);
            }
        }

        return RequestJson.Bind<GeneralInformation>(common);
    }
}
