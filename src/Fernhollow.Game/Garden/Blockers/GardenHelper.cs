using Fernhollow.Game.Garden.Fields;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Blockers;

/// <summary>The dwarf who walks in to remove a blocker.</summary>
// TODO(blockers): only what the field calls is here; there is no figure yet.
public sealed class GardenHelper : Node
{
    public event Action? EventTargetReached;

    public void StartClearField(FieldBlockedState state, Field field, bool newSpawn, bool video) => EventTargetReached?.Invoke();

    /// <summary>He has gone down the mole's hole.</summary>
    public void HideFigure() { }

    public void SpawnWeed() { }

    /// <summary>Does nothing when he is leaving already.</summary>
    public void LeaveAndDestroy() => Destroy();
}
