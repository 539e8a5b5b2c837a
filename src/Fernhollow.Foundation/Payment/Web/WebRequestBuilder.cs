/*
 * Holds a request's method, address and headers, and builds a new transport request from them on
 * each BuildTransportRequest call, as a retry needs. Subclasses extend the address through
 * UriBuilder or override CreateRequest to supply a body.
 */
using System.Text;

namespace Fernhollow.Foundation.Payment.Web;

/// <summary>Describes one HTTP request, so that it can be sent more than once.</summary>
public class WebRequestBuilder(HttpMethod method, string fullRoute)
{
    private readonly OrderedDictionary<string, string> _headers = [];

    public WebRequestBuilder(HttpMethod method, string host, string route) : this(method, Join(host, route))
    {
    }

    protected StringBuilder UriBuilder { get; } = new(fullRoute);

    public WebRequestBuilder WithHeader(string key, string value)
    {
        // Throws if the key has been added before.
        _headers.Add(key, value);
        return this;
    }

    public WebRequest BuildTransportRequest()
    {
        var request = CreateRequest(UriBuilder.ToString());
        foreach (var (key, value) in _headers)
        {
            request.Headers[key] = value;
        }

        return request;
    }

    public override string ToString() => UriBuilder.ToString();

    protected virtual WebRequest CreateRequest(string url) => new(method, url);

    private static string Join(string host, string route)
    {
        ArgumentException.ThrowIfNullOrEmpty(host);
        ArgumentException.ThrowIfNullOrEmpty(route);
        // Leaves one slash between the parts: "host/" and "/pay" give "host/pay".
        return $"{host.TrimEnd('/')}/{route.TrimStart('/')}";
    }
}
