/*
 * Posts error reports straight to a server's request handler, without a network, and checks which
 * are accepted and kept. Report builds a signed body, Post returns the status, and
 * ReportsFeature.Kept reads back the stored texts in a transaction.
 */
using System.Net;
using System.Text;
using Fernhollow.Server.Hosting;
using Fernhollow.Server.Reports;

namespace Fernhollow.Server.Tests.Reports;

public sealed class ReportTests : IDisposable
{
    // The SHA-1 of "abc": game "a", stack trace "b", secret "c".
    private const string Signature = "a9993e364706816aba3e25717850c26c9cd0d89d";

    /// <summary>
    /// The secret has to be the "c" that went into Signature. The message is not signed, so tests
    /// can vary it freely.
    /// </summary>
    private readonly GameServer _server = new(new ServerOptions { ReportSecret = "c" });

    public void Dispose() => _server.Dispose();

    [Fact]
    public void Only_the_newest_reports_are_kept()
    {
        for (var i = 0; i < ReportsFeature.MostReports + 2; i++)
        {
            Assert.Equal(HttpStatusCode.Accepted, Post(Report($"error {i}")));
        }

        var kept = _server.Transact(ReportsFeature.Kept);
        Assert.Equal(ReportsFeature.MostReports, kept.Count);
        // Two reports too many push out errors 0 and 1, so the oldest one left comes first.
        Assert.Equal(Report("error 2"), kept[0]);
    }

    [Fact]
    public void Unsigned_malformed_and_oversized_reports_are_refused()
    {
        Assert.Equal(HttpStatusCode.Forbidden, Post(Report("x").Replace(Signature, "0")));
        Assert.Equal(HttpStatusCode.BadRequest, Post("{"));
        // The message alone has the greatest length, so the JSON around it takes the body over.
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, Post(Report(new string('x', ReportsFeature.LongestReport))));
        Assert.Empty(_server.Transact(ReportsFeature.Kept));
    }

    [Fact]
    public void A_deleted_player_takes_their_reports_along()
    {
        var id = _server.Transact(session => session.Players.Create().Player.Id);
        Post(Report("stays"));
        // The body has a single opening brace, so Replace inserts UserId exactly once.
        Post(Report("goes").Replace("{", $$"""{"UserId":"{{id}}","""));

        _server.WithPlayer(id, player => player.Session.Players.Delete(player));
        Assert.Equal([Report("stays")], _server.Transact(ReportsFeature.Kept));
    }

    private static string Report(string message) =>
        $$"""{"Game":"a","Message":"{{message}}","FullMessage":"b","Signature":"{{Signature}}"}""";

    private HttpStatusCode Post(string body) =>
        _server.Handle(new Incoming("POST", new Uri("http://localhost/reports"), _ => null, Encoding.UTF8.GetBytes(body))).Status;
}
