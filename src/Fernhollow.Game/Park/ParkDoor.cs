/*
 * Connects the park's building in town to ParkManager: a click changes to the first park, and news
 * comes from the park module.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Player;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park;

/// <summary>The town's way into the player's first park.</summary>
public sealed class ParkDoor() : CityDoor(new(FeatureType.Park, "Park", 5520, 2280))
{
    public override bool HasNews => SubModule_Park.Instance.ShowNotificationMarker;

    public override void Open(CityButtonData building) => ParkManager.Instance.ChangePark(ParkRules.FirstPark);

    /// <summary>
    /// While the feature is locked, the marker stays off and unseen parts are not even looked up.
    /// </summary>
    public override void OnCityOpened(UICity city) =>
        city.PuzzleMarker.Active = FeatureManager.IsUnlocked(Feature) && ParkManager.Instance.IsDecorationPartUnseen();
}
