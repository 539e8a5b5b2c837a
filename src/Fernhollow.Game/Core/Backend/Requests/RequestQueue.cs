using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend.Requests;

/// <summary>Sends requests one at a time and in order, and decides what a failure leads to: a retry, an error or a new mode.</summary>
internal sealed class RequestQueue(BackendCoreModule backend)
{
    private const int MostRetries = 3;
    private const int RetryDelaySeconds = 2;
    private const int AlivePollSeconds = 10;

    private readonly List<Request> _waiting = [];
    private readonly List<Request> _unheardReports = [];
    private Request? _inFlight;
    private bool _awaitsRetry;
    private bool _polling;
    private bool _quitting;
    private bool _closed;

    public bool Offline { get; set; }

    /// <summary>While this is on, the queue stands still.</summary>
    public bool Maintenance { get; private set; }

    /// <summary>Whether nothing is under way that waiting would bring to an end.</summary>
    public bool IsIdle => _inFlight is null && (_waiting.Count == 0 || Maintenance);

    public bool Holds(string url) => _inFlight?.Url == url || _waiting.Exists(request => request.Url == url);

    public void Add(Request request)
    {
        if (!_closed)
        {
            _waiting.Add(request);
            SendNextRequest();
        }
    }

    private void SendNextRequest()
    {
        if (_inFlight is null && !_awaitsRetry && !Maintenance && _waiting is [var request, ..])
        {
            _waiting.RemoveAt(0);
            _inFlight = request;
            backend.StartRoutine(
                Transfer.Send(request, backend, outcome => Settle(request, outcome)),
                fault => backend.After(Wait.Frame, () => Recover(request, fault)));
        }
    }

    // What nobody foresaw costs the one call, and never those that wait behind it.
    private void Recover(Request request, Exception fault)
    {
        Log.Exception(fault);
        if (_inFlight == request)
        {
            Settle(request, new Outcome.Failure(Fault.Breakdown, BackendErrors.ServerError, MayRetry: false));
        }
        else
        {
            SendNextRequest();
        }
    }

    /// <summary>Sends what is left without further delay; still one by one, since a later request may build on an earlier one.</summary>
    public void ForceSendAllRequests()
    {
        (_quitting, _awaitsRetry) = (true, false);
        RepeatReports();
    }

    /// <summary>Sends what the player had done when the server was lost, byte for byte, so that it can be booked only once.</summary>
    public void RepeatReports()
    {
        _waiting.InsertRange(0, _unheardReports);
        _unheardReports.Clear();
        SendNextRequest();
    }

    public void Close()
    {
        _closed = true;
        _inFlight = null;
        _waiting.Clear();
    }

    private static void Tell(Action<string>? handler, string text) => Log.Guard(text, given => handler?.Invoke(given));

    private void Settle(Request request, Outcome outcome)
    {
        _inFlight = null;
        if (outcome is not Outcome.Answer)
        {
            Log.Info("CHECK FAIL");
        }

        switch (outcome)
        {
            case Outcome.Answer answer:
                Deliver(request, answer.Json);
                SetOffline(false);
                backend.CompareClocks(answer.Asked, answer.Written);
                break;
            case Outcome.Maintenance:
                StartMaintenance(request);
                break;
            case Outcome.Failure when MayRetry(request, outcome):
                RetryLater(request);
                return;
            case Outcome.Failure failure:
                GiveUp(request, failure);
                break;
        }

        SendNextRequest();
    }

    // Before a reload, which ends it all the same, there is no use in giving up.
    private bool MayRetry(Request request, Outcome? outcome) => outcome is Outcome.Failure { MayRetry: true }
        && (request.TriedAmount < MostRetries || BackendCoreModule.IsReloading) && backend.IsLoaded && !_quitting;

    private void Deliver(Request request, string json)
    {
        try
        {
            request.SuccessMethod?.Invoke(json);
        }
        catch (Exception fault)
        {
            Log.Exception(fault);
            LoseTrack(request, BackendErrors.ParsingError);
        }
    }

    // Whoever waits for the answer would wait for ever, and the server may have booked what the game has not: only a reload helps.
    // Neither holds for a refresh, unless it is the first, which the start waits for.
    private void LoseTrack(Request request, string reason)
    {
        if (request.IsAwaited && (!request.IsRefresh || backend.IsStarting))
        {
            Tell(backend.RaiseCriticalError, reason);
        }
    }

    // It keeps its place: a sale must not overtake the harvest that it needs.
    private void RetryLater(Request request)
    {
        Log.Info($"CHECK AGAIN: {++request.TriedAmount} | {request.Url}");
        _waiting.Insert(0, request);
        _awaitsRetry = true;

        // In real time, or what was saved as the window was minimised would wait until it is restored.
        backend.After(Wait.RealSeconds(RetryDelaySeconds), () =>
        {
            _awaitsRetry = false;
            SendNextRequest();
        });
    }

    private void GiveUp(Request request, Outcome.Failure failure)
    {
        Log.Warning($"Failed: {request.TriedAmount} | {request.Url}");
        if (failure.Fault is not Fault.Refusal)
        {
            KeepReports([request]);
        }

        switch (failure.Fault)
        {
            case Fault.Silence when Application.IsReachable && request is { RequestType: RequestType.POST, IsAwaited: true, IsRefresh: false }:
                LoseTrack(request, failure.Error);
                break;
            case Fault.Silence or Fault.Refusal when Application.IsReachable:
                ReportRefusal(request, failure.Error);
                break;
            case var _ when failure.Error == BackendErrors.InvalidCredentials:
                Tell(backend.RaiseCriticalError, failure.Error);
                break;
            case Fault.Absence when !Offline:
                SetOffline(true);
                Abandon(request, failure.Error, BackendErrors.Offline);
                break;
            case not Fault.Absence when !Offline:
                LoseTrack(request, BackendErrors.ServerError);
                break;
        }
    }

    private void ReportRefusal(Request request, string error)
    {
        switch (error)
        {
            case BackendErrors.Fail:
                LoseTrack(request, BackendErrors.ParsingError);
                break;
            case BackendErrors.AccountBanned:
                Tell(backend.RaiseAccountBanned, error);
                break;
            case BackendErrors.PopupNotFound:
                Tell(request.FailMethod, error);
                break;
            default:
                Tell(backend.RaiseError, error);
                Tell(request.FailMethod, error);
                break;
        }
    }

    private void KeepReports(IEnumerable<Request> unheard) => _unheardReports.AddRange(unheard.Where(request => request.IsReport));

    private void StartMaintenance(Request request)
    {
        KeepReports([request]);
        if (!Maintenance)
        {
            Maintenance = true;
            Abandon(request, BackendErrors.Maintenance, BackendErrors.Maintenance);
            backend.RaiseMaintenanceChanged();
        }
    }

    private void SetMaintenance(bool on)
    {
        if (Maintenance != on)
        {
            Maintenance = on;
            backend.RaiseMaintenanceChanged();
        }
    }

    private void SetOffline(bool on)
    {
        if (Offline != on)
        {
            Offline = on;
            backend.RaiseConnectionChanged();
        }
    }

    // Fails the request and all that wait behind it, newest first, and starts looking for the server.
    private void Abandon(Request request, string error, string errorOfWaiting)
    {
        Request[] waiting = [.. _waiting];
        _waiting.Clear();
        KeepReports(waiting);
        Tell(request.FailMethod, error);
        foreach (var other in waiting.Reverse())
        {
            Tell(other.FailMethod, errorOfWaiting);
        }

        if (!_polling)
        {
            StartPolling();
        }
    }

    private void StartPolling() => backend.StartRoutine(ConnectionCheck(), fault =>
    {
        Log.Exception(fault);
        StartPolling();
    });

    private IEnumerator<Wait> ConnectionCheck()
    {
        _polling = true;
        while (_polling)
        {
            yield return Wait.Seconds(AlivePollSeconds);
            if (Application.IsReachable)
            {
                yield return Wait.For(AskIfAlive());
            }
        }
    }

    // Outside the queue, which may be standing still, but with the same retries.
    private IEnumerator<Wait> AskIfAlive()
    {
        var request = new Request(backend.BaseUrl + ApiCalls.Alive, null, null, null);
        for (Outcome? outcome = null; ; request.TriedAmount++)
        {
            yield return Wait.For(Transfer.Send(request, backend, ended => outcome = ended));
            if (!MayRetry(request, outcome))
            {
                SettlePoll(outcome);
                yield break;
            }

            yield return Wait.Seconds(RetryDelaySeconds);
        }
    }

    private void SettlePoll(Outcome? outcome)
    {
        switch (outcome)
        {
            case Outcome.Answer answer when Wire.Read<BaseResponse>(answer.Json).Success:
                _polling = false;
                SetOffline(false);
                SetMaintenance(false);
                break;
            case Outcome.Maintenance:
                SetMaintenance(true);
                break;
            case Outcome.Failure failure:
                SetMaintenance(false);
                SetOffline(Offline || failure.Fault is Fault.Absence);
                break;
        }

        SendNextRequest();
    }
}
