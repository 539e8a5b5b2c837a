using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Trade.Balloon;

/// <summary>The balloon house in the town.</summary>
public sealed class BalloonHouseDoor() : CityDoor(FeatureType.BalloonHouse)
{
    public override void Open(CityButtonData building)
    {
        if (building.FindAbove<UICity>() is { } city)
        {
            GameManager.OpenPopup<UIMajorCustomer>(new MajorCustomerPopUpData(city.BalloonIsLanded, city));
        }
    }
}
