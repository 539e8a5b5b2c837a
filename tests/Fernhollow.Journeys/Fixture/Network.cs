using System.Net;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Fixture;

/// <summary>The line between game and server. Paths are written as in "api/user/load", and a rule holds for all that begin so.</summary>
public sealed class Network : DelegatingHandler
{
    private readonly List<(string Prefix, Rule Apply)> _rules = [];

    /// <summary>Stands beside the server and sees each call by its path, whatever becomes of the answer.</summary>
    public Func<string, HttpRequestMessage, Func<HttpResponseMessage>, HttpResponseMessage>? Witness { get; set; }

    /// <summary>Decides a request's answer, asking the server or not.</summary>
    public delegate HttpResponseMessage Rule(HttpRequestMessage request, Func<HttpResponseMessage> askServer);

    /// <summary>The path of every request so far.</summary>
    public List<string> Calls { get; } = [];

    /// <summary>Adds a rule, which wins over the earlier ones until <see cref="Restore"/>.</summary>
    public void Intercept(string prefix, Rule rule) => _rules.Add((prefix, rule));

    /// <summary>Answers in the server's place.</summary>
    public void Answer(string prefix, HttpStatusCode status, string json = "{}") =>
        Intercept(prefix, (_, _) => new HttpResponseMessage(status) { Content = new StringContent(json) });

    /// <summary>Refuses with an error key, as the server would.</summary>
    public void Refuse(string prefix, string error) =>
        Answer(prefix, HttpStatusCode.BadRequest, new JObject { ["Error"] = error }.ToString());

    /// <summary>Changes the server's answer on its way back.</summary>
    public void Rewrite(string prefix, Action<JObject> edit) => Intercept(prefix, (_, askServer) =>
    {
        var response = askServer();
        var json = JObject.Parse(response.Content.Unpacked());
        edit(json);
        response.Content = new StringContent(json.ToString());
        return response;
    });

    public void Restore() => _rules.Clear();

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var path = Uri.UnescapeDataString(request.RequestUri?.AbsolutePath ?? "").TrimStart('/');
        Calls.Add(path);
        var rule = _rules.FindLast(rule => path.StartsWith(rule.Prefix, StringComparison.Ordinal)).Apply;
        return Task.FromResult(rule is null ? AskServer() : rule(request, AskServer));

        HttpResponseMessage AskServer() => Witness?.Invoke(path, request, Ask) ?? Ask();
        HttpResponseMessage Ask() => Send(request, cancellationToken);
    }
}
