/*
 * Handles the portal's single form, which either logs in or registers. Answer checks the key and
 * the required fields, then hands over to LogIn or Register, and the result is a pair of tokens on
 * success or a FormError. Both paths compute the password hash outside Transact and use short
 * transactions around it, so LogIn has to look at the account a second time.
 */
using System.Net.Mail;
using Fernhollow.Model.Services;
using Fernhollow.Server.Storage;
using Newtonsoft.Json;

namespace Fernhollow.Server.Services.Portal;

/// <summary>The portal's form for log-in and registration. It refuses with status 200 and a numbered error, as its protocol asks.</summary>
internal sealed class PortalFormFeature : ServerFeature
{
    /// <summary>
    /// A password of 5 characters is refused and one of 6 passes. The text of InvalidPassword
    /// repeats this number, so change both together.
    /// </summary>
    private const int ShortestPassword = 6, LongestEmail = 254;

    private static readonly FormError
        BadKey = new(10, "This game is not known to the portal."),
        NameTaken = new(11, "That name is already taken."),
        InvalidName = new(12, "Please choose a name of 3 to 15 letters, digits or _."),
        InvalidEmail = new(13, "That is not an e-mail address."),
        InvalidPassword = new(14, "Please choose a password of at least 6 characters."),
        UnknownAction = new(15, "The portal did not understand the request."),
        MissingName = new(100, "Please enter a name."),
        MissingPassword = new(101, "Please enter a password."),
        WrongCredentials = new(102, "The name or the password is wrong."),
        TooManyTries = new(103, "Too many wrong tries. Please wait a few minutes.");

    /// <summary>
    /// Belongs to the feature, not to a request, so that tries add up across requests. It is used
    /// inside Transact.
    /// </summary>
    private readonly GuessLimiter _guesses = new();

    public override History History => new("PortalFormFeature", PortalAccounts.Schema, NameIndex.NormaliseKeys("portal_accounts"));

    // Hashing a password takes long on purpose, so it happens between transactions.
    public override void Map(Routes routes)
    {
        var form = new Route((server, request) => Reply.Json(Answer(server, request))) { IsRationed = true, IsSlow = true };
        routes.Add(HttpMethod.Post, ApiCalls_Portal.Form, form);
    }

    /// <summary>
    /// The first failing test decides the error, and the password is hashed after all of them have
    /// passed. TryCreate also accepts an address with a display name, so comparing the parsed
    /// address with the input refuses that form.
    /// </summary>
    private static object Register(GameServer server, string name, string password, string email) =>
        PlayerNames.CheckName(name) is not null ? InvalidName
        : email.Length > LongestEmail || !MailAddress.TryCreate(email, out var parsed) || parsed.Address != email ? InvalidEmail
        : password.Length < ShortestPassword ? InvalidPassword
        : Create(server, name, email, PasswordHash.Create(password));

    /// <summary>
    /// Lookup and insert share one transaction, so that the name is still free when the account is
    /// created. A new account gets its tokens at once, without a separate log-in.
    /// </summary>
    private static object Create(GameServer server, string name, string email, string passwordHash) => server.Transact<object>(session =>
    {
        var accounts = new PortalAccounts(session);
        return accounts.FindByName(name) is null ? accounts.IssueTokens(accounts.Create(name, email, passwordHash)) : NameTaken;
    });

    private object Answer(GameServer server, Incoming request)
    {
        var name = request.Form("username")?.Trim() ?? "";
        var password = request.Form("password") ?? "";
        // Arms are tried from top to bottom, so the guarded ones apply to any action. A wrong key
        // gives BadKey even if the name is missing too, and an unknown action is reported after
        // these checks. The name is trimmed above, but spaces in a password count.
        return request.Form("action") switch
        {
            _ when !Secrets.AreEqual(request.Form("key"), server.Options.PortalKey) => BadKey,
            _ when name.Length == 0 => MissingName,
            _ when password.Length == 0 => MissingPassword,
            "login" => LogIn(server, name, password, request.Sender),
            "register" => Register(server, name, password, request.Form("email") ?? ""),
            _ => UnknownAction,
        };
    }

    private object LogIn(GameServer server, string name, string password, string sender)
    {
        if (server.Transact(session => new PortalAccounts(session).FindByName(name)) is not { } account)
        {
            return WrongCredentials;
        }

        // Tries are counted per sender and account, so wrong guesses from one sender do not bar
        // another from the same account.
        var guesser = $"{sender} {account.Id}";
        var matches = PasswordHash.Matches(password, account.PasswordHash);
        return server.Transact<object>(session =>
        {
            // The account may have been deleted meanwhile.
            var accounts = new PortalAccounts(session);
            // Compares ids because the name may by now belong to a new account. AUTOINCREMENT does
            // not hand out a deleted account's id again, so an equal id means the same account.
            var isRight = matches && accounts.FindByName(name)?.Id == account.Id;
            // The bar is tested first, so while it lasts even the right password gets TooManyTries
            // and the try is not counted.
            return _guesses.IsBarred(guesser, session.Now) ? TooManyTries
                : _guesses.Count(guesser, session.Now, isRight) ? accounts.IssueTokens(account)
                : WrongCredentials;
        });
    }

    private sealed record FormError([property: JsonProperty("code")] int Code, [property: JsonProperty("error")] string Error);
}
