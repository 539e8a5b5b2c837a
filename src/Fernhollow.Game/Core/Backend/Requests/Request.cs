using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend.Requests;

/// <summary>How a request travels.</summary>
public enum RequestType { GET, POST }

/// <summary>One server call in the queue; the success handler gets the answer's text, the fail handler an error key.</summary>
public sealed class Request(string url, byte[]? data, Action<string>? successMethod, Action<string>? failMethod)
{
    public RequestType RequestType => data is null ? RequestType.GET : RequestType.POST;
    public string Url => url;
    public byte[]? Data => data;
    public Action<string>? SuccessMethod => successMethod;
    public Action<string>? FailMethod => failMethod;

    /// <inheritdoc cref="Call{TRequest, TAnswer}.IsRefresh"/>
    public bool IsRefresh { get; init; }

    /// <inheritdoc cref="Call{TRequest, TAnswer}.IsReport"/>
    public bool IsReport { get; init; }

    /// <summary>Whether anybody wants to hear how it ends.</summary>
    public bool IsAwaited => successMethod is not null || failMethod is not null;

    /// <summary>The retries made so far.</summary>
    public int TriedAmount { get; internal set; }
}
