using Fernhollow.Foundation.AccountDeletion;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Statistics.Queue;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Deletion;

/// <summary>Deletes the player on the server, and then all that the game keeps on this device.</summary>
public sealed class FernUserAccountDeletionService : UserAccountDeletionService
{
    /// <summary>The stored setting which tells that this device asked to delete the player, who may since be gone.</summary>
    public static string AskedKey(string playerId) => "AccountDeletion_" + playerId;

    protected override void ForceCustomDeletion()
    {
        Application.Settings.Set(AskedKey(GameManager.User.Id), "true");
        GameManager.SaveModule.Post(ApiCalls.DeleteUser, None.Value, _ => HandleUserDelete(), HandleUserDeleteFail);
    }

    private void HandleUserDeleteFail(string error)
    {
        // The answer to an earlier try was lost, and that try did it: the error screen offers a new account.
        if (error != BackendErrors.InvalidCredentials)
        {
            DeletionFailed();
        }
    }

    private void HandleUserDelete()
    {
        DeletionSuccess();

        // The game runs on behind the pop-up until its window is closed, and must neither call nor save any more.
        var backend = GameManager.SaveModule;
        backend.Dispose();
        ServiceManager.GetService<SerializationService>().AutoSaving = false;
        Scene.Find<GameStatsHandler>()?.Destroy();
        backend.DeleteSaveGame(deletePlayerPrefs: true);

        // For what a feature still writes to its own cache until then.
        WhenDestroyed(() => backend.DeleteSaveGame(deletePlayerPrefs: true));
    }
}
