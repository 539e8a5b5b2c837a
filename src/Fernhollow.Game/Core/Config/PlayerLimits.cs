using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Core.Config;

/// <summary>A player's limits: the configured base numbers plus the slots that they have bought, counted once.</summary>
public static class PlayerLimits
{
    extension(User user)
    {
        public int TotalMaxRelationships => Base.MaxFriendsCount + user.MaxRelationships;

        public int TotalMaxContracts => Base.MaxContractCount + user.MaxContracts;

        /// <summary>Unlike the other two, the record already holds the base number.</summary>
        public int TotalMaxMarketOffers => user.MaxMarketOffers;
    }

    extension(ConfigData config)
    {
        public int MaxMarketOffer => BackendCoreModule.Module.ActualUser.TotalMaxMarketOffers;
    }

    private static ConfigData Base => SubModule_Config.Instance.ConfigData;
}
