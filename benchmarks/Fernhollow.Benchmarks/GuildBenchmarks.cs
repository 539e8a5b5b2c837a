/*
 * Times a guild top list and two guild searches against a server in the same process, with 20 or
 * 2,000 guilds. FoundGuilds fills the server in one transaction and keeps the credentials of one
 * more player, who founds no guild. Post signs a request as that player and hands it directly to
 * the server, without a network. An answer other than OK throws, so a refusal can't pass for a
 * fast answer.
 */
using System.Diagnostics.CodeAnalysis;
using System.Net;
using BenchmarkDotNet.Attributes;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Core;
using Fernhollow.Server.Guild;
using Fernhollow.Server.Hosting;

namespace Fernhollow.Benchmarks;

/// <summary>Finding guilds may cost at most twice as much among 2,000 as among 20. Each answer lists equally many in both.</summary>
[SuppressMessage("Design", "CA1001", Justification = "The global clean-up disposes it.")]
public class GuildBenchmarks
{
    private readonly GameServer _server = new(new ServerOptions());
    private (string Id, string Passphrase) _player;

    [Params(20, 2_000)]
    public int GuildCount { get; set; }

    [GlobalSetup]
    public void FoundGuilds() => _player = _server.Transact(session =>
    {
        foreach (var number in Enumerable.Range(0, GuildCount))
        {
            // Guild 0 alone has the rare word in its name. The others share the common one, so
            // "garden" fits 19 names of 20, or 1,999 of 2,000.
            var name = number == 0 ? "Thistledown" : $"Garden Club {number}";
            // The remainder keeps the experience between 0 and 96: guilds 3 and 100 both get 3,
            // while among 20 guilds no two are equal.
            session.Players.Create().Player.Found(new() { Name = name, Tag = $"G{number:000}" }).AddExperience(number % 97);
        }

        var (player, passphrase) = session.Players.Create();
        player.Unlock(FeatureType.Guild);
        return (player.Id, passphrase);
    });

    [GlobalCleanup]
    public void Stop() => _server.Dispose();

    [Benchmark]
    public void TopList() => Post(ApiCalls_Guild.GuildTop, None.Value);

    [Benchmark]
    public void SearchCommonWord() => Post(ApiCalls_Guild.GuildSearch, new("garden"));

    [Benchmark]
    public void SearchRareWord() => Post(ApiCalls_Guild.GuildSearch, new("thistle"));

    private void Post<TRequest>(Call<TRequest, GuildsData> call, TRequest request)
        where TRequest : class
    {
        var body = ServerBenchmarks.Body(call, request, _player, requestId: 0);
        var reply = _server.Handle(
            new Incoming("POST", new Uri($"http://localhost/{call.Path}"), name => name == "apiKey" ? _server.Options.ApiKey : null, body));
        if (reply.Status != HttpStatusCode.OK)
        {
            throw new InvalidOperationException($"{call.Path} was refused.");
        }
    }
}
