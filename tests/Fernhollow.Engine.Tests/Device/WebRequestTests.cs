/*
 * Sends web requests through a handler that echoes the path, so that the answer shows what was
 * really asked for and no network is needed.
 */
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests.Device;

public sealed class WebRequestTests : IDisposable
{
    private readonly TestHost _host = new(options => options with { Http = new PathEcho() });

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_trailing_blank_is_sent_and_an_aborted_request_drops_its_answer()
    {
        using var kept = WebRequest.Get("http://fernhollow.test/path ");
        using var aborted = WebRequest.Get("http://fernhollow.test/other");
        kept.Send();
        aborted.Send();
        aborted.Abort();
        // The handler answers at once, yet a request is done only after the host has stepped.
        Assert.False(kept.IsDone);

        _host.WaitUntil(() => kept.IsDone);

        Assert.Equal((WebResult.Success, "/path%20"), (kept.Result, kept.Text));
        // An aborted request ends as a connection error without data, although its handler had an
        // answer ready.
        Assert.Equal((WebResult.ConnectionError, null), (aborted.Result, aborted.Data));
    }

    private sealed class PathEcho : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            Task.FromResult(new HttpResponseMessage { Content = new StringContent(request.RequestUri!.AbsolutePath) });
    }
}
