/*
 * Takes a signed request from its raw text to its written answer. Answer parses the body, parts
 * the common members from the call's own, binds both and checks the signature, then runs the rest
 * through TransactFor. In there the player is authenticated, and either Replays supplies an
 * earlier answer or Run carries out the rule, saves the players and may store the answer for a
 * repeat. The refusals within the transaction come in a fixed order: credentials, then a body that
 * did not bind, then the signature.
 */
using System.Net;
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
        // Takes the common members out of payload itself, so what is bound and signed below holds
        // only the call's own.
        var common = TakeCommonMembers(payload);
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
            // Save comes before this count, so that rows written by it are noticed too. An answer
            // is kept only if rows were written, as repeating a mere read changes nothing.
            if (!answerIsSecret && session.Database.RowsWritten != rowsBefore)
            {
                Replays.Remember(session, common, call.Path, answer);
            }

            return answer;
        }
    }

    public static Player Authenticate(Session session, string id, string passphrase) =>
        session.Players.Authenticate(id, passphrase) ?? throw new Refusal(Errors.InvalidCredentials, HttpStatusCode.Unauthorized);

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
