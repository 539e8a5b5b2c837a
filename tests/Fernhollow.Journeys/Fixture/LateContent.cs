using System.Net;

namespace Fernhollow.Journeys.Fixture;

// A slow line.
public sealed partial class Play
{
    /// <summary>From now on every answer takes some seconds, so that clicks can fall between a call and its answer.</summary>
    /// <param name="seen">Takes each answer as it sets out.</param>
    public void DelayAnswers(Func<double> seconds, Action<HttpResponseMessage>? seen = null)
    {
        NetworkPatience = TimeSpan.Zero;
        Network.Intercept("api", (request, askServer) =>
        {
            var response = askServer();
            response.RequestMessage = request;
            seen?.Invoke(response);
            response.Content = new LateContent(response.Content, Clock, TimeSpan.FromSeconds(seconds()));
            return response;
        });
    }
}

/// <summary>An answer's body that arrives after a virtual time. The host's <c>NetworkPatience</c> must be zero.</summary>
public sealed class LateContent : HttpContent
{
    private readonly TaskCompletionSource _arrived = new();
    private readonly MemoryStream _body = new();
    private readonly ITimer _timer;

    public LateContent(HttpContent content, TimeProvider clock, TimeSpan delay)
    {
        content.CopyTo(_body, null, CancellationToken.None);
        _timer = clock.CreateTimer(_ => Arrive(), null, delay, Timeout.InfiniteTimeSpan);
    }

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
    {
        await _arrived.Task.ConfigureAwait(false);
        _body.WriteTo(stream);
    }

    protected override bool TryComputeLength(out long length) => (length = _body.Length) >= 0;

    protected override void Dispose(bool disposing)
    {
        _timer.Dispose();
        base.Dispose(disposing);
    }

    // On a thread without the test's context the whole transfer ends inside this call, so the frame that sees it is always the same.
    private void Arrive()
    {
        var thread = new Thread(_arrived.SetResult);
        thread.Start();
        thread.Join();
    }
}
