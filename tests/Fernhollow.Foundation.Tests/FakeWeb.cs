using System.Net;

namespace Fernhollow.Foundation.Tests;

/// <summary>A web that gives every request the same answer and remembers what was sent.</summary>
internal sealed class FakeWeb : HttpMessageHandler
{
    public List<string> Bodies { get; } = [];

    public HttpStatusCode Status { get; set; } = HttpStatusCode.OK;

    public byte[] Answer { get; set; } = [];

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        Bodies.Add(request.Content is null ? "" : await request.Content.ReadAsStringAsync(cancellationToken));
        return new HttpResponseMessage(Status) { Content = new ByteArrayContent(Answer) };
    }
}
