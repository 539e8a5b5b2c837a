using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Game.Premium.Reminders;

/// <summary>Keeps the reminders of what runs out, and shows each in its node when one of its moments has come.</summary>
public sealed class InformationOverlaySystem : SaveLoadManager<InformationOverlaySystem>
{
    private const string BlobKey = "InformationTrigger";
    private const int CheckSeconds = 1;

    private Dictionary<string, InformationData>? _reminders;

    /// <summary>The column below the heads-up display in which the reminders appear, clear of the piggy bank's bar.</summary>
    public static Node Build()
    {
        var column = new Column { Name = "Reminders", Spacing = Gap.Small }.With(new InformationOverlaySystem());
        return GameSettings.Current.Landscape ? column.At(Anchor.TopRight, -Gap.Large, -220) : column.At(Anchor.TopLeft, Gap.Small, -350);
    }

    /// <summary>Replaces any reminder of that name. Before the game has started this does nothing.</summary>
    public void AddInformationTrigger(string identifier, InformationData data) => _reminders?[identifier] = data;

    public override void Initialize()
    {
        _reminders = GameManager.SaveModule.GetSavedData<Dictionary<string, InformationData>>(BlobKey) ?? [];
        GameManager.SaveModule.AddTimeCheck(Check, CheckSeconds, repeat: true);
    }

    public override void Save()
    {
        if (_reminders is { Count: > 0 })
        {
            GameManager.SaveModule.SetSaveData(BlobKey, _reminders);
        }
    }

    private void Check()
    {
        if (_reminders is null || !LoadingManager.Instance.GetIsFinishedLoading())
        {
            return;
        }

        foreach (var reminder in _reminders.Values)
        {
            var remaining = int.CreateSaturating((reminder.EndDate - FernDateTime.UtcNow).TotalSeconds);
            if (reminder.Fire(remaining))
            {
                Node.Add(new InformationEntry(reminder, remaining));
            }
        }
    }
}
