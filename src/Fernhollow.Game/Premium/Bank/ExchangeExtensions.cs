/*
 * Lets a config row be exchanged and logged by the same two calls from any screen. They are
 * separate because the outcome of an exchange arrives later, by event.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Premium.Bank;

/// <summary>What every screen does that sells an exchange of the bank.</summary>
public static class ExchangeExtensions
{
    extension(DataCurrencyExchange row)
    {
        public void Exchange() => GameManager.SaveModule.SubModulePlayer.ExchangeCurrency(
            row.Id, row.SourceCurrency, row.Price, row.TargetCurrency, row.TargetAmount, row.Bonus);

        // A price beyond the range of int is logged as the nearest limit instead of wrapping
        // round.
        public void LogExchange() =>
            GameManager.GameStats.LoggingHandler.Log(
                1, int.CreateSaturating(row.Price), row.SourceCurrency, LogAction.Shop, LogTarget.Bank, $"{row.Id}");
    }
}
