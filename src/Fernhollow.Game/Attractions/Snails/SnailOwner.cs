using Fernhollow.Game.Core.Player;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>Snails, the race licence and the tracks' levels as rewards and needs.</summary>
internal sealed class SnailOwner : IOwner
{
    private static SubModule_Snails Module => SubModule_Snails.Instance;

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.Snail, reward => Module.AddSnail(reward.RewardId, reward.RewardAmount));
        owners.Reward(RewardType.SnailraceLicense, _ => Module.AddLicense());
        owners.Need(NeededType.Snail, need => Module.GetSnailLevel(need.Id));
        owners.Need(NeededType.RaceTrackLevel, need => Module.Races.GetValueOrDefault(need.Id));
    }
}
