using System.Net;
using System.Text;
using Fernhollow.Foundation.Statistics.Records;
using Newtonsoft.Json;
using WebRequest = Fernhollow.Engine.Device.WebRequest;

namespace Fernhollow.Foundation.Statistics.Queue;

/// <summary>Keeps the statistics queue in its file and uploads it in batches. It outlives scenes.</summary>
/// <remarks>There is no timer: an upload starts with the client, or when a record joins after the resend interval.</remarks>
public sealed class GameStatsHandler : Component
{
    public const int MaximumBatchSize = 100;
    public const int ResendSeconds = 20;
    public const int ResendSecondsMaintenance = 60;

    // An upload that is never answered would hold up all later ones.
    private static readonly TimeSpan s_timeout = TimeSpan.FromMinutes(1);

    private List<IRequest> _queue = [];
    private Client? _client;
    private DateTime _lastSendTime = DateTime.MinValue;
    private int _resendSeconds = ResendSeconds;

    public bool RequestInProgress { get; private set; }

    public bool CanSendRequestTime => LocalNow > _lastSendTime.AddSeconds(_resendSeconds);

    private static DateTime LocalNow => Time.Clock.GetLocalNow().DateTime;

    public void Init(string url, string apiKey, GameStats gamestats)
    {
        // The answer to a running upload removes the very objects that were sent; copies from the file would be sent twice.
        if (!RequestInProgress)
        {
            _queue = QueueFile.Read();
        }

        _client = new Client(url, apiKey, gamestats);
        gamestats.SetStartTime();
        SendAllRequests();
    }

    public void SendRequest(IRequest request)
    {
        if (!RequestRules.ValidateRequest(request))
        {
            return;
        }

        if (!_queue.Contains(request))
        {
            _queue.Add(request);
            QueueFile.Write(_queue);
        }

        SendAllRequests();
    }

    public void SendAllRequests()
    {
        if (RequestInProgress || !CanSendRequestTime || _client is not { Stats: var stats } client)
        {
            return;
        }

        // Every upload brings its own.
        _queue.RemoveAll(static request => request is LogSessionRequest or LogPlayerRequest);
        if (_queue.Count == 0)
        {
            return;
        }

        if (stats.SessionEndTime < stats.SessionStartTime)
        {
            stats.SetEndTime(delay: 1);
        }

        RequestInProgress = true;
        _lastSendTime = LocalNow;
        List<IRequest> batch = [stats.CreatePlayerRequest(), .. _queue.Take(MaximumBatchSize), stats.CreateSessionRequest()];
        StartRoutine(SendRequestsAsync(client, batch));
    }

    protected override void OnApplicationPause(bool paused) => OnApplicationFocus(!paused);

    protected override void OnApplicationFocus(bool focused)
    {
        if (focused)
        {
            _client?.Stats.SetStartTime();
        }
    }

    private IEnumerator<Wait> SendRequestsAsync(Client client, List<IRequest> batch)
    {
        var body = JsonConvert.SerializeObject(batch.Select(static request => request.GetContent()));
        using var upload = WebRequest.Post($"{client.Url}/batch", Encoding.UTF8.GetBytes(body), "application/json");
        upload.Headers["apiKey"] = client.ApiKey;
        upload.Timeout = s_timeout;
        yield return upload.Send();

        RequestInProgress = false;
        if (upload.StatusCode == (int)HttpStatusCode.OK)
        {
            _resendSeconds = ResendSeconds;
            RemoveSettled(batch, upload.Text);
        }
        else if (upload.StatusCode == (int)HttpStatusCode.ServiceUnavailable)
        {
            _resendSeconds = ResendSecondsMaintenance;
        }
    }

    private void RemoveSettled(List<IRequest> batch, string answer)
    {
        try
        {
            var entries = JsonConvert.DeserializeObject<BatchRequestResponseData>(answer)?.Batch ?? throw new JsonException("No batch.");
            foreach (var (request, _) in batch.Zip(entries).Where(static pair => pair.Second is { IsSettled: true }))
            {
                _queue.Remove(request);
            }

            QueueFile.Write(entries.Count <= batch.Count ? _queue : throw new JsonException("More entries than records."));
        }
        catch (JsonException exception)
        {
            Log.Error($"[GameStats] Unable to work with server response. Message is : {exception.Message}");
        }
    }

    private sealed record Client(string Url, string ApiKey, GameStats Stats);

    private sealed record BatchRequestResponseData(List<BatchResponseData?>? Batch);

    private sealed record BatchResponseData(bool Success, HttpStatusCode StatusCode)
    {
        /// <summary>Accepted, or refused in a way that a second try would not change.</summary>
        public bool IsSettled => Success || StatusCode
            is HttpStatusCode.BadRequest or HttpStatusCode.Forbidden or HttpStatusCode.NotFound or HttpStatusCode.MethodNotAllowed;
    }
}
