/*
 * Measures a bystander's signed call and save while sixteen threads send costly requests to the
 * same server. Measure starts the server, lets Loads prepare the requests, and for each load takes
 * the medians first without it and then under it. The loads are functions that make a request,
 * since an HttpRequestMessage can be sent only once. The bystander uses the client inside
 * ServerBenchmarks, and the senders share another one, so their headers and connections stay
 * apart. Results are yielded as they are measured, and the server is stopped when the caller has
 * enumerated them to the end.
 */
using System.Text;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Services;
using Fernhollow.Server.Core;
using Fernhollow.Server.Guild;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>What one player's calls cost while sixteen connections of somebody else send the costliest things as fast as they can.</summary>
internal static class BystanderTargets
{
    private const int Connections = 16, Bystanders = 50, SavedCharacters = 20_000;

    /// <summary>A player notices a wait of a tenth of a second. Half of it is left to the way there and to slower machines.</summary>
    private const int LongestWait = 50;

    private static readonly TimeSpan s_measuring = TimeSpan.FromSeconds(6), s_pause = TimeSpan.FromMilliseconds(50);
    private static readonly SharedSettings s_keys = SharedSettings.Shipped;

    /// <summary>
    /// Loads takes the first entry by its index for the downloads of the texts, so it has to stay
    /// first.
    /// </summary>
    private static readonly string[] s_downloads =
    [
        $"api/project/get/{s_keys.TranslationKey}/1.0.0/en", $"api/project/{s_keys.TranslationKey}/versions",
        $"api/project/{s_keys.TranslationKey}", ApiCalls_Config.ConfigVersion, ApiCalls.Alive,
        "API/package/getBasePackages", "API/sale/getComingSales", "API/sale/getCurrentSale",
    ];

    public static IEnumerable<Result> Measure()
    {
        var server = new ServerBenchmarks();
        server.StartWithOnePlayer().Wait();
        using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = server.Http.BaseAddress };

        // One game calls every few seconds, so these are the calls of many. Without a pause they would be a flood themselves.
        Action[] calls = [() => server.SignedCall().Wait(), () => server.Save(SavedCharacters).Wait(), () => MoveOn(server.Http)];
        Sampling.InTurns(calls);

        foreach (var (what, request) in Loads(server, http))
        {
            // The medians come in the order of the calls. Only indexes 0 and 1 are reported,
            // because index 2 is the pause.
            var usual = Medians(calls);
            var loaded = Under(http, request, calls);
            yield return Wait("call", 0);
            yield return Wait("save of 20 KB", 1);

            Result Wait(string call, int index) =>
                new($"a bystander's {call} during {what}", $"{usual[index]:0.###} ms without", loaded[index], LongestWait, "ms");
        }

        server.Stop().Wait();
    }

    /// <summary>
    /// Waits, then gives the bystander another of 50 forwarded addresses, whose last number runs
    /// from 0 to 49. The old header is removed first, because Add would append a second value to
    /// it.
    /// </summary>
    private static void MoveOn(HttpClient bystander)
    {
        Thread.Sleep(s_pause);
        bystander.DefaultRequestHeaders.Remove("X-Forwarded-For");
        bystander.DefaultRequestHeaders.Add("X-Forwarded-For", $"192.0.2.{Random.Shared.Next(Bystanders)}");
    }

    /// <summary>
    /// Needs a running server, since it creates an account, a guild and newcomers there. The large
    /// bodies are built and compressed once, here, so that the senders spend their time on sending;
    /// only the small requests are put together anew each time.
    /// </summary>
    private static (string What, Func<HttpRequestMessage> Request)[] Loads(ServerBenchmarks server, HttpClient http)
    {
        var created = Wire.Read<NewUserData>(http.Send(NewAccount()).Content.ReadAsStringAsync().Result);
        var blobs = new BlobData(new() { ["Large"] = new JObject { ["Text"] = new string('x', 4_000_000) } });
        var hugeSave = ServerBenchmarks.Body(ApiCalls_Player.UpdateBlobs, blobs, (created.Id, created.Passphrase), requestId: 0);
        var (hugeBatch, largestBatch) = (Wire.Gzip($"[{Objects(1_300_000)}]"), Wire.Gzip($"[{Objects(65_000)}]"));
        var strangersLoad = Wire.Gzip($$"""{"Id":"stranger","Passphrase":"guess","Junk":{{Objects(40_000)}}}""");
        var configRequest = Wire.Gzip(Wire.Write(new LoadConfigRequestData(created.Id)));
        var (chatter, guildId) = SeatInFullGuild(server);
        var newcomers = CreateNewcomers(server);
        // Shared by the sender threads through ChatLine and Search, hence the interlocked
        // increment. The number it returns serves as the request number, and two equal ones could
        // be taken for a repeat.
        var sent = 0;
        // A load inside Served must succeed once before it counts. The others are sent whatever
        // the server answers, so a refusal is part of what they measure.
        return
        [
            ("4 MB saves", () => Post(ApiCalls_Player.UpdateBlobs.Path, hugeSave, s_keys.ApiKey)),
            ("4 MB statistics batches", () => Post("gs/batch", hugeBatch, s_keys.StatisticsKey)),
            ("the largest statistics batches that are read", () => Post("gs/batch", largestBatch, s_keys.StatisticsKey)),
            ("portal registrations from ever new addresses", Registration),
            ("requests for new accounts", NewAccount),
            ("large loads without an account", () => Post(ApiCalls.Load.Path, strangersLoad, s_keys.ApiKey)),
            ("one member's chat in a full guild", Served(ChatLine)),
            ("configuration downloads", Served(() => Post(ApiCalls_Config.Config, configRequest, s_keys.ApiKey))),
            ("downloads of every kind", Served(Download)),
            ("downloads of the texts to as many homes", Served(FromManyHomes(() => Get(s_downloads[0])))),
            ("newcomers' searches from as many homes", Served(FromManyHomes(Search))),
        ];

        // Gives 3 × count + 1 characters: Objects(2) is [{},{}], with 7, and Objects(1_300_000)
        // has 3,900,001, which makes the batch of about 4 MB.
        static string Objects(int count) => $"[{string.Join(',', Enumerable.Repeat("{}", count))}]";

        // A refusal costs next to nothing, and would measure nothing.
        Func<HttpRequestMessage> Served(Func<HttpRequestMessage> request)
        {
            // Sends one request while the loads are being prepared, and throws on a failure
            // status, which ends the run before anything is measured.
            http.Send(request()).EnsureSuccessStatusCode();
            return request;
        }

        HttpRequestMessage Download() => Get(Random.Shared.GetItems(s_downloads, 1)[0]);

        HttpRequestMessage ChatLine()
        {
            var (call, number) = (ApiCalls_Guild.GuildChatSend, Interlocked.Increment(ref sent));
            return Post(call.Path, ServerBenchmarks.Body(call, new($"Hello {number}", guildId), chatter, number), s_keys.ApiKey);
        }

        HttpRequestMessage Search()
        {
            var (call, number) = (ApiCalls.SearchUser, Interlocked.Increment(ref sent));
            // The running number goes round the 256 newcomers, so that successive searches come
            // from different accounts.
            var asker = newcomers[number % newcomers.Count];
            return Post(call.Path, ServerBenchmarks.Body(call, new("newcomer", "friend"), asker, number), s_keys.ApiKey);
        }

        // Wraps one request function in another, which adds one of 16 forwarded addresses at
        // random. The local variable is the message, not the counter outside.
        static Func<HttpRequestMessage> FromManyHomes(Func<HttpRequestMessage> request) => () =>
        {
            var sent = request();
            sent.Headers.Add("X-Forwarded-For", $"198.51.100.{Random.Shared.Next(Connections)}");
            return sent;
        };
    }

    /// <summary>
    /// 16 × 16 = 256 players. The list is built inside the transaction; a lazy sequence would
    /// create them only after it had ended.
    /// </summary>
    private static List<(string Id, string Passphrase)> CreateNewcomers(ServerBenchmarks server) => server.Server.Transact(session =>
        Enumerable.Range(0, Connections * Connections).Select(number =>
        {
            var (player, passphrase) = session.Players.Create();
            session.Players.Rename(player, $"Newcomer{number}");
            return (player.Id, passphrase);
        }).ToList());

    /// <summary>The other members have been away until their inboxes were full.</summary>
    private static ((string Id, string Passphrase) Member, string GuildId) SeatInFullGuild(ServerBenchmarks server) =>
        server.Server.Transact(session =>
        {
            var (leader, passphrase) = session.Players.Create();
            var guild = leader.Found(new() { Name = "Chatterbox", Tag = "CHAT" });
            // Adds as many slots as there are prices for more slots, so that the chat reaches a
            // guild as large as those prices provide for.
            guild.AddMemberSlots(session.Data.Config.GuildMemberIncreasePrices.Count);
            // Admits one new player in each round until the guild has no free place. The leader,
            // whose credentials are returned, is the one who chats and gets no notifications here.
            while (!guild.IsFull)
            {
                var mate = session.Players.Create().Player;
                guild.Admit(mate);
                for (var entry = 0; entry < Notifications.MostWaiting; entry++)
                {
                    mate.Notify("gifthouse", new GiftHouseNotification(1));
                }
            }

            return ((leader.Id, passphrase), guild.Id);
        });

    private static HttpRequestMessage NewAccount() => Get(ApiCalls.CreateUser);

    /// <summary>
    /// The random name doubles as the forwarded address, which makes nearly every registration
    /// appear to come from somewhere new.
    /// </summary>
    private static HttpRequestMessage Registration()
    {
        var name = $"rose{Random.Shared.Next()}";
        var form = $"action=register&username={name}&password=compost-heap&email=a@b.org&key={s_keys.PortalKey}";
        var request = Post(ApiCalls_Portal.Form, Encoding.UTF8.GetBytes(form), s_keys.ApiKey);
        request.Headers.Add("X-Forwarded-For", name);
        return request;
    }

    private static HttpRequestMessage Get(string path) => new(HttpMethod.Get, path) { Headers = { { "apiKey", s_keys.ApiKey } } };

    /// <summary>
    /// The key is a parameter because the statistics batches use another one than the remaining
    /// calls.
    /// </summary>
    private static HttpRequestMessage Post(string path, byte[] body, string key) =>
        new(HttpMethod.Post, path) { Content = new ByteArrayContent(body), Headers = { { "apiKey", key } } };

    /// <summary>
    /// Takes the medians while the senders are running, then cancels and joins them. The join
    /// matters: a sender still at work would weigh on the next load's figures without load.
    /// </summary>
    private static double[] Under(HttpClient http, Func<HttpRequestMessage> request, Action[] calls)
    {
        using var stop = new CancellationTokenSource();
        var senders = Enumerable.Range(0, Connections).Select(_ => new Thread(Send)).ToList();
        senders.ForEach(sender => sender.Start());
        var medians = Medians(calls);
        stop.Cancel();
        senders.ForEach(sender => sender.Join());
        return medians;

        void Send()
        {
            while (!stop.IsCancellationRequested)
            {
                // Waits for the answer before the next round, so at most 16 of these requests are
                // under way at once. The status isn't looked at, and the answer is disposed to
                // free its connection.
                http.Send(request()).Dispose();
            }
        }
    }

    private static double[] Medians(Action[] calls) => Array.ConvertAll(Sampling.Sample(calls, s_measuring), Sampling.Median);
}
