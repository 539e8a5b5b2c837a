using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Trade.Goods;

/// <summary>Books the slots for offers and contracts that the shop sells.</summary>
internal sealed class TradeSlotsOwner : IOwner
{
    public void Claim(Owners owners)
    {
        owners.Upgrade(AccountUpgrades.MarketUpgrade, amount => GameManager.SubmoduleMarket.IncreaseMaxOffers(amount));
        owners.Upgrade(AccountUpgrades.ContractsUpgrade, amount => GameManager.SubModuleContract.IncreaseMaxContracts(amount));
    }
}
