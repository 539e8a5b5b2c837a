using Fernhollow.Game.Community.City;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Piggybank;

/// <summary>The piggy bank's building in the town, which is of no use without the store's prices.</summary>
public sealed class PiggybankDoor() : CityDoor<UIPiggybank>(new(FeatureType.Piggybank, "Piggybank", 4020, 3180))
{
    public override void Open(CityButtonData building)
    {
        if (PaymentManager.Instance.Initialized)
        {
            base.Open(building);
        }
        else
        {
            building.Say("payment_not_initialized".Translate());
        }
    }
}
