/*
 * Decides when a summer storm is worth its price and when to raise the storm level. Both moves
 * need HasRain, and a storm is bought only if enough fields gain by it.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Journeys.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Journeys.Playthrough;

// Summer storms, for rainbow coins.
internal sealed partial class Gardener
{
    private const int FieldsWorthAStorm = 10, WaitWorthAStorm = 300;

    private static bool HasRain => FeatureManager.IsUnlocked(FeatureType.Summerrain) && EventManager.EventAllowed;

    private Move? CallRain()
    {
        var price = SubModule_Garden.Instance.GetSummerStormPrice(
            Config.SummerStormBasePrice1, Config.SummerStormBasePrice2, Config.SummerStormCurrency, int.MaxValue);
        // A field counts if it needs more than 300 seconds but less than the storm's length plus
        // SecondsLeft. With 600 and 1200 the reach is 1800: a wait of 1500 counts, 200 and 2000 do
        // not.
        var reach = Config.StormSeconds(game.User.SummerStormLevel) + SecondsLeft;
        var helped = game.Fields.Select(field => field.GetRemainingProductionTime()).Count(wait => wait > WaitWorthAStorm && wait < reach);
        return HasRain && helped >= FieldsWorthAStorm && price <= game.User.Money.GetValueOrDefault(Config.SummerStormCurrency)
            ? new("storm", Storm)
            : null;
    }

    private void Storm()
    {
        game.BuyStorm("Storm for rainbow coins");
        game.WaitUntil(() => EventManager.EventAllowed);
    }

    /// <summary>
    /// Beyond the last level there is no price, and a comparison with null is false, so no move is
    /// offered.
    /// </summary>
    private Move? StrengthenRain() =>
        HasRain && Config.SummerStormLevels.GetValueOrDefault(game.User.SummerStormLevel + 1)?.Price <= SpareCoins / 3
            ? new("stronger storms", () => game.Click("Upgrade", game.OpenRainbow()))
            : null;
}
