using Fernhollow.Game.Core;

namespace Fernhollow.Game.Services.Reminders;

/// <summary>The player's choice of reminder for each contest or fair, kept in a save blob.</summary>
public sealed class ReminderFlags(string blobKey, string member)
{
    private Dictionary<int, bool> Flags =>
        field ??= GameManager.SaveModule.GetSavedData<Dictionary<string, Dictionary<int, bool>>>(blobKey)?.GetValueOrDefault(member) ?? [];

    /// <summary>The calendar never ends, so one that the player has not decided on counts as wanted.</summary>
    public bool IsSet(int id) => Flags.GetValueOrDefault(id, true);

    /// <param name="known">The ids of the configuration; the flags of others are dropped.</param>
    public void Set(int id, bool wanted, IEnumerable<int> known)
    {
        Flags[id] = wanted;
        Flags.Keys.Except(known).ToList().ForEach(gone => Flags.Remove(gone));
        GameManager.SaveModule.SetSaveData(blobKey, new Dictionary<string, Dictionary<int, bool>> { [member] = Flags });
    }
}
