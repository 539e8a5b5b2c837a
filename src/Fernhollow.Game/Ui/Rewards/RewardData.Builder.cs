using System.Globalization;
using Fernhollow.Game.Core.Player;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Ui.Rewards;

// How a kind, an id and an amount become a record with its picture: as the kind's owner says.
public partial class RewardData
{
    /// <summary>Builds a reward as tables and server answers name it. An id that does not exist throws.</summary>
    /// <returns>Null for a kind that has no look, and for a thing that has no picture.</returns>
    public static RewardData? GetRewardData(RewardType rewardType, string id, int amount)
    {
        var look = Owners.All.LookOf(rewardType);
        var number = look.OnlyId ?? (look.IsNamedByText ? 0 : int.Parse(id, CultureInfo.InvariantCulture));
        return Build(new RewardItem(rewardType, number, amount) { OfferId = id });
    }

    /// <summary>The record of a reward that a configuration row lists.</summary>
    public static RewardData Of(RewardItem item) =>
        Build(item) ?? new(item.Type, item.Id, item.Amount, sprite: null, showInRewards: false);

    private static RewardData? Build(RewardItem item)
    {
        var look = Owners.All.LookOf(item.Type);
        if (look == RewardLook.None)
        {
            Log.Error($"RewardData not found for type: {item.Type}");
            return null;
        }

        if (look.Picture(item) is not { } picture)
        {
            Log.Warning($"{item.Type} with ID: {item.OfferId ?? $"{item.Id}"} Image not found");
            return null;
        }

        var (kind, amount, isForShow) = (look.ShownAs ?? item.Type, look.OnlyAmount ?? item.Amount, look.IsForShow(item));
        var group = item.DecorationType is ParkDecorationType.none ? look.DecorationType : item.DecorationType;
        if (group is not ParkDecorationType.none)
        {
            return new DecorationRewardData(kind, item.Id, amount, picture, group);
        }

        return look.IsNamedByText
            ? new(kind, item.OfferId ?? $"{item.Id}", amount, picture, isForShow)
            : new(kind, look.OnlyId ?? item.Id, amount, picture, isForShow);
    }
}
