/*
 * Ties two account upgrades, for market offers and for contracts, to an icon and to the submodule
 * call that raises the limit. The lambdas put off both the icon lookup and the access to Instance
 * until they are invoked.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Trade.Goods;

/// <summary>Books the slots for offers and contracts that the shop sells.</summary>
internal sealed class TradeSlotGoods : IOwner
{
    public void Claim(Owners owners)
    {
        owners.Upgrade(
            AccountUpgrades.MarketUpgrade,
            () => Art.Get("MainElementsAtlas/Icon_Mehr_Marktangebots_Slots"),
            amount => Submodule_Market.Instance.IncreaseMaxOffers(amount));
        owners.Upgrade(
            AccountUpgrades.ContractsUpgrade,
            () => Art.Get("MainElementsAtlas/Icon_Mehr_Vertragslots"),
            amount => SubModule_Contract.Instance.IncreaseMaxContracts(amount));
    }
}
