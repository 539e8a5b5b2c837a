using System.Globalization;

namespace Fernhollow.Foundation.Payment.Web;

/// <summary>A GET request whose parameters are plain words and numbers; nothing is escaped.</summary>
public sealed class GetRequestBuilder(string host, string route) : WebRequestBuilder(HttpMethod.Get, host, route)
{
    private bool _hasParameters;

    public GetRequestBuilder WithParameter<T>(string key, T value)
    {
        UriBuilder.Append(CultureInfo.InvariantCulture, $"{(_hasParameters ? '&' : '?')}{key}={value}");
        _hasParameters = true;
        return this;
    }
}
