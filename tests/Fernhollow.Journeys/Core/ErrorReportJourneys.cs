/*
 * Logs one error during the launch, while reports are answered with a bad gateway, and another
 * once the network is restored. The second must be kept on the server under the player's id.
 */
using System.Net;
using Fernhollow.Model.Reports;
using Fernhollow.Server.Reports;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Core;

public class ErrorReportJourneys
{
    [Fact]
    public void An_error_reaches_the_server_under_the_players_id_although_an_early_report_was_lost()
    {
        using var game = new Play();
        game.StorePlayer();
        game.AllowErrors("wilted");
        game.Network.Answer(ErrorReports.Path, HttpStatusCode.BadGateway);
        game.Launch();
        Log.Error("The seedling wilted");
        game.WaitUntilPlaying();
        Assert.Contains(ErrorReports.Path, game.Network.Calls);

        game.Network.Restore();
        Log.Error("The rose wilted");
        game.Wait(1);

        // Exactly one report is expected: the refused one is not kept, and it does not stop the
        // later one.
        var report = JObject.Parse(Assert.Single(game.Server.Transact(ReportsFeature.Kept)));
        Assert.Equal(("The rose wilted", game.User.Id), ((string?)report["Message"], (string?)report["fern_user_id"]));
    }
}
