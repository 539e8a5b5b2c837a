/*
 * Validate ties the signed-in player to the portal account behind the sent tokens, and answers
 * with a result code that separates bad tokens from the two kinds of conflict. Fetch goes the
 * other way: it finds the account by its tokens and returns the linked player's id with a
 * passphrase added for the caller. Both look accounts up through PortalAccounts, and Fetch
 * succeeds only once an account has a player.
 */
using System.Net;
using Fernhollow.Model.Services;
using Fernhollow.Server.Storage;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Services.Portal;

/// <summary>Links a player with a portal account, and hands that player to any device that has logged in there.</summary>
internal sealed class PortalLinkFeature : ServerFeature
{
    private const int Linked = 200, TokensInvalid = 401, PortalAlreadyLinked = 409, PlayerAlreadyLinked = 410;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Portal.Validate, Validate);
        routes.MapUnsigned(HttpMethod.Post, ApiCalls_Portal.Fetch.Path, Fetch);
    }

    private static ValidateResponseData Validate(Player player, PortalTokens tokens)
    {
        var accounts = new PortalAccounts(player.Session);
        if (accounts.FindByTokens(tokens) is not { } account)
        {
            return new(TokensInvalid);
        }

        // An account that this player already owns passes here and below, so repeating a
        // successful link answers 200 again.
        if (account.PlayerId is { } ownerId && ownerId != player.Id)
        {
            var owner = player.Session.Players.Known(ownerId).User;
            return new(PortalAlreadyLinked, owner.UserName, owner.Level);
        }

        if (player.User.PortalId is { } linked && linked != account.Id)
        {
            return new(PlayerAlreadyLinked);
        }

        accounts.Link(account, player);
        return new(Linked);
    }

    // The sender need not be a player, so the tokens alone say whose account is handed out.
    private static PortalFetchResponseData Fetch(Session session, Incoming request)
    {
        // The body is read as sender, as tokens and as raw JSON, from which the signed text is
        // built.
        var sender = request.Json<GeneralInformation>();
        var tokens = request.Json<PortalTokens>();
        var signature = Wire.Signature(ApiCalls_Portal.Fetch.SignedText(request.Json<JObject>()), sender.Id, sender.Passphrase);
        if (!Secrets.AreEqual(sender.Signature, signature))
        {
            throw new Refusal("invalid_signature", HttpStatusCode.Unauthorized);
        }

        // Unknown tokens and an account without a player end in the same refusal.
        var playerId = new PortalAccounts(session).FindByTokens(tokens)?.PlayerId ?? throw new Refusal("portal_not_linked");
        return new(playerId, session.Players.AddPassphrase(session.Players.Known(playerId)));
    }
}
