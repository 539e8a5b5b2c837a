using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.City;

// The balloon stands at its house while a major customer is there.
public sealed partial class UICity
{
    public bool BalloonIsLanded { get; private set; }

    public void StartBalloon()
    {
        if (BalloonIsLanded)
        {
            Fly();
        }
    }

    public void LandBalloon()
    {
        if (!BalloonIsLanded)
        {
            Fly();
        }
    }

    private void CheckBalloon()
    {
        if (!ActiveInScene)
        {
            return;
        }

        var house = GameManager.SubModuleCustomer;
        if (house.MajorCustomer is null && house.MajorCustomerCooldown != default && house.MajorCustomerCooldown < FernDateTime.UtcNow)
        {
            // The answer brings the customer, and lands the balloon.
            house.MajorCustomerOverview();
        }

        BalloonIsLanded &= house.MajorCustomer is not null;
        Balloon.SetPosition(BalloonIsLanded);
        if (house.MajorCustomer is not null)
        {
            LandBalloon();
        }
    }

    private void Fly()
    {
        Map.CenterOn(Building(FeatureType.BalloonHouse));
        Balloon.StartAnim(BalloonIsLanded);
        BalloonIsLanded = !BalloonIsLanded;
    }
}
