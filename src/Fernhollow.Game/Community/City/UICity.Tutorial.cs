/*
 * Limits the town to what a lesson is about. Allow switches the controls: first only the park can
 * be clicked, then only the ways back to the garden, and in the end everything. The donation
 * lesson blocks nothing and just lets its building bounce.
 */
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.City;

// What the lessons on the park and on donating do with the town.
public sealed partial class UICity
{
    private const FeatureType DonationLessonTarget = FeatureType.Market;
    private const float PointAtGardenSeconds = 2;

    /// <summary>
    /// Read by SetupDonation, so a change in the lessons shows only with the next CheckButtons. The
    /// park lesson takes precedence while it is under way.
    /// </summary>
    private static bool WantsDonationLesson =>
        TutorialManager.IsComplete(TutorialStep.Quest)
        && !TutorialManager.IsComplete(TutorialStep.Donation)
        && !TutorialManager.IsUnderWay(TutorialStep.Park);

    /// <summary>Leaves only the park to be clicked, and points at it.</summary>
    public void OnTutorialActive()
    {
        var park = Building(FeatureType.Park);
        Allow(building => building == park, toGarden: false);
        Map.CenterOn(park);
        TutorialManager.Instance.HighlightMe(park);
    }

    public void ShowToGardenButton()
    {
        Allow(_ => false, toGarden: true);
        After(PointAtGardenSeconds, () =>
        {
            // The player may have left during the two seconds, and the finger must not point at a
            // town that is closing.
            if (!IsClosing)
            {
                TutorialManager.Instance.HighlightMe(ToGardenButton);
            }
        });
    }

    public void OnTutorialComplete() => Allow(_ => true, toGarden: true);

    public void OnDonationTutorialComplete() => Building(DonationLessonTarget).Highlight = false;

    /// <summary>
    /// Does nothing if the park lesson has no entry, so opening the town and leaving it can both
    /// call this without asking first.
    /// </summary>
    private static void AdvanceParkLesson() => TutorialManager.Instance.TutorialParts.GetValueOrDefault(TutorialStep.Park)?.NextStep();

    private void Allow(Func<CityButtonData, bool> isAllowed, bool toGarden)
    {
        // The two go together because the close button works by clicking the garden button.
        ToGardenButton.Enabled = CloseButton.Enabled = toGarden;
        foreach (var building in Buildings)
        {
            building.Enabled = isAllowed(building);
        }
    }
}
