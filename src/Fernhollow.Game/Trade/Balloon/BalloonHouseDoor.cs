/*
 * Opens the major customer's popup when the building is tapped inside a town, handing it the
 * balloon's state and the town that will later land or start it.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Trade.Balloon;

/// <summary>The balloon house in the town.</summary>
public sealed class BalloonHouseDoor() : CityDoor(new(FeatureType.BalloonHouse, "BalloonHouse", 1150, 1420))
{
    public override void Open(CityButtonData building)
    {
        if (building.FindAbove<UICity>() is { } city)
        {
            GameManager.OpenPopup<UIMajorCustomer>(new MajorCustomerPopUpData(city.BalloonIsLanded, city));
        }
    }
}
