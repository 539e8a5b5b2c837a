using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Core;

/// <summary>The prices and bonuses that client and server must compute alike.</summary>
public static class Prices
{
    /// <summary>What an exchange gives; only whole hundreds earn the bonus.</summary>
    public static long WithExchangeBonus(long amount, int? percent) => amount + (amount / 100 * (percent ?? 0));

    /// <summary>What a grant of a currency gives; only coins earn the bonus, which is rounded up.</summary>
    public static long WithCoinBonus(int currency, long amount, int percent) =>
        currency == CurrencyIds.Money ? amount + (long)Math.Ceiling(amount * percent / 100d) : amount;

    extension(FernConfigData config)
    {
        /// <summary>The premium price of the next name change.</summary>
        public int NameChangePrice(int freeChangesLeft) => freeChangesLeft > 0
            ? 0
            : Math.Clamp(
                config.UsernameChangeBasePrice - (freeChangesLeft * config.UsernameChangePriceIncrease), 0, config.UsernameChangeMaxPrice);

        /// <summary>The premium price of skipping what is left of a feature's waiting time; 0 for a feature that has none.</summary>
        public int SkipPrice(FeatureType feature, int remainingSeconds)
        {
            if (config.TimeBasedPrices.Values.FirstOrDefault(row => row.Feature == feature) is not { } curve)
            {
                return 0;
            }

            var minutes = (int)MathF.Ceiling(Math.Max(remainingSeconds, 0) / 60f);
            return Math.Min(curve.MaxCap, (int)MathF.Ceiling((float)Math.Pow(minutes, curve.Constant)) - curve.PriceReduction);
        }
    }
}
