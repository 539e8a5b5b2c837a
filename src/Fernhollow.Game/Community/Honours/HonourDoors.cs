using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>The achievements' building, which is marked while a step waits to be collected.</summary>
public sealed class AchievementsDoor() : CityDoor<UIAchievements>(new(FeatureType.Achievements, "News", 2730, 1500))
{
    public override bool HasNews => GameManager.SaveModule.SubModulePlayer.CompletedAchievments;
}

/// <summary>The player's own museum.</summary>
public sealed class MuseumDoor() : CityDoor(new(FeatureType.Showcase, "Museum", 3460, 1340))
{
    public override void Open(CityButtonData building) => GameManager.OpenPopup<UIMuseum>(new MuseumPopupData(GameManager.User.Id));
}
