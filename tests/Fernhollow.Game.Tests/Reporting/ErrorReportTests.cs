/*
 * Logs one error before the player is known and one after, and compares the JSON reports that an
 * in-process server has kept. The handler and the exception service must be in place before the
 * first error, and the host is stepped after each one so that the report goes out.
 */
using Fernhollow.Foundation.Reporting;
using Fernhollow.Foundation.Services;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Reporting;
using Fernhollow.Model.Core;
using Fernhollow.Server.Hosting;
using Fernhollow.Server.Reports;

namespace Fernhollow.Game.Tests.Reporting;

public class ErrorReportTests
{
    [Fact]
    public void Errors_reach_the_server_before_and_after_the_player_is_known()
    {
        using var server = new GameServer(new ServerOptions());
        using var host = new TestHost(options => options with { Http = new InProcessHandler(server) });
        host.AllowErrors("slugs");
        var settings = new GameSettings { ServerUrl = "http://localhost", UseLive = false };
        var handler = host.Add(new FernExceptionHandler(settings));
        ServiceManager.Register<DefaultExceptionService>();
        ServiceManager.OnRegisteredAll();

        Log.Error("early slugs");
        host.Step();
        handler.ReportFor(new User { Id = "u1", PaymentUserId = "42" });
        Log.Error("late slugs");
        host.Step();

        var reports = server.Transact(ReportsFeature.Kept);
        Assert.Equal(2, reports.Count);
        Assert.StartsWith("""{"Game":"fern","Message":"early slugs","FullMessage":""", reports[0]);
        // The leading space keeps the first quote of the text apart from the three that open the
        // raw literal; Trim then takes it off. PaymentUserId is expected as PlayerID, and Id as
        // both PlayerString and fern_user_id.
        Assert.EndsWith(
            """ "PlayerID":"42","PlayerString":"u1","fern_user_id":"u1","fern_log_type":"frontend","Fern_Environment":"dev"}""".Trim(),
            reports[1]);
        Assert.DoesNotContain(settings.ReportSecret, reports[1]);
    }
}
