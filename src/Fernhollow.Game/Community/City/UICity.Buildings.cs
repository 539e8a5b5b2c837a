using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Quests;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.City;

// Whether a building is open, collects donations or is locked.
public sealed partial class UICity
{
    /// <summary>An unlock time up to this year means that the building has not been entered yet.</summary>
    private const int NeverYear = 2000;

    /// <summary>Decides every building and marker anew.</summary>
    public void CheckButtons()
    {
        foreach (var building in Buildings)
        {
            SetupButton(building, CityDoor.Of(building.Feature));
        }

        Balloon.GreyScale = Building(FeatureType.BalloonHouse).Picture.GreyScale;
    }

    private static string UnlockReason(FeatureType feature) => ConfigManager.Config.GetDataFeatureUnlock(feature) switch
    {
        { NeededQuest: { } id } =>
            $"{ConfigManager.Config.Quests[id].QuestLineName}<br>{"Quest_Chapter".Translate()} {QuestManager.Instance.GetQuestPosition(id) + 1}",
        { NeededLevel: { } level } => DonationManager.LevelReason(level),
        _ => "CANT UNLOCK THIS FEATURE",
    };

    private static void Lock(CityButtonData building, string reason)
    {
        building.Picture.GreyScale = true;
        building.Clicked.Set(() => building.Say(reason));
    }

    private static void SetupDonation(CityButtonData building, CityDoor door)
    {
        var level = ConfigManager.Config.DonationLevels[door.Feature][1].UnlockLevel;
        if ((door.DonationLockKey?.Translate() ?? (GameManager.User.Level < level ? DonationManager.LevelReason(level) : null)) is { } reason)
        {
            Lock(building, reason);
            return;
        }

        (building.Picture.GreyScale, building.Highlight) = (false, door.Feature == DonationLessonTarget && WantsDonationLesson);
        building.Clicked.Set(() => GameManager.OpenPopup<UIDonation>(new DonationPopupData { Feature = door.Feature }));
    }

    private void SetupButton(CityButtonData building, CityDoor door)
    {
        var isUnlocked = FeatureManager.Instance.UnlockedFeatures.TryGetValue(door.Feature, out var since);
        var takesDonations = !isUnlocked && DonationManager.Instance.DonationData.ContainsKey(door.Feature);
        building.Active = ConfigManager.Config.Donation.Values.FirstOrDefault(target => target.Feature == door.Feature) is not { } gate
            || DonationManager.IsReleased(gate);
        building.LockedObject.Active = !isUnlocked && !takesDonations;
        building.BanderoleObject.Active = isUnlocked && since.Year <= NeverYear;
        if (isUnlocked)
        {
            SetupOpen(building, door);
        }
        else if (takesDonations)
        {
            SetupDonation(building, door);
        }
        else
        {
            Lock(building, door.LockKey?.Translate() ?? UnlockReason(door.Feature));
        }

        building.DonationSign.Active = takesDonations && !building.Picture.GreyScale;
    }

    private void SetupOpen(CityButtonData building, CityDoor door)
    {
        building.Picture.GreyScale = false;
        if (!door.IsInside)
        {
            (building.Marker.Active, building.Highlight) = (door.HasNews, door.IsHighlighted);
        }

        building.Clicked.Set(() =>
        {
            door.Open(building);
            FeatureManager.Instance.UnlockedFeatures[door.Feature] = FernDateTime.UtcNow;
            CheckButtons();
            building.Marker.Active = building.Highlight = false;
        });
    }
}
