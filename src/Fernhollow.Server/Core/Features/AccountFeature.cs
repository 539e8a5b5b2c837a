using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Core.Features;

/// <summary>Creating, loading, saving and deleting a player, and their name and avatar.</summary>
internal sealed class AccountFeature : ServerFeature
{
    private const int LooksPerAccount = 4;
    private static readonly TimeSpan s_longestTrial = TimeSpan.FromDays(30);

    private long _lookedUpTo;

    public override void Map(Routes routes)
    {
        routes.MapUnsigned(HttpMethod.Get, ApiCalls.Alive, (_, _) => None.Value);
        routes.MapUnsigned(HttpMethod.Get, ApiCalls.CreateUser, (session, _) => Create(session), isRationed: true);
        routes.Map(ApiCalls.Load, Load);
        routes.Map(ApiCalls.DeleteUser, player => player.Session.Players.Delete(player));

        // The client keeps the tutorial's progress in its own blob, and no rule waits for this report.
        routes.Map(ApiCalls.Tutorial, _ => { });
        routes.Map(ApiCalls_Player.UpdateBlobs, SaveBlobs);
        routes.Map(ApiCalls_Player.UpdateSettings, SaveSettings);
        routes.Map(ApiCalls_Player.UpdateUserName, BuyName);
        routes.Map(ApiCalls_Player.EditAvatar, EquipAvatar);
    }

    public override void OnPlayerLoading(Player player) => player.KeepEarnedFeatures();

    public override void OnLevelUp(Player player) => player.KeepEarnedFeatures();

    private NewUserData Create(Session session)
    {
        DropSomeUnused(session);
        var (player, passphrase) = session.Players.Create();
        return new NewUserData(player.Id, passphrase, player.User.SupportKey);
    }

    /// <summary>Makes room for new accounts, a few looks at a time, where others were made and never played in earnest.</summary>
    private void DropSomeUnused(Session session)
    {
        var unnamed = session.Database.Query(
            "SELECT number, id FROM players WHERE name_key IS NULL AND number > $1 ORDER BY number LIMIT $2",
            row => (Number: row.GetInt64(0), Id: row.GetString(1)), _lookedUpTo, LooksPerAccount);
        _lookedUpTo = unnamed.LastOrDefault().Number;
        foreach (var player in unnamed.Select(account => session.Players.Known(account.Id)))
        {
            if (player.User is { Level: 1, PortalId: null } user && user.LastLogin < session.Now - s_longestTrial)
            {
                session.Players.Delete(player);
            }
        }
    }

    private static User Load(Player player)
    {
        player.Session.Features.Tell(feature => feature.OnPlayerLoading(player));

        // A copy, so that the blobs stay out of the stored record and the client learns how long it was away.
        var answer = Wire.Read<User>(Wire.Write(player.User));
        answer.Blobs = player.Blobs;
        player.User.LastLogin = player.Now;
        player.State<LastSave>().RequestId = 0;
        return answer;
    }

    private static void SaveBlobs(Player player, BlobData request)
    {
        // A retry may arrive after a later save, which it must not undo.
        var last = player.State<LastSave>();
        var (time, requestId) = player.Session.Departure;
        if (time < last.Time && requestId < last.RequestId)
        {
            return;
        }

        (last.Time, last.RequestId) = (time, requestId);
        player.Blobs.Clear();
        foreach (var (key, blob) in request.Blobs)
        {
            player.Blobs[key] = blob;
        }

        player.User.LastSave = player.Now;
    }

    private static void SaveSettings(Player player, SettingsData request)
    {
        Refuse.Unless(float.IsFinite(request.Settings.SoundVolume), Errors.InvalidRequest);
        Refuse.Unless(request.Settings.ContentTypes.Keys.All(Enum.IsDefined), Errors.InvalidRequest);
        player.User.Settings = request.Settings;
    }

    private static void BuyName(Player player, UserNameData request)
    {
        Refuse.With(PlayerNames.CheckName(request.UserName));
        Refuse.If(
            request.UserName == player.User.UserName || PlayerNames.IsOfficial(request.UserName)
            || Neighbourhood.HasNameLike(player.Session, request.UserName),
            "name_already_taken");
        player.Session.Players.Rename(player, request.UserName);
        player.Wallet.Pay(CurrencyIds.Premium, player.Config.NameChangePrice(player.User.UsernameChangeCount));
        player.User.UsernameChangeCount--;
    }

    private static GetAndEditAvatarResponseData EquipAvatar(Player player, EditAvatarRequestData request)
    {
        Refuse.Unless(player.User.AvailableAvatars.Contains(request.AvatarId), "avatar_not_owned");
        player.User.EquippedAvatar = request.AvatarId;
        return new(request.AvatarId);
    }

    /// <summary>The request that brought the stored blobs; each load starts the client's numbers again.</summary>
    private sealed class LastSave : IPlayerState
    {
        public static string Key => "last-save";

        public DateTime Time { get; set; }
        public int RequestId { get; set; }
    }
}
