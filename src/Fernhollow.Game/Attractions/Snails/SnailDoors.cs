using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>The snail house in the town.</summary>
public sealed class SnailHouseDoor() : CityDoor(new(FeatureType.SnailHouse, "SnailHouse", 5460, 4050))
{
    public override void Open(CityButtonData building) => GameManager.OpenPopup<UISnailHouse>(new SnailHousePopUpData());
}

/// <summary>The racecourse in the town, marked once a race is over.</summary>
public sealed class SnailRaceDoor() : CityDoor(new(FeatureType.SnailRaceHouse, "SnailRaceHouse", 6950, 4020))
{
    public override bool HasNews => SubModule_Snails.Instance.IsRaceFinished();

    public override bool IsInside => GameManager.PopUpModule.IsPopupActive<UISnailrace>();

    public override void Open(CityButtonData building) => UISnailraceOverview.Open();
}
