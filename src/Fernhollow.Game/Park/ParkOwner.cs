/*
 * Registers a handler with Owners for each of four kinds of park reward. Parts and contest
 * decorations are stored in the SubModule_Park inventory first and then marked as new in
 * ParkManager, while land goes to ParkManager by id and the ranger to SubModule_Park by amount.
 */
using System.Globalization;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park;

/// <summary>What rewards bring to the park: parts, contest decorations, land and the ranger.</summary>
internal sealed class ParkOwner : IOwner
{
    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.DecorationPart, AddParts);
        owners.Reward(RewardType.ContestDecoration, AddContestDecoration);
        owners.Reward(RewardType.ParkExtension, reward => ParkManager.Instance.AddParkExtension(reward.RewardId));
        owners.Reward(RewardType.ParkRanger, reward => SubModule_Park.Instance.AddParkRanger(reward.RewardAmount));
    }

    private static void AddParts(RewardData reward)
    {
        // A reward that is not a DecorationRewardData carries no kind, so its parts count as plain
        // decorations.
        var type = (reward as DecorationRewardData)?.DecorationType ?? ParkDecorationType.decoration;
        SubModule_Park.Instance.Inventory.AddParts(reward.RewardId, type, reward.RewardAmount);
        ParkManager.Instance.AddUnseenDecorationPart(reward.RewardId, type);
    }

    private static void AddContestDecoration(RewardData reward)
    {
        // The id may come as text: OfferId "17" wins over RewardId, which is used only when
        // OfferId is null.
        var id = reward.OfferId is { } text ? int.Parse(text, CultureInfo.InvariantCulture) : reward.RewardId;
        SubModule_Park.Instance.Inventory.AddContestDecoration(id, reward.RewardAmount);
        ParkManager.Instance.AddUnseenDecoration(id, ParkDecorationType.contestdecoration);
    }
}
