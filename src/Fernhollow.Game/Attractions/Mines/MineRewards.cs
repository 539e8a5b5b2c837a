/*
 * Books the finds of a finished layer and shows them in one popup. SubModule_Mine calls Grant from
 * the answer to FinishMine, before it raises OnMineFinished. Coins and the booster are booked
 * here, but the pickaxe is only shown, since the caller has already counted it.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Attractions.Mines;

/// <summary>Shows and books what a layer of a mine held.</summary>
internal static class MineRewards
{
    private static SubModule_Inventory Inventory => SubModule_Inventory.Instance;

    public static void Grant(MineFinishResponseData answer)
    {
        // Without rewards there is no popup at all.
        if (answer.Rewards is not { } found)
        {
            return;
        }

        // The same list is booked and shown, so the popup can't differ from what the player got.
        List<RewardData> coins =
            [.. found.Currency.Select(paid => RewardData.Of(new RewardItem(RewardType.Currency, paid.Key, paid.Value)))];
        PlayerManager.Instance.AddRewards(coins);
        // An empty offer counts as none, which spares the checks below a second case.
        var booster = found.Offer is { Length: > 0 } ? found.Offer : null;
        if (booster is not null)
        {
            // Must be in the inventory before the popup opens, because the popup's button uses it
            // up.
            Inventory.AddInventoryItem(InventoryItemType.Offer, booster, 1);
        }

        GameManager.OpenPopup<UIRewardPopup>(new RewardPopupData
        {
            HeaderText = "minereward_header".Translate(),
            DescriptionText = (answer.Collapsed ? "minereward_collapsed" : "minereward_description").Translate(),
            ButtonText = "minereward_button".Translate(),
            RewardData =
            [
                .. coins,
                .. booster is null ? [] : Tile(new RewardItem(RewardType.Offer, 0, 1) { OfferId = booster }),
                .. answer.FindsPickaxe ? Tile(new RewardItem(RewardType.Pickaxe, 0, 1)) : [],
            ],

            // Its chest opens once the player has seen that there is one.
            ButtonMethod = booster is null ? null : () => Inventory.Use(InventoryItemType.Offer, booster, 1),
        });
    }

    /// <summary>
    /// Wraps one find as an array, so that it can be spread into the list or replaced by an empty
    /// one.
    /// </summary>
    private static RewardData[] Tile(RewardItem find) => [RewardData.Of(find)];
}

/// <summary>Pickaxes, which the answer of a finished mine counts.</summary>
internal sealed class MineGoods : IOwner
{
    public void Claim(Owners owners) => owners.Reward(RewardType.Pickaxe, new(_ => Art.Get("MineAtlas/pickaxe")) { IsNamedByText = true });
}
