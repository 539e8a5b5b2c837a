using System.Text;

namespace Fernhollow.Foundation.Helpers;

/// <summary>Adds common fields to a table of request headers; a name that is already there is an error.</summary>
public static class WWWHeaders
{
    public static string CreateAuthorization(string userName, string password) =>
        "Basic " + Convert.ToBase64String(Encoding.ASCII.GetBytes($"{userName}:{password}"));

    extension(Dictionary<string, string> headers)
    {
        public Dictionary<string, string> AddAuthorizationHeader(string userName, string password) =>
            headers.AddHeaderField("Authorization", CreateAuthorization(userName, password));

        public Dictionary<string, string> AddCookieHeader(string cookie) => headers.AddHeaderField("Cookie", cookie);

        public Dictionary<string, string> AddHeaderField(string fieldName, string value)
        {
            headers.Add(fieldName, value);
            return headers;
        }
    }
}
