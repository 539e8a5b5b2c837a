using Fernhollow.Foundation.Payment;
using Fernhollow.Foundation.Payment.Configuration;
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Premium.Payment.Store;

/// <summary>The payment service of this game, whose payment server is a part of its own server.</summary>
public sealed class FernPaymentService : PaymentService
{
    private const int GameServerId = 1;

    // The account number that the device remembers may be missing or another player's, until the save game has loaded.
    public override IEnumerator<Wait> Initialize()
    {
        After(Wait.Until(() => GameManager.SaveModule.IsLoaded), () => StartRoutine(base.Initialize()));
        yield break;
    }

    protected override IPaymentConfigurationBinder CreateConfigurationBinder() => new DefaultPaymentConfigurationBinder(
        GameSettings.Current.TitleId, GameServerId, GameSettings.Current.ServerUrl, GameSettings.Current.PaymentSalt);
}
