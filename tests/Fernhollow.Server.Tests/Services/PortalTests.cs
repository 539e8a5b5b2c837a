/*
 * Tests the portal's accounts and their links to players against a server held in memory by each
 * test. Form posts the fields of a web form as bytes, and Register and LogIn build on it; the
 * tokens that Register returns are then passed to the Validate and Fetch calls of a player's
 * client. Refusals arrive in two ways: the form answers with a code in its JSON, while the game's
 * calls answer with a status or a named refusal. Time passes only where a test advances the
 * server's clock.
 */
using System.Text;
using Fernhollow.Model.Services;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Tests.Services;

public sealed class PortalTests : IDisposable
{
    private const string Password = "compost-heap";

    private readonly TestServer _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Each case spoils one thing, and the code tells which. The first brings its own key ahead of
    /// the right one that Form appends.
    /// </summary>
    [Theory]
    [InlineData("action=register&username=rose&password=secret1&email=a@b.org&key=wrong", 10)]
    [InlineData("action=register&username=<b>rose&password=secret1&email=a@b.org", 12)]
    [InlineData("action=register&username=rose&password=secret1&email=nobody", 13)]
    [InlineData("action=register&username=rose&password=short&email=a@b.org", 14)]
    [InlineData("action=erase&username=rose&password=secret1", 15)]
    [InlineData("action=login&password=secret1", 100)]
    [InlineData("action=login&username=rose", 101)]
    [InlineData("action=login&username=rose&password=secret1", 102)]
    public void The_form_refuses_with_status_200_and_a_code(string form, int code) => Assert.Equal(code, (int?)Form(form)["code"]);

    [Fact]
    public void Passwords_are_salted_and_guessing_at_them_is_slowed()
    {
        Register("rose");
        Register("iris");
        // The same name in capitals counts as taken.
        Assert.Equal(11, (int?)Form($"action=register&username=ROSE&password={Password}&email=a@b.org")["code"]);
        var hashes = _test.Server.Transact(
            session => session.Database.Query("SELECT password_hash FROM portal_accounts", row => row.GetString(0)));
        // Both accounts have the same password, so without a salt the two hashes would be equal
        // and the count would be 1.
        Assert.Equal(2, hashes.Distinct().Count(hash => !hash.Contains(Password)));

        // Five wrong guesses are answered as wrong and the sixth as one too many. From then on
        // even the right password is refused, but only to this sender: another one gets in at
        // once, and this one after a minute.
        Assert.Equal([102, 102, 102, 102, 102, 103], Enumerable.Range(0, 6).Select(_ => (int?)LogIn("rose", "guess")["code"]));
        Assert.Equal(103, (int?)LogIn("rose", Password)["code"]);
        Assert.NotNull(Form($"action=login&username=rose&password={Password}", sender: "the owner")["token_secret"]);
        _test.Clock.Advance(TimeSpan.FromMinutes(1));
        Assert.NotNull(LogIn("Rose", Password)["token_secret"]);
    }

    [Fact]
    public void Guessing_at_a_transfer_code_bars_the_guesser_and_not_the_owner()
    {
        var (ada, receiver, stranger) = (_test.NewPlayer(), _test.NewPlayer(), _test.NewPlayer());
        ada.Call(ApiCalls_Player.UpdateUserName, new("Ada"));
        var code = ada.Call(ApiCalls.GetTransferCode).TransferCode;
        for (var guess = 0; guess < 5; guess++)
        {
            Assert.Equal("invalid_transfer_code", stranger.Refused(ApiCalls.TransferUser, new("guess", "Ada")));
        }

        // The sixth try is refused although its code is right. The receiver then succeeds with the
        // same code, so the failed tries have not used it up.
        Assert.Equal("too_many_tries", stranger.Refused(ApiCalls.TransferUser, new(code, "Ada")));
        Assert.Equal(ada.Id, receiver.Call(ApiCalls.TransferUser, new(code, "Ada")).UserId);
    }

    [Fact]
    public void One_portal_account_links_with_one_player_and_is_deleted_with_them()
    {
        var (ada, bert, rose) = (_test.NewPlayer(), _test.NewPlayer(), Register("rose"));
        ada.Call(ApiCalls_Player.UpdateUserName, new("Ada"));
        // The order matters, as each answer rests on the links made before: a wrong secret links
        // nothing, the first good call links, and a repeat changes nothing. Then Bert meets an
        // account that is taken, and Ada, already linked, can't take a second one.
        Assert.Equal(new(401), ada.Call(ApiCalls_Portal.Validate, rose with { Secret = "guess" }));
        Assert.Equal(new(200), ada.Call(ApiCalls_Portal.Validate, rose));
        Assert.Equal(new(200), ada.Call(ApiCalls_Portal.Validate, rose));
        Assert.Equal(new(409, "Ada", 1), bert.Call(ApiCalls_Portal.Validate, rose));
        Assert.Equal(new(410), ada.Call(ApiCalls_Portal.Validate, Register("iris")));

        ada.Call(ApiCalls.DeleteUser);
        // The code is the one for an unknown name, so the portal account went with the player.
        Assert.Equal(102, (int?)LogIn("rose", Password)["code"]);
    }

    [Fact]
    public void A_fetch_needs_fresh_tokens_and_admits_one_more_device_until_a_transfer()
    {
        var (ada, nobody, rose) = (_test.NewPlayer(), new ProtocolClient(_test.Server, "", ""), Register("rose"));
        Assert.Equal("portal_not_linked", nobody.Refused(ApiCalls_Portal.Fetch, rose));
        ada.Call(ApiCalls_Portal.Validate, rose);
        Assert.Equal("portal_not_linked", nobody.Refused(ApiCalls_Portal.Fetch, rose with { Secret = "guess" }));

        // The fetch hands out an id and a passphrase for a second client, and Ada's own client
        // goes on working beside it.
        var fetched = nobody.Call(ApiCalls_Portal.Fetch, rose);
        var second = new ProtocolClient(_test.Server, fetched.UserId ?? "", fetched.Passphrase ?? "");
        Assert.Equal(ada.Call(ApiCalls.Load).Id, second.Call(ApiCalls.Load).Id);

        // A new passphrase shuts out the second client, which still holds the one it fetched.
        ada.Arrange(player => player.Session.Players.RenewPassphrase(player));
        Assert.Equal("invalid_credentials", second.Refused(ApiCalls.Load, None.Value));
        _test.Clock.Advance(TimeSpan.FromHours(2));
        // Two hours on, the tokens that worked above get the same refusal as a wrong secret.
        Assert.Equal("portal_not_linked", nobody.Refused(ApiCalls_Portal.Fetch, rose));
    }

    private PortalTokens Register(string name) =>
        Wire.Read<PortalTokens>(Form($"action=register&username={name}&password={Password}&email=a@b.org").ToString());

    private JObject LogIn(string name, string password) => Form($"action=login&username={name}&password={password}");

    /// <summary>
    /// The fields go in unescaped, so a value must not contain characters such as &amp; that would
    /// split it. Calls that name no sender share the empty one, which is why their wrong guesses
    /// add up.
    /// </summary>
    private JObject Form(string fields, string sender = "") => ProtocolClient.Send(
        _test.Server, ApiCalls_Portal.Form, Encoding.UTF8.GetBytes($"{fields}&key={SharedSettings.Shipped.PortalKey}"), sender: sender)
        .As<JObject>();
}
