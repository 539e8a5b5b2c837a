using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend;

/// <summary>A player's limits: the configuration's base numbers and the slots bought on top, each counted once.</summary>
public static class UserLimits
{
    extension(User user)
    {
        public int TotalMaxRelationships => ConfigManager.Config.MaxFriendsCount + user.MaxRelationships;
        public int TotalMaxContracts => ConfigManager.Config.MaxContractCount + user.MaxContracts;
        public int TotalMaxMarketOffers => ConfigManager.Config.MaxMarketOfferCount + user.MaxMarketOffers;
    }
}
