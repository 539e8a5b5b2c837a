using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Community.Donations;

/// <summary>The player picks a product to donate, and an amount.</summary>
public sealed class TutorialPartDonation : BaseTutorialPart
{
    protected override Action[] Steps => [StartDialog, HighlightNext];

    private static UIDonation? Screen => GameManager.PopUpModule.GetPopupOfType<UIDonation>();

    public override void CompletePart()
    {
        base.CompletePart();
        UICity.Shown?.OnDonationTutorialComplete();
        Screen?.OnTutorialComplete();
        Say(Page("Tutorial_Donation_14_02"));
    }

    protected override bool CanStart() => Screen is { IsClosing: false };

    private static void HighlightNext()
    {
        if (Screen is { } screen)
        {
            screen.OnTutorialSecondPart();
            Manager.HighlightMe(screen.AmountButtons.GetButton(0));
        }
    }

    private void StartDialog()
    {
        if (Screen is { } screen)
        {
            screen.OnTutorialActive();
            Say(Page("Tutorial_Donation_14_01", AtThisStep(() =>
                Manager.HighlightMe(screen.ProductButton.Active ? screen.ProductButton : screen.PremiumPlantButton))));
        }
    }
}
