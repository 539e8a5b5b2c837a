/*
 * Copies each HttpClient request into an Incoming, has the server handle it, and turns the Reply
 * into a response message. SendAsync runs the same synchronous path, so its task is already
 * complete when the caller gets it and a failure is thrown from the call itself.
 */
namespace Fernhollow.Server.Hosting;

/// <summary>Hands HTTP requests straight to a <see cref="GameServer"/>, with no socket and on the caller's thread.</summary>
public sealed class InProcessHandler(GameServer server) : HttpMessageHandler
{
    protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var url = request.RequestUri ?? throw new ArgumentException("The request has no address.", nameof(request));
        using var body = new MemoryStream();
        request.Content?.CopyTo(body, null, cancellationToken);
        var reply = server.Handle(new Incoming(request.Method.Method, url, name => Header(request, name), body.ToArray()));

        var response = new HttpResponseMessage(reply.Status) { Content = new ByteArrayContent(reply.Body), RequestMessage = request };
        response.Content.Headers.Add("Content-Type", reply.ContentType);
        foreach (var (name, value) in reply.Headers)
        {
            // The response's own collection turns down content headers such as Expires, which then
            // go to the content's collection.
            _ = response.Headers.TryAddWithoutValidation(name, value) || response.Content.Headers.TryAddWithoutValidation(name, value);
        }

        return response;
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
        Task.FromResult(Send(request, cancellationToken));

    /// <summary>
    /// .NET keeps content headers such as Content-Type apart from the request's, so both are
    /// searched; several values come back joined, and an absent header gives null.
    /// </summary>
    private static string? Header(HttpRequestMessage request, string name) =>
        request.Headers.NonValidated.TryGetValues(name, out var values)
        || request.Content?.Headers.NonValidated.TryGetValues(name, out values) == true
            ? values.ToString()
            : null;
}
