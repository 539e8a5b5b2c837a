/*
 * Checks how logged errors travel through the exception module: from the log into a queue, out to
 * the web handler, and to Callback, whose messages are collected in _handled. The constructor
 * builds the host before it registers the service, and each test calls
 * ServiceManager.OnRegisteredAll itself, because reports are held back until then.
 */
using System.Net;
using Fernhollow.Engine.Device;
using Fernhollow.Foundation.Reporting;
using Fernhollow.Foundation.Services;
using Fernhollow.Testing;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Foundation.Tests.Reporting;

public sealed class ExceptionHandlerTests : IDisposable
{
    private readonly FakeWeb _web = new();
    private readonly TestHost _host;
    private readonly ExceptionHandlerModule _module;
    private readonly List<ExceptionMessage> _handled = [];

    public ExceptionHandlerTests()
    {
        _host = new TestHost(options => options with { Http = _web });
        _host.AllowErrors("");
        var service = ServiceManager.Register<DefaultExceptionService>();
        service.GameId = "abc";
        _module = service.Module;
        _module.SetExternalErrorLogUrl("http://localhost/");
        _module.Callback += _handled.Add;
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Errors_wait_for_the_settings_without_duplicates_and_go_out_signed()
    {
        Log.Exception(new IOException("disk: full"));
        Log.Exception(new IOException("disk: full"));
        Log.Warning("only a warning");
        ServiceManager.OnRegisteredAll();
        var other = new Thread(() => Log.Error("from afar"));
        other.Start();
        // The thread has ended before the check, so the empty list shows that an error from
        // another thread waits for the host's next steps and is not handled on the spot.
        other.Join();
        Assert.Empty(_handled);
        _host.Wait(1);

        // The repeated exception was dropped while it waited, and the warning is not reported at
        // all.
        Assert.Equal([("IOException", "disk: full"), ("Error", "from afar")], _handled.Select(message => (message.Type, message.Message)));
        Assert.Equal("a9993e364706816aba3e25717850c26c9cd0d89d", (string?)JObject.Parse(_web.Bodies[0])["Signature"]);
    }

    [Fact]
    public void A_flood_is_cut_at_eleven_reports_until_it_has_rested_a_minute()
    {
        ServiceManager.OnRegisteredAll();
        // Asks for the next report as soon as one is handled, so that the limit and not a held
        // queue stops the flood.
        _module.Callback += _ => _module.HandleNextException();
        for (var i = 0; i < 20; i++)
        {
            _module.HandleLog("again", "here", LogType.Error);
        }

        // Of the twenty, eleven go out. The same 61 seconds also give the minute of rest after
        // which the next report is sent again.
        _host.Wait(61);
        Assert.Equal(11, _web.Bodies.Count);

        _module.HandleLog("again", "here", LogType.Error);
        _host.Step();
        Assert.Equal(12, _web.Bodies.Count);
    }

    [Fact]
    public void A_failed_report_holds_the_queue_a_harmless_one_is_not_sent_and_a_destroyed_module_hears_nothing()
    {
        ServiceManager.OnRegisteredAll();
        _web.Status = HttpStatusCode.BadGateway;
        _module.AddToHarmless(typeof(FormatException));
        Log.Error("first");
        Log.Exception(new FormatException());
        _host.Wait(1);
        Assert.Single(_handled);

        // The failed first report keeps the second one waiting until it is asked for here. The
        // harmless one then reaches Callback but not the web, hence two handled and one sent.
        _module.HandleNextException();
        _module.HandleNextException();
        _module.DestroyNow();
        Log.Error("too late");
        Assert.Equal((2, 1), (_handled.Count, _web.Bodies.Count));
    }
}
