using Fernhollow.Foundation.AccountDeletion;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Statistics.Queue;
using Fernhollow.Game.Core;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.Deletion;

/// <summary>Deletes the player on the server, and then all that the game keeps on this device.</summary>
public sealed class FernUserAccountDeletionService : UserAccountDeletionService
{
    protected override void ForceCustomDeletion() =>
        GameManager.SaveModule.Post(ApiCalls.DeleteUser, None.Value, _ => HandleUserDelete(), _ => DeletionFailed());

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
