/*
 * Serves the list of promoted games and credits premium currency for reported installations. One
 * GET path does both, and its "mode" query chooses between List and Register. Register passes the
 * installations of a batch through Reward, which checks the hash, the game and the player, and
 * sends them back with their Status set. PromotionState remembers on the player which games have
 * been paid for.
 */
using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Server.Content;
using Fernhollow.Server.Premium.Payment;
using Fernhollow.Server.Storage;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Services;

/// <summary>Lists the games of the data file "PromotedApps", and rewards each player once for installing one.</summary>
internal sealed class CrossPromotionFeature : ServerFeature
{
    private const string FileName = "PromotedApps", ApiPath = "api/crosspromo", Notice = "crosspromo";
    /// <summary>
    /// A batch of 21 is refused as a whole, before any of its installations is rewarded.
    /// </summary>
    private const int LargestBatch = 20;

    public override void Map(Routes routes)
    {
        routes.MapPlain(
            HttpMethod.Get, $"{ApiPath}/endpoint", (session, _) => Reply.Json(new { endpoint = new Uri(session.BaseUrl, ApiPath) }));
        routes.MapPlain(HttpMethod.Get, ApiPath, (session, request) =>
            request.Query("mode") is "registerinstallbatch" ? Register(session, request) : List(session));
    }

    public override void OnPlayerLoading(Player player) => player.NoteLoaded(Notice);

    private static List<PromotedApp> Apps(Session session) => session.Data.Read<List<PromotedApp>>(FileName);

    /// <summary>
    /// The member names are the field names of the protocol, so renaming one changes the answer.
    /// The currency id is sent as text, hence the interpolation.
    /// </summary>
    private static Reply List(Session session) => Reply.Json(Apps(session).Select(app => new
    {
        id = app.Id,
        crosspromotion_active = true,
        crosspromotion_reward = app.Reward,
        crosspromotion_currency = $"{CurrencyIds.Premium}",
        crosspromotion_pinned = app.Pinned,
        header = app.Header,
        text = app.Text,
        link_url = app.Url,
        identifier = app.Identifier,
    }));

    /// <summary>
    /// The answer repeats the installations in their order with nothing changed but Status. A
    /// Status sent by the client is overwritten.
    /// </summary>
    private static Reply Register(Session session, Incoming request)
    {
        var batch = RequestJson.Bind<Batch>(RequestJson.Parse<JToken>(request.Query("batch") ?? ""));
        Refuse.If(batch.Data.Length > LargestBatch, Errors.InvalidRequest);
        return Reply.Json(new Batch([.. batch.Data.Select(installation => installation with { Status = Reward(session, installation) })]));
    }

    /// <summary>
    /// True means that the installation is accepted, not that it was paid this time: a game already
    /// rewarded also gives true.
    /// </summary>
    private static bool Reward(Session session, Installation installation)
    {
        // The tests run from left to right, so neither the game nor the player is looked up unless
        // the hash matches.
        if (!IsHashed(installation, session.Options.CrossPromotionSecret)
            || Apps(session).Find(app => app.Id == installation.TargetGameId) is not { } app
            || Checkout.FindPayer(session, installation.UserId) is not { } player)
        {
            return false;
        }

        // Add returns false if the id is already in the set. With a reward of 50, the first report
        // adds 50 and a notice, and a later one adds neither.
        if (player.State<PromotionState>().Rewarded.Add(app.Id))
        {
            player.Wallet.Add(CurrencyIds.Premium, app.Reward);
            player.Notify(Notice, new CrosspromoNotificationData(app.Reward));
        }

        return true;
    }

    /// <summary>
    /// Hashes user, game, target game and secret without separators. For user "u1", game 3 and
    /// target 7 the text is "u137" followed by the secret. The result is lower-case hex.
    /// </summary>
    [SuppressMessage("Security", "CA5350", Justification = "The protocol fixes the digest.")]
    private static bool IsHashed(Installation given, string secret) => Secrets.AreEqual(
        given.Hash,
        Convert.ToHexStringLower(SHA1.HashData(Encoding.ASCII.GetBytes($"{given.UserId}{given.GameId}{given.TargetGameId}{secret}"))));

    /// <summary>
    /// An entry that leaves out Reward is worth 0, and one that leaves out Pinned is not pinned.
    /// </summary>
    [ServerFile(FileName, IsList = true)]
    internal sealed record PromotedApp(
        int Id, string Identifier, string Header, string Text, string Url, int Reward = 0, bool Pinned = false);

    private sealed record Batch(Installation[] Data);

    /// <summary>
    /// Serves as both request and answer, so TriesToRegister is merely handed back.
    /// </summary>
    private sealed record Installation(
        int GameId, int TargetGameId, string UserId, string Hash, int TriesToRegister = 0, bool Status = false);
}

/// <summary>The promoted games for which a player has had the reward.</summary>
internal sealed class PromotionState : IPlayerState
{
    public static string Key => "promotions";

    /// <summary>
    /// Holds the ids from the data file. If an id is given to another game there, players who have
    /// it in this set get no reward for the new one.
    /// </summary>
    public HashSet<int> Rewarded { get; init; } = [];
}
