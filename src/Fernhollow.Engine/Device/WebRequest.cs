using System.Text;

namespace Fernhollow.Engine.Device;

/// <summary>How a web request ended.</summary>
public enum WebResult { InProgress, Success, ConnectionError, ProtocolError }

/// <summary>
/// One HTTP call, polled from the main thread: <c>yield return request.Send();</c>. The answer always comes on a later frame.
/// </summary>
public sealed class WebRequest(HttpMethod method, string url, byte[]? body = null) : IDisposable
{
    private readonly CancellationTokenSource _abort = new();
    private Task<Answer>? _transfer;
    private double _deadline = double.MaxValue;

    public string Url { get; } = url;

    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Real time after which the request ends with a connection error; none by default.</summary>
    public TimeSpan? Timeout { get; set; }

    public WebResult Result { get; private set; }

    public bool IsDone => Result != WebResult.InProgress;

    public bool Succeeded => Result == WebResult.Success;

    /// <summary>The status of the answer, or 0 when none came.</summary>
    public int StatusCode { get; private set; }

    /// <summary>What went wrong, for a status of 400 or above too.</summary>
    public string? Error { get; private set; }

    /// <summary>The answer's body as it came; null when no answer did.</summary>
    public byte[]? Data { get; private set; }

    public string Text => Encoding.UTF8.GetString(Data ?? []);

    internal Task Transfer => _transfer ?? Task.CompletedTask;

    public static WebRequest Get(string url) => new(HttpMethod.Get, url);

    public static WebRequest Post(string url, byte[] body, string contentType) =>
        new(HttpMethod.Post, url, body) { Headers = { ["Content-Type"] = contentType } };

    public static WebRequest PostForm(string url, IEnumerable<KeyValuePair<string, string>> fields)
    {
        var form = string.Join('&', fields.Select(field => $"{Uri.EscapeDataString(field.Key)}={Uri.EscapeDataString(field.Value)}"));
        return Post(url, Encoding.UTF8.GetBytes(form), "application/x-www-form-urlencoded");
    }

    public Wait Send()
    {
        if (_transfer is not null)
        {
            throw new InvalidOperationException("A request is sent once.");
        }

        _deadline = Time.Real + (Timeout?.TotalSeconds ?? double.PositiveInfinity);
        var web = GameHost.Current.Web;
        _transfer = TransferAsync(web.Invoker);
        web.Watch(this);
        return Wait.Until(() => IsDone);
    }

    public void Abort() => GiveUp("Request aborted");

    /// <summary>Aborts the request if it is still under way.</summary>
    public void Dispose() => Abort();

    internal void Poll()
    {
        if (!IsDone && _transfer is { IsCompleted: true })
        {
            (StatusCode, Data, Error) = _transfer.GetAwaiter().GetResult();
            Result = StatusCode == 0 ? WebResult.ConnectionError : Error is null ? WebResult.Success : WebResult.ProtocolError;
        }
        else if (Time.Real >= _deadline)
        {
            GiveUp("Request timeout");
        }
    }

    private void GiveUp(string reason)
    {
        if (!IsDone)
        {
            Result = WebResult.ConnectionError;
            Error = reason;
            _abort.Cancel();
        }
    }

    private async Task<Answer> TransferAsync(HttpMessageInvoker invoker)
    {
        try
        {
            using var message = BuildMessage();
            using var response = await invoker.SendAsync(message, _abort.Token).ConfigureAwait(false);
            var data = await response.Content.ReadAsByteArrayAsync(_abort.Token).ConfigureAwait(false);
            var status = (int)response.StatusCode;
            return new Answer(status, data, status < 400 ? null : $"HTTP/1.1 {status} {response.ReasonPhrase}");
        }
        catch (Exception exception)
        {
            // Whatever it was, the caller waits for an end.
            return new Answer(0, null, exception.Message);
        }
    }

    private HttpRequestMessage BuildMessage()
    {
        // Some paths end in a blank, which Uri would trim.
        var message = new HttpRequestMessage(method, new Uri(Url.Replace(" ", "%20")))
        {
            Content = body is null ? null : new ByteArrayContent(body),
        };
        foreach (var (name, value) in Headers)
        {
            if (!message.Headers.TryAddWithoutValidation(name, value))
            {
                message.Content?.Headers.TryAddWithoutValidation(name, value);
            }
        }

        return message;
    }

    private sealed record Answer(int Status, byte[]? Data, string? Error);
}

/// <summary>A host's requests in flight. Their answers are handed over between frames, never in the middle of one.</summary>
internal sealed class WebClient(HttpMessageHandler? handler) : IDisposable
{
    private readonly List<WebRequest> _inFlight = [];

    public HttpMessageInvoker Invoker { get; } =
        new(handler ?? new SocketsHttpHandler { Proxy = new SystemProxy() }, disposeHandler: handler is null);

    public int Pending => _inFlight.Count;

    public IEnumerable<Task> Transfers => _inFlight.Select(static request => request.Transfer);

    public void Watch(WebRequest request) => _inFlight.Add(request);

    public void CollectAnswers()
    {
        _inFlight.ForEach(static request => request.Poll());
        _inFlight.RemoveAll(static request => request.IsDone);
    }

    public void Dispose()
    {
        _inFlight.ForEach(static request => request.Abort());
        Invoker.Dispose();
    }
}
