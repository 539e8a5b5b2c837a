/*
 * Checks the wire format from three sides: records serialised in process are compared with literal
 * JSON and signatures, requests put together by hand are sent to the test server, and real HTTP
 * requests go through a loopback host. The second test depends on the order of its calls, because
 * one account is created, changed step by step and then loaded to see what was kept. xUnit builds
 * a new instance for each test, so no accounts or clock changes carry over from one test to
 * another.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Hosting;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Hosting;

/// <summary>Pins the wire with literal texts, since client and server share their records and would drift together unnoticed.</summary>
public sealed class WireTests : IDisposable
{
    private readonly TestServer _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_body_starts_with_the_common_members_and_signs_its_own()
    {
        // DropType stays null on purpose, as the expected body must carry the member as null and
        // not leave it out.
        var payload = ApiCalls.Donate.Payload(new(Target: 11, Amount: 47, ProductId: 3, DropType: null));
        var signature = Wire.Signature(ApiCalls.Donate.SignedText(payload), "ab12", "secret");
        var common = new GeneralInformation("ab12", "secret", signature, new DateTime(2026, 5, 4, 10, 0, 0, DateTimeKind.Utc), 7, "en");

        Assert.Equal(
            """
            {"Id":"ab12","Passphrase":"secret","Signature":"1f64883cd5aea138c1dc5efa66431530","ClientDepartureTime":"2026-05-04T10:00:00Z",
            "RequestId":7,"Loca":"en","IsWebGL":false,"Target":11,"Amount":47,"ProductId":3,"DropType":null}
            """.ReplaceLineEndings(""),
            common.ToBody(payload));
        Assert.Equal("d969cfce6ee185763f609817efadd79b", Wire.Signature("", "ab12", "secret"));
    }

    [Fact]
    public void A_client_that_shares_no_code_is_understood()
    {
        var created = JObject.Parse(ProtocolClient.Send(_test.Server, "api/user/create", null).Text);
        // The counter is captured by Post and rises with each request, so the calls go out as 0,
        // 1, 2 and so on.
        var (id, passphrase, requestId) = ($"{created["Id"]}", $"{created["Passphrase"]}", 0);
        // The null for MultiLayerActive must not overwrite the setting, which is expected as true
        // after loading.
        const string Settings = """{"MusicActive":false,"SoundVolume":0.25,"MultiLayerActive":null,"ContentTypes":{"Donate":2}}""";
        // A date with an offset and a trailing zero, a "$type" member, a null and a repeated value
        // would all change if the server parsed and rewrote them. The load below expects this very
        // text.
        const string Blobs = """{"Notes":{"When":"2026-01-02T03:04:05.60+01:00","$type":"x","Gap":null,"Twice":[1,1]}}""";

        Assert.Equal(
            """{"Success":true,"Maintenance":false,"ServerTime":"2026-05-04T10:00:00Z","UtcTime":"2026-05-04T10:00:00Z"}""",
            Post("api/user/tutorial ", ""));
        // The extra members differ from IsWebGL and Id in case alone and carry other values, yet
        // the call must still succeed under the real id. The umlaut makes the signature depend on
        // UTF-8.
        Post("api/user/update/username/buy", ""","UserName":"Äda_1","IsWebgl":true,"id":5""", "\"Äda_1\"");
        Post("api/user/update/settings", $",\"Settings\":{Settings}", Settings);
        Post("api/user/update/blobs", $",\"Blobs\":{Blobs}");
        var loaded = Post("api/user/load", "");

        Assert.All(
            [
                $"\"Id\":\"{id}\"", "\"PaymentUserId\":\"1\"", "\"UserName\":\"Äda_1\"", "\"UsernameChangeCount\":0",
                "\"Money\":{\"9000\":", "\"MaxMarketOffers\":",
                "\"Level\":1,", "\"DropInventory\":{}", "\"SoundVolume\":0.25", "\"MultiLayerActive\":true",
                "\"ContentTypes\":{\"Donate\":2}", $"\"Blobs\":{Blobs}",
            ],
            member => Assert.Contains(member, loaded));
        Assert.DoesNotContain(passphrase, loaded);
        Assert.Contains("\"transferCode\":\"", Post("api/transfer/get/code", ""));
        Assert.Contains("\"notifications\":{}", Post("api/notification/load", ",\"FirstLoad\":true"));
        Assert.Contains("\"Research\":{\"1\":{\"Level\":1,\"UpgradeFinished\":null,\"Seeds\":0}", Post("api/research/overview", ""));

        // Signs without Wire.Signature, as the MD5 of the signed text followed by the passphrase,
        // in lower-case hex. Where no signed text is given, the id in its JSON quotes takes its
        // place.
        string Post(string path, string payload, string? signed = null)
        {
            var signature = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes((signed ?? $"\"{id}\"") + passphrase)));
            var answer = ProtocolClient.Send(_test.Server, path, Wire.Gzip($$"""
                {"Id":"{{id}}","Passphrase":"{{passphrase}}","Signature":"{{signature}}","ClientDepartureTime":"2026-05-04T10:00:00Z",
                "RequestId":{{requestId++}},"Loca":"en","IsWebGL":false{{payload}}}
                """));
            Assert.True(answer.Status == HttpStatusCode.OK, $"{path}: {answer.Text}");
            return answer.Text;
        }
    }

    [Fact]
    public async Task The_socket_carries_calls_pages_and_refusals_and_a_taken_port_is_chosen_anew()
    {
        // The second host is offered the port that the first still holds, so it has to settle on
        // another. Both serve the same server object.
        await using var first = await HttpHost.StartAsync(Task.FromResult(_test.Server), new LoopbackPort());
        await using var host = await HttpHost.StartAsync(Task.FromResult(_test.Server), new LoopbackPort(first.Address.Port));
        // Without this a proxy set on the machine could catch the loopback requests.
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = host.Address };
        http.DefaultRequestHeaders.Add("apiKey", SharedSettings.Shipped.ApiKey);
        var player = _test.NewPlayer();

        Assert.NotEqual(first.Address, host.Address);
        Assert.Equal(HttpStatusCode.OK, (await Post("api/user/tutorial%20", player.Body(ApiCalls.Tutorial, None.Value))).StatusCode);
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, (await Post("api/user/load", new byte[2 * Incoming.MaxBodyBytes])).StatusCode);
        var writer = _test.NewPlayer();
        // The report needs the id of a real message, so the writer sends one to the player and the
        // id is read from the player's side.
        var messageId = player.Read(reader =>
        {
            var sender = reader.Session.Players.Known(writer.Id);
            sender.SendMessage(reader, "Weeds to you!");
            return reader.MessagesWith(sender)[0].Id;
        });
        var report = await Post(ApiCalls.ReportContent.Path, player.Body(ApiCalls.ReportContent, new("conversation", messageId, "EN")));
        var link = Wire.Read<ReportContentResponseData>(await report.Content.ReadAsStringAsync()).Link;
        // GetStringAsync throws on an error status, so each page must both load and hold a
        // heading.
        foreach (var page in Pages.All.Append($"{Pages.Support}en/index.php?lang=en").Append(link))
        {
            Assert.Contains("<h1>", await http.GetStringAsync(page));
        }

        Task<HttpResponseMessage> Post(string path, byte[] body) => http.PostAsync(path, new ByteArrayContent(body));
    }
}
