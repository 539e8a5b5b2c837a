/*
 * Teaches the donation screen in two steps: first the player picks a product, then an amount. Each
 * step has the screen allow its own kind of control and highlights one of them.
 * UIDonation.IncreaseAmount calls NextStep whenever an amount is added.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Community.Donations;

/// <summary>The player picks a product to donate, and an amount.</summary>
public sealed class TutorialPartDonation : ScreenLesson<UIDonation>
{
    protected override Action[] Steps => [StartDialog, HighlightNext];

    protected override bool Suits(UIDonation screen) => screen.DonateButton.ActiveInScene;

    protected override void EndDialog()
    {
        UICity.Shown?.OnDonationTutorialComplete();
        Say(Page("Tutorial_Donation_14_02"));
    }

    private void StartDialog()
    {
        Screen.OnTutorialActive();
        Say(Page("Tutorial_Donation_14_01", AtThisStep(PointAtChoice)));
    }

    private void PointAtChoice() => Manager.HighlightMe(Screen.ProductButton.Active ? Screen.ProductButton : Screen.PremiumPlantButton);

    private void HighlightNext()
    {
        // Without goods no amount can be raised, so the lesson points at the product again and
        // returns before OnTutorialSecondPart would free the amount buttons.
        if (!Screen.HasGoods)
        {
            // Of this there is nothing to give.
            InitializePart();
            PointAtChoice();
            return;
        }

        Screen.OnTutorialSecondPart();
        Manager.HighlightMe(Screen.AmountButtons.GetButton(0));
    }
}
