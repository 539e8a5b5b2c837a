using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Player;

// Rewards and requirements go to their owners.
public sealed partial class PlayerManager
{
    public void AddReward(RewardData reward) => Owners.All.Book(reward.Item);

    /// <summary>Takes away what was handed in. Requirements that are only conditions, such as a level, cost nothing.</summary>
    public void RemoveNeeded(IEnumerable<NeededData> needs)
    {
        foreach (var need in needs)
        {
            if (!Owners.All.Take(need.Item)
                && need.NeededType is not (NeededType.Customer or NeededType.MonsterPlant or NeededType.SingingDwarf))
            {
                Log.Info($"Need {need.NeededType} not found");
            }
        }
    }
}
