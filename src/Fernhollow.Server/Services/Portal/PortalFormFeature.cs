using System.Net.Mail;
using Fernhollow.Model.Services;
using Fernhollow.Server.Storage;
using Newtonsoft.Json;

namespace Fernhollow.Server.Services.Portal;

/// <summary>The portal's form for log-in and registration. It refuses with status 200 and a numbered error, as its protocol asks.</summary>
internal sealed class PortalFormFeature : ServerFeature
{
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

    private readonly GuessLimiter _guesses = new();

    public override History History => new("PortalFormFeature", PortalAccounts.Schema);

    public override void Map(Routes routes) =>
        routes.MapPlain(HttpMethod.Post, ApiCalls_Portal.Form, (session, request) => Reply.Json(Answer(session, request)));

    private static object Register(PortalAccounts accounts, string name, string password, string email) =>
        PlayerNames.CheckName(name) is not null ? InvalidName
        : email.Length > LongestEmail || !MailAddress.TryCreate(email, out var parsed) || parsed.Address != email ? InvalidEmail
        : password.Length < ShortestPassword ? InvalidPassword
        : accounts.FindByName(name) is not null ? NameTaken
        : accounts.IssueTokens(accounts.Create(name, email, password));

    private object Answer(Session session, Incoming request)
    {
        var accounts = new PortalAccounts(session);
        var (name, password) = (request.Form("username")?.Trim() ?? "", request.Form("password") ?? "");
        return request.Form("action") switch
        {
            _ when !Secrets.AreEqual(request.Form("key"), session.Options.PortalKey) => BadKey,
            _ when name.Length == 0 => MissingName,
            _ when password.Length == 0 => MissingPassword,
            "login" => LogIn(accounts, name, password, session.Now),
            "register" => Register(accounts, name, password, request.Form("email") ?? ""),
            _ => UnknownAction,
        };
    }

    private object LogIn(PortalAccounts accounts, string name, string password, DateTime now) =>
        accounts.FindByName(name) is not { } account ? WrongCredentials
        : _guesses.IsBarred($"{account.Id}", now) ? TooManyTries
        : _guesses.Count($"{account.Id}", now, PasswordHash.Matches(password, account.PasswordHash)) ? accounts.IssueTokens(account)
        : WrongCredentials;

    private sealed record FormError([property: JsonProperty("code")] int Code, [property: JsonProperty("error")] string Error);
}
