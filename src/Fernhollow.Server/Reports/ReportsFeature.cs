/*
 * Takes error reports by POST, checks their signature against the shared ReportSecret and stores
 * the raw text in a table that is trimmed on each insert. Keep does this for a request, with
 * IsSigned as its gate, and Kept reads the stored texts back. Deleting a player also deletes the
 * reports whose text contains that player's id.
 */
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Model.Reports;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Reports;

/// <summary>Keeps the newest signed error reports of the game's clients.</summary>
public sealed class ReportsFeature : ServerFeature
{
    /// <summary>
    /// Counted in ids rather than rows, so gaps left by deleted reports lower the number that is
    /// kept.
    /// </summary>
    public const int MostReports = 500;
    public const int LongestReport = 64 * 1024;

    /// <summary>
    /// INTEGER PRIMARY KEY makes id the SQLite rowid, which the trimming in Keep relies on.
    /// </summary>
    public override History History => new(
        "ReportsFeature",
        "CREATE TABLE error_reports (id INTEGER PRIMARY KEY, received_at TEXT NOT NULL, report TEXT NOT NULL);");

    /// <summary>The kept reports as they were sent, oldest first.</summary>
    public static List<string> Kept(Session session) =>
        session.Database.Query("SELECT report FROM error_reports ORDER BY id", row => row.GetString(0));

    public override void Map(Routes routes) => routes.Add(HttpMethod.Post, ErrorReports.Path, new(Keep) { MostBytes = LongestReport });

    // A report is free text from a client that need not be logged in, so it has no owner but the one that it names.
    public override void OnPlayerDeleting(Player player) =>
        player.Session.Database.Execute("DELETE FROM error_reports WHERE instr(report, $1) > 0", player.Id);

    private static Reply Keep(GameServer server, Incoming request)
    {
        if (!IsSigned(request.Json<Report>(), server.Options.ReportSecret))
        {
            throw new Refusal(Errors.InvalidCredentials, HttpStatusCode.Forbidden);
        }

        server.Transact(session =>
        {
            // Stores the text as received, not the parsed record, so fields that Report does not
            // declare are kept too.
            session.Database.Execute("INSERT INTO error_reports (received_at, report) VALUES ($1, $2)", session.Now, request.Text);
            // Must follow the insert on the same connection, as last_insert_rowid() refers to it.
            // After id 501 it deletes ids up to 1 and leaves 2 to 501.
            session.Database.Execute("DELETE FROM error_reports WHERE id <= last_insert_rowid() - $1", MostReports);
        });
        return Reply.Text("", status: HttpStatusCode.Accepted);
    }

    /// <summary>
    /// The digest covers game, message and secret in this order, in lower-case hex, and a signature
    /// in capitals does not match. Null fields count as empty text. FixedTimeEquals returns false
    /// for unequal lengths, so a missing signature fails.
    /// </summary>
    [SuppressMessage("Security", "CA5350", Justification = "The protocol fixes the digest.")]
    private static bool IsSigned(Report report, string secret)
    {
        var expected = Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(report.Game + report.FullMessage + secret)));
        return CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(report.Signature ?? ""));
    }

    private sealed record Report(string? Game, string? FullMessage, string? Signature);
}
