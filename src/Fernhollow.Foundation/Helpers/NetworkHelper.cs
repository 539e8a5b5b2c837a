using System.Net;

namespace Fernhollow.Foundation.Helpers;

/// <summary>Probes whether an address answers.</summary>
public static class NetworkHelper
{
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(15);

    /// <summary>Whether a HEAD request gets status 200; blocks until it knows.</summary>
    public static bool IsUrlReachable(string url)
    {
        if (!Uri.IsWellFormedUriString(url, UriKind.RelativeOrAbsolute))
        {
            return false;
        }

        try
        {
            using var client = new HttpClient { Timeout = Timeout };
            using var request = new HttpRequestMessage(HttpMethod.Head, url);
            using var response = client.Send(request);
            return response.StatusCode == HttpStatusCode.OK;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or InvalidOperationException
            or NotSupportedException or UriFormatException)
        {
            return false;
        }
    }
}
