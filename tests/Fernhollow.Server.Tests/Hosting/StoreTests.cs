/*
 * Checks what the store keeps across restarts and under bad conditions: retried and late requests,
 * a clock that ran ahead, secrets, a newer schema, damage, and parallel spending. Start opens a
 * server on the instance's one folder, so starting again after disposing of the first server plays
 * a restart. Id, passphrase and prepared bodies are carried over by hand, because a ProtocolClient
 * belongs to the server it was made for.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Server.Garden;
using Fernhollow.Server.Guild;
using Fernhollow.Server.Storage;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Hosting;

public sealed class StoreTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("fernhollow-store-");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void A_retry_takes_effect_once_even_after_later_requests_and_a_restart()
    {
        ProtocolClient player;
        byte[] exchange;
        using (var first = Start())
        {
            player = first.NewPlayer();
            player.Arrange(rich => rich.Wallet.Add(CurrencyIds.Premium, 1000));
            // The finished bytes are kept, since only the identical body counts as a retry; a
            // newly built one would be another request.
            exchange = player.Body(ApiCalls_Player.CurrencyExchange, new(1));
            ProtocolClient.Send(first.Server, ApiCalls_Player.CurrencyExchange.Path, exchange).As<None>();
            // Another request comes in between, so remembering only the last answer would not be
            // enough for the retry below.
            player.Call(ApiCalls_Player.Reward, new(1));
        }

        using var second = Start();
        player = new ProtocolClient(second.Server, player.Id, player.Passphrase);
        var before = player.StoredState();
        ProtocolClient.Send(second.Server, ApiCalls_Player.CurrencyExchange.Path, exchange).As<None>();
        Assert.Equal(before, player.StoredState());

        // A reloaded game counts its requests from zero again, which is no retry.
        second.Clock.Advance(TimeSpan.FromSeconds(1));
        player.Call(ApiCalls_Player.CurrencyExchange, new(1));
        Assert.NotEqual(before, player.StoredState());
    }

    /// <summary>
    /// Eight hours, and 370 days, which is more than a year.
    /// </summary>
    [Theory]
    [InlineData(8)]
    [InlineData(370 * 24)]
    public void A_store_from_a_time_when_the_clock_ran_ahead_is_dated_back(int hours)
    {
        const string NoDate = "2026-99-99T00:00:00Z";
        ProtocolClient player;
        DateTime protectedUntil;
        string party;
        using (var ahead = Start())
        {
            player = ahead.NewPlayer();
            // Counted from the time before the clock is moved, so this date is right and must come
            // through unchanged.
            protectedUntil = ahead.Clock.GetUtcNow().UtcDateTime.AddDays(3);
            player.Arrange(owner => owner.Gardens.Protections[FieldBlockedState.BlockedWeed] = protectedUntil);
            ahead.Clock.Advance(TimeSpan.FromHours(hours));
            player.Call(ApiCalls.Load);
            party = $"{ahead.Clock.GetUtcNow():yyyy-MM-ddTHH:mm:ssZ}";
            player.Arrange(owner =>
            {
                // This one hangs on the wrong clock: with 8 hours it is stored as 8 hours and 30
                // seconds past the true time and must come back as 30 seconds past it.
                owner.Gardens.Owned.Values.First().SettledUntil = owner.Now.AddSeconds(30);
                // The same wrong date goes into a blob and into the guild's description. In the
                // blob it is moved back; in the description it is a player's text and stays.
                // NoDate has the shape of a date but no such month, so it must be left as it is.
                owner.Blobs["Notes"] = new() { ["Text"] = NoDate, ["Shown"] = party };
                owner.Found(new() { Name = "Party", Tag = "PARTY", Description = party });
            });
        }

        using var test = Start();
        player = new ProtocolClient(test.Server, player.Id, player.Passphrase);
        player.Call(ApiCalls.Load);
        player.Read(owner =>
        {
            Assert.Equal(owner.Now.AddSeconds(30), owner.Gardens.Owned.Values.First().SettledUntil);
            Assert.Equal(NoDate, (string?)owner.Blobs["Notes"]["Text"]);
            Assert.Equal(owner.Now, ((DateTime)owner.Blobs["Notes"]["Shown"]!).ToUniversalTime());
            Assert.Equal(party, owner.OwnGuild?.Charter.Record.Description);
            Assert.Equal(protectedUntil, owner.Gardens.Protections[FieldBlockedState.BlockedWeed]);
            // Read has to return something; the checks above are what counts.
            return true;
        });
    }

    [Fact]
    public void No_secret_is_stored_in_the_clear()
    {
        string?[] secrets;
        using (var test = Start())
        {
            var (owner, receiver) = (test.NewPlayer(), test.NewPlayer());
            owner.Call(ApiCalls_Player.UpdateUserName, new("Ada"));
            var code = owner.Call(ApiCalls.GetTransferCode).TransferCode;
            secrets = [owner.Passphrase, receiver.Passphrase, code, receiver.Call(ApiCalls.TransferUser, new(code, "Ada")).Passphrase];
        }

        // The server is disposed of by now, so its files can be read whole.
        var stored = string.Concat(_folder.GetFiles().Select(file => File.ReadAllText(file.FullName)));
        // Shows that stored text can be found this way at all; otherwise the search for the
        // secrets would prove nothing.
        Assert.Contains("Ada", stored);
        Assert.All(secrets, secret => Assert.DoesNotContain(secret ?? "", stored, StringComparison.Ordinal));
    }

    [Fact]
    public void A_store_of_a_newer_server_is_left_alone()
    {
        Start().Dispose();
        using (var database = new Database(_folder.FullName))
        {
            database.Execute("UPDATE schema_versions SET version = version + 1");
        }

        Assert.Throws<InvalidDataException>(Start);
    }

    [Fact]
    public void The_store_is_the_owners_alone_and_a_damaged_page_shows_at_the_start()
    {
        const int Page = 4096;
        var path = Path.Combine(_folder.FullName, Database.FileName);
        using (var sound = Start())
        {
            // The check passes before the damage is done, so the later exception can only come
            // from the damage.
            sound.Server.CheckStore();
            Assert.All(_folder.GetFiles(), file => Assert.True(
                OperatingSystem.IsWindows() || file.UnixFileMode == (UnixFileMode.UserRead | UnixFileMode.UserWrite), file.Name));
        }

        using (var file = File.OpenWrite(path))
        {
            // The whole-number division lands on the start of a page: with 11 pages, 11 / 2 = 5
            // gives position 20,480. In a file of two pages or more this spares the first, which
            // holds SQLite's header.
            file.Position = file.Length / Page / 2 * Page;
            file.Write(new byte[Page]);
        }

        // Starting must still succeed; it is CheckStore that reports the damage.
        using var damaged = Start();
        Assert.Throws<InvalidDataException>(damaged.Server.CheckStore);
    }

    [Fact]
    public void Only_a_players_unreadable_record_shows_at_the_start()
    {
        using var test = Start();
        var player = test.NewPlayer();
        // Neither value is JSON, but Json.NET reads both back, so such a record is odd and still
        // readable.
        player.Arrange(owner => owner.Blobs["Odd"] = new() { ["A"] = JValue.CreateUndefined(), ["B"] = new JConstructor("Date", "x") });
        test.Server.CheckStore();
        Assert.Equal(2, player.Read(owner => owner.Blobs["Odd"].Count));

        // Without a closing brace no record can be parsed, though the database itself stays sound.
        test.Server.Transact(session => session.Database.Execute("UPDATE player_state SET json = replace(json, '}', char(0))"));
        Assert.Throws<InvalidDataException>(test.Server.CheckStore);
    }

    [Fact]
    public void A_late_save_does_not_undo_a_newer_one()
    {
        using var test = Start();
        var (player, save) = (test.NewPlayer(), ApiCalls_Player.UpdateBlobs);
        // The body is built before the clock moves on but sent after the newer save, like a
        // request that was held up on its way.
        var late = player.Body(save, new(new() { ["Old"] = [] }));
        test.Clock.Advance(TimeSpan.FromSeconds(1));
        player.Call(save, new(new() { ["New"] = [] }));

        ProtocolClient.Send(test.Server, save.Path, late).As<None>();

        Assert.Equal(["New"], player.Read(stored => stored.Blobs.Keys));
    }

    [Fact]
    public void Parallel_requests_cannot_spend_the_same_money_twice()
    {
        using var test = Start();
        var player = test.NewPlayer();
        player.Arrange(owner => owner.User.Money[CurrencyIds.Premium] = 3 * owner.Config.CurrencyExchange[1].Price);
        // Built one after the other beforehand, so only the sending runs in parallel.
        var bodies = Enumerable.Range(0, 12).Select(_ => player.Body(ApiCalls_Player.CurrencyExchange, new(1))).ToList();

        // The query is lazy and sends the bodies when Count runs over it. Going through it again
        // would send them all a second time.
        var answers = bodies.AsParallel().Select(body => ProtocolClient.Send(test.Server, ApiCalls_Player.CurrencyExchange.Path, body));

        // The money covers 3 of the 12 exchanges. More successes, or a balance other than 0, would
        // mean that two requests had worked from the same balance.
        Assert.Equal(3, answers.Count(answer => answer.Status == System.Net.HttpStatusCode.OK));
        Assert.Equal(0, player.User.Money[CurrencyIds.Premium]);
    }

    private TestServer Start() => new(options => options with { DataFolder = _folder.FullName });
}
