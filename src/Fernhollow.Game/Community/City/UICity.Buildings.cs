/*
 * Puts each building of the town into one of three states: open, collecting donations or locked.
 * CheckButtons passes every building with its door to SetupButton, which picks the state and
 * leaves the details to SetupOpen, SetupDonation or Lock. Each of these replaces the click action,
 * so the pass can be repeated whenever something changes. They also set the picture's GreyScale,
 * from which the lock and the scaffold are derived afterwards.
 */
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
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

        // The balloon copies the grey of its house, so this must wait until the loop has settled
        // that building.
        Balloon.GreyScale = Building(FeatureType.BalloonHouse).Picture.GreyScale;
    }

    private static void Lock(CityButtonData building, string reason)
    {
        building.Picture.GreyScale = true;
        building.Clicked.Set(() => building.Say(reason));
    }

    private static void SetupDonation(CityButtonData building, CityDoor door)
    {
        var level = ConfigManager.Config.DonationLevels[building.Feature][1].UnlockLevel;
        // The door's own reason goes first: if the level is too low as well, the player still
        // reads what the door says.
        if (door.DonationLockKey is not null || GameManager.User.Level < level)
        {
            Lock(building, door.DonationLockKey?.Translate() ?? DonationManager.LevelReason(level));
            return;
        }

        building.Picture.GreyScale = false;
        building.Highlight = building.Feature == DonationLessonTarget && WantsDonationLesson;
        building.Clicked.Set(() => GameManager.OpenPopup<UIDonation>(new DonationPopupData { Feature = building.Feature }));
    }

    private void SetupButton(CityButtonData building, CityDoor door)
    {
        var isUnlocked = FeatureManager.Instance.UnlockedFeatures.TryGetValue(building.Feature, out var since);
        var takesDonations = !isUnlocked && DonationManager.Instance.DonationData.ContainsKey(building.Feature);
        // A building without a donation target in the config is shown in any case; one with a
        // target has to be released first.
        building.Active = ConfigManager.Config.Donation.Values.FirstOrDefault(target => target.Feature == building.Feature) is not { } gate
            || DonationManager.IsReleased(gate);
        // A time in year 1 counts as new, for example. The first click writes the current time,
        // and the CheckButtons call that follows takes the banner down.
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
            Lock(building, door.LockKey?.Translate() ?? FeatureManager.UnlockHint(building.Feature, DonationManager.LevelReason));
        }

        // Both signs read the grey that the branch above has set, so they must come last. A
        // building that takes donations but is still below its level is grey, and so gets the lock
        // and no scaffold.
        building.LockedObject.Active = building.Picture.GreyScale;
        building.DonationSign.Active = takesDonations && !building.Picture.GreyScale;
    }

    private void SetupOpen(CityButtonData building, CityDoor door)
    {
        building.Picture.GreyScale = false;
        // With the feature's screen open, marker and bounce stay as they are, so a pass in the
        // background does not bring back what the click has cleared.
        if (!door.IsInside)
        {
            building.Marker.Active = door.HasNews;
            building.Highlight = door.IsHighlighted;
        }

        building.Clicked.Set(() =>
        {
            door.Open(building);
            // Written before CheckButtons, which reads this time to decide on the banner.
            FeatureManager.Instance.UnlockedFeatures[building.Feature] = FernDateTime.UtcNow;
            CheckButtons();
            // Cleared after CheckButtons, because that call may have just set both again from the
            // door.
            building.Marker.Active = building.Highlight = false;
        });
    }
}
