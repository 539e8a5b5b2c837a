using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Game.Premium.Payment.Store;

namespace Fernhollow.Journeys.Premium;

/// <summary>What a player does in the local store.</summary>
public static class PaymentVerbs
{
    extension(Play game)
    {
        /// <summary>Agrees to the purchase that a click has just started.</summary>
        public void PayInStore() => game.ClickText("LocalStore_Buy", game.Screen<UILocalStore>());

        public void SitThroughReward()
        {
            game.Screen<UIPaymentReward>();
            game.WaitUntil(() => !game.IsOpen<UIPaymentReward>());
        }
    }
}
