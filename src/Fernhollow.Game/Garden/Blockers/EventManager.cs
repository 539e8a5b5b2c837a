using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Blockers;

/// <summary>The garden events that belong to no single field.</summary>
// TODO(blockers): only what the fields call is here; the aphids' spreading, the rain and the prices are missing.
public sealed class EventManager : SaveLoadManager<EventManager>
{
    /// <summary>Whether no rain is falling.</summary>
    public static bool EventAllowed => true;

    public bool CalculateChance(int eventChance) => eventChance >= Chance.Range(0, 100);

    public EventObject SpawnEventObject(int eventId, Node parent, bool video) => parent.Add(new EventObject((GardenEvents)eventId, video));

    public GardenHelper SpawnGardenHelper(int column) => FieldsUi.Instance.HelperColumns[column].Add(new GardenHelper());

    public void CheckForAphids() { }

    public void StopSpreadAphids() { }

    public void SkipSummerRain() { }
}
