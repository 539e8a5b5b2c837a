/*
 * Collects form fields and writes them as the body of a POST request. Each field is stored as
 * bytes to send and as a JSON token to show. CreateRequest and ToString both go through Joined, so
 * the shown text has the fields in the order in which they are sent.
 */
using System.Globalization;
using System.Text;
using System.Web;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Foundation.Payment.Web;

/// <summary>A URL-encoded form, whose fields are sent by kind: numbers, texts, bytes, files.</summary>
public sealed class FormRequestBuilder : WebRequestBuilder
{
    /// <summary>
    /// Keyed by kind and name together: a number and a text may share a name, but a repeated pair
    /// makes Add throw.
    /// </summary>
    private readonly OrderedDictionary<(FieldKind Kind, string Name), (byte[] Content, JToken Shown)> _fields = [];

    public FormRequestBuilder(string host, string route) : base(HttpMethod.Post, host, route)
    {
    }

    public FormRequestBuilder(string fullRoute) : base(HttpMethod.Post, fullRoute)
    {
    }

    /// <summary>
    /// The declaration order is the sending order, so moving a member reorders the body.
    /// </summary>
    private enum FieldKind { Number, Text, Bytes, File }

    public FormRequestBuilder WithParameter(string key, int value) =>
        Add(FieldKind.Number, key, Encoding.ASCII.GetBytes(value.ToString(CultureInfo.InvariantCulture)), value);

    public FormRequestBuilder WithParameter(string key, string value, Encoding? encoding = null) =>
        Add(FieldKind.Text, key, (encoding ?? Encoding.UTF8).GetBytes(value), value);

    public FormRequestBuilder WithParameter(string key, byte[] value) => Add(FieldKind.Bytes, key, value, Convert.ToBase64String(value));

    /// <summary>Adds a file's content; a URL-encoded form has no place for its name or type.</summary>
    public FormRequestBuilder WithFile(string key, byte[] content) => Add(FieldKind.File, key, content, "STREAM");

    /// <inheritdoc cref="WithFile(string, byte[])"/>
    public FormRequestBuilder WithFile(string key, Stream content)
    {
        // Copies from the stream's current position to its end and leaves the stream open for the
        // caller.
        using var copy = new MemoryStream();
        content.CopyTo(copy);
        return WithFile(key, copy.ToArray());
    }

    public override string ToString() =>
        $"{{{Joined(',', (name, value) => $"{JsonConvert.ToString(name)}:{value.Shown.ToString(Formatting.None)}")}}}";

    /// <summary>
    /// URL encoding leaves only ASCII characters, so the conversion loses nothing. A text name of
    /// "a b" and a number coins of 5 give "coins=5&amp;name=a+b", whichever was added first.
    /// </summary>
    protected override WebRequest CreateRequest(string url) => WebRequest.Post(
        url,
        Encoding.ASCII.GetBytes(Joined('&', (name, value) => $"{HttpUtility.UrlEncode(name)}={HttpUtility.UrlEncode(value.Content)}")),
        "application/x-www-form-urlencoded");

    /// <summary>
    /// OrderBy is stable, so fields of one kind keep the order in which they were added.
    /// </summary>
    private string Joined(char separator, Func<string, (byte[] Content, JToken Shown), string> write) =>
        string.Join(separator, _fields.OrderBy(entry => entry.Key.Kind).Select(entry => write(entry.Key.Name, entry.Value)));

    private FormRequestBuilder Add(FieldKind kind, string key, byte[] content, JToken shown)
    {
        _fields.Add((kind, key), (content, shown));
        return this;
    }
}
