using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Garden;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The contest garden, as it is while no contest runs.</summary>
// TODO(contests): the calls, a FieldActionQueue, and the event OnContestGardenLoad.
public sealed class SubModule_Contest : SubModule<SubModule_Contest>
{
    public ContestGarden? ActualGarden => null;

    public void AddFieldAction(FieldActionType type, int fieldId, int contestId) { }

    public void SendFieldBulks() { }

    protected override void OnRegister()
    {
        GardenManager.Instance.AddKind(new ContestGardens(this));
        Initialized = true;
    }
}
