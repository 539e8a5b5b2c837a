using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Mines;

/// <summary>Shows and books what a layer of a mine held.</summary>
internal static class MineRewards
{
    public static void Grant(MineFinishResponseData answer)
    {
        if (answer.Rewards is not { } found)
        {
            return;
        }

        List<RewardData> rewards =
            [.. found.Currency.Select(paid => RewardData.Of(new RewardItem(RewardType.Currency, paid.Key, paid.Value)))];
        if (found.Offer is { Length: > 0 } offerId)
        {
            rewards.Add(RewardData.Of(new RewardItem(RewardType.Offer, 0, 1) { OfferId = offerId }));
        }

        GameManager.OpenPopup<UIRewardPopup>(new RewardPopupData
        {
            HeaderText = "minereward_header".Translate(),
            DescriptionText = "minereward_description".Translate(),
            ButtonText = "minereward_button".Translate(),
            RewardData = answer.FindsPickaxe ? [.. rewards, RewardData.Of(new RewardItem(RewardType.Pickaxe, 0, 1))] : rewards,
        });
        PlayerManager.Instance.AddRewards(rewards);
    }
}
