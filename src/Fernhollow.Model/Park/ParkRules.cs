using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Model.Park;

/// <summary>The park's prices, limits and levels, which game and server must compute alike.</summary>
public static class ParkRules
{
    /// <summary>The park that every player has, and the decoration that its lesson places.</summary>
    public const int FirstPark = 1, FirstDecoration = 1;

    /// <summary>The notifications of a friend who has picked up coins in the player's park: in person, or on a round of all.</summary>
    public const string VisitNotification = "parkVisit", CollectedCoins = "collected_coins", PendingEarnings = "parkVisit_pending_earnings";

    extension(FernConfigData config)
    {
        public DataParkPopularity PopularityLevel(float totalPopularity) =>
            config.ParkPopularity.Values.LastOrDefault(level => totalPopularity >= level.Popularity) ?? config.ParkPopularity[1];

        /// <summary>The step that would raise an item's buy limit further, if there is one.</summary>
        public DataParkLimitIncrease? NextLimitStep(ParkInventoryItem item) =>
            config.ParkDecorationLimitIncrease.GetValueOrDefault((item.LimitIncreaseConfigId ?? 0) + 1);

        /// <summary>The tickets that stand in for the parts which a whole piece still lacks.</summary>
        public int CompletionPrice(DataParkDecoration decoration, int partsHeld) =>
            decoration.MetaCurrencyAmountComplete * Math.Max(0, config.DecorationPartAmount - partsHeld);
    }

    extension(ITwoPrices offer)
    {
        /// <summary>Null if it is not sold for that currency.</summary>
        public int? PriceIn(int currency) =>
            currency == offer.Currency ? offer.CurrencyAmount : currency == offer.HardCurrency ? offer.HardCurrencyAmount : null;
    }

    extension(DataParkDecoration decoration)
    {
        public bool IsTile => decoration.ObjectType is ParkObjectType.Tile or ParkObjectType.RuleTile or ParkObjectType.AnimatedTile;

        /// <summary>How many may be bought in all; 0 for no limit.</summary>
        public int BuyLimit(ParkInventoryItem item) => decoration.BasicMaxShopAmount + item.LimitIncrease;
    }
}
