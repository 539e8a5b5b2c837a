using Newtonsoft.Json;

namespace Fernhollow.Foundation.Statistics.Records;

/// <summary>A statistics record on its way to the server.</summary>
public interface IRequest
{
    string Route { get; }

    /// <summary>When the record was made, in milliseconds since 1970.</summary>
    long TimeStamp { get; }

    BaseRequestData? GetContent();

    /// <summary>Replaces the record by one read from JSON; what the text lacks is as in a new record.</summary>
    void RestoreContent(string data);
}

/// <summary>The request for one kind of record.</summary>
public abstract class BaseRequest<T> : IRequest where T : BaseRequestData
{
    private T? _payload;

    protected BaseRequest(string route, T? payload)
    {
        (Route, _payload) = (route, payload);
        payload?.BatchType = BatchTypeOf(route);
    }

    public string Route { get; }

    public long TimeStamp => _payload?.Timestamp ?? 0;

    public BaseRequestData? GetContent() => _payload;

    public void RestoreContent(string data) => _payload = JsonConvert.DeserializeObject<T>(data);

    // "/player/edit/role" becomes "playerEditRole".
    private static string BatchTypeOf(string route) => route.Split('/', StringSplitOptions.RemoveEmptyEntries) is [var first, .. var rest]
        ? first + string.Concat(rest.Select(word => char.ToUpperInvariant(word[0]) + word[1..]))
        : "default";
}
