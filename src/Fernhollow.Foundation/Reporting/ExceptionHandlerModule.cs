/*
 * Takes errors from the log through OnRegister's hook into HandleLog, which captures them as
 * messages and queues them. HandleException takes one from the queue, starts its report if it is
 * critical, and raises Callback either way. Unless LogDisplayedMessages is set, a message in
 * _current holds back the next until HandleNextException clears it, which a successful report does
 * by itself. Nothing leaves the queue before UseGraylog has supplied the settings.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Foundation.Extensions;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Reporting;

/// <summary>Queues the errors that the engine logs, reports each to the error-report server and hands it to the game.</summary>
public class ExceptionHandlerModule : Component, IExceptionHandlerModule
{
    private readonly Queue<ExceptionMessage> _queue = [];
    private readonly HashSet<string> _harmless = [];
    private readonly FloodProtection _floodProtection = new();
    private GraylogSettings? _settings;
    private ExceptionMessage? _current;
    private string? _externalUrl;

    public event ExceptionCallback? Callback;

    /// <summary>Where reports go unless an external address is set; with neither, none is sent.</summary>
    protected virtual string? BuiltInUrl => null;

    [SuppressMessage("Security", "CA5350", Justification = "The protocol fixes the digest.")]
    public static string Hash(string text) => Convert.ToHexString(SHA1.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>
    /// Call this once: each call hooks up a Forward of its own, so a second would handle each error
    /// twice.
    /// </summary>
    public virtual void OnRegister()
    {
        var host = GameHost.Current;
        Log.Written += Forward;
        WhenDestroyed(() => Log.Written -= Forward);

        void Forward(LogEntry entry)
        {
            if (host.IsMainThread)
            {
                HandleLog(entry.Message, entry.StackTrace, entry.Type);
            }
            else
            {
                // The queue and _current have no lock, so errors from other threads are posted to
                // the host rather than handled on the spot.
                host.Post(() => HandleLog(entry.Message, entry.StackTrace, entry.Type));
            }
        }
    }

    public virtual void OnGameInitialized() { }

    // The hook stays until the node goes, so that errors of the tear-down are still heard.
    public virtual void Dispose() => GC.SuppressFinalize(this);

    /// <summary>
    /// Only stores the settings. Messages that waited for them move on with the next logged error
    /// or HandleNextException call.
    /// </summary>
    public void UseGraylog(GraylogSettings settings) => _settings = settings;

    public void SetExternalErrorLogUrl(string url) => _externalUrl = url;

    public void AddToHarmless(Type? type)
    {
        if (type is not null && type.IsAssignableTo(typeof(Exception)))
        {
            // The bare name is compared with the type in the log text, so a subclass needs an
            // entry of its own.
            _harmless.Add(type.Name);
        }
    }

    public void HandleLog(string logString, string stackTrace, LogType logType)
    {
        if (logType is not (LogType.Error or LogType.Exception))
        {
            return;
        }

        try
        {
            var message = Capture(logString, stackTrace, logType);
            // Compares message and stack trace but not the time, and only with messages still
            // waiting; a repeat of the one in _current is queued again.
            if (!_queue.Contains(message))
            {
                _queue.Enqueue(message);
            }

            HandleException();
        }
        catch (Exception exception)
        {
            // Only a warning: an error would come straight back here.
            Log.Warning($"An error could not be reported: {exception.Message}");
        }
    }

    public void HandleNextException()
    {
        _current = null;
        HandleException();
    }

    protected virtual GraylogForm GetGraylogForm(GraylogSettings settings) => new()
    {
        Game = settings.GameId,
        AppVersion = settings.GameVersion,
        DeviceId = settings.DeviceId,
        DeviceType = settings.DeviceType,
        DeviceModel = settings.DeviceModel,
        OperatingSystem = settings.OperatingSystem,
        EngineVersion = settings.EngineVersion,
        PlayerID = settings.PlayerId.ToString(CultureInfo.InvariantCulture),
        PlayerString = settings.PlayerStringer,
    };

    /// <summary>
    /// "FormatException: bad" becomes the type FormatException and the text "bad", the space after
    /// the colon being skipped. A plain error, or an exception without a colon, keeps its whole
    /// text and takes the log type's name as its type.
    /// </summary>
    private ExceptionMessage Capture(string logString, string stackTrace, LogType logType)
    {
        // An exception is logged as "Type: message".
        var (type, text) = logType == LogType.Exception && logString.TrySplitOnceAt(":", out var split)
            ? (split.Before, string.Concat(split.After.Skip(1)))
            : (logType.ToString(), logString);
        return new ExceptionMessage(type, text, stackTrace, logType)
        {
            Timestamp = Time.Clock.GetLocalNow().DateTime.ToString("u", CultureInfo.InvariantCulture),
            IsCritical = !_harmless.Contains(type),
        };
    }

    private void HandleException()
    {
        if (_queue.Count == 0)
        {
            return;
        }

        if (_settings is not { } settings)
        {
            Log.Warning("The error reporter is not configured yet; the message is delayed.");
            return;
        }
        if (_current is not null && !settings.LogDisplayedMessages)
        {
            return;
        }

        var message = _current = _queue.Dequeue();
        if (message.IsCritical)
        {
            StartRoutine(ReportToGrayLog(message, settings));
        }

        Callback?.Invoke(message);
    }

    private IEnumerator<Wait> ReportToGrayLog(ExceptionMessage message, GraylogSettings settings)
    {
        // The message text is not part of the signature, so errors with the same stack trace share
        // one, and the flood protection gets the same signature for them.
        var signature = Hash(settings.GameId + message.StackTrace + settings.Secret).ToLowerInvariant();
        var url = string.IsNullOrEmpty(_externalUrl) ? BuiltInUrl : _externalUrl;
        if (url is null || !_floodProtection.Admit(signature, Time.Real))
        {
            yield break;
        }

        // Set after GetGraylogForm, so an override cannot change these three.
        var form = GetGraylogForm(settings) with { Signature = signature, Message = message.Message, FullMessage = message.StackTrace };
        using var request = WebRequest.Post(url, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(form)), "application/json");
        yield return request.Send();
        // A failed, refused or harmless report leaves _current set, so the queue then waits for a
        // call of HandleNextException, unless LogDisplayedMessages is set.
        if (request.Succeeded)
        {
            HandleNextException();
        }
    }
}
