using Fernhollow.Game.Core;

namespace Fernhollow.Game.Premium.Payment;

// TODO(payment): the real road of a purchase for money replaces this file; the shop uses all of its members.
public sealed partial class PaymentManager
{
    public event Action<string>? EventPaymentSuccess { add { } remove { } }
    public event Action<string>? EventPaymentFailed { add { } remove { } }
    public event Action<string>? PaymentSuccessAnimationEnded { add { } remove { } }

    public bool Initialized => false;

    /// <summary>What the store asks for a package, or null if it does not sell it.</summary>
    public StorePrice? GetStorePrice(string packageName) => null;

    public void Purchase(string packageId, string? premiumOfferId, int? gardenId = null, int? fieldId = null, bool isMonsterGarden = false) =>
        GameManager.ShowNotOpenYet();
}
