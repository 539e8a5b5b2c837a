using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Tutorial.Overlay;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>The toast that tells of a finished step, and leads to the achievements. It waits until no screen hides it.</summary>
public sealed class NewAchievementInfo : Toast
{
    private const float ToastWidth = 360;

    private static NewAchievementInfo? s_instance;

    private bool _isWaiting;

    public NewAchievementInfo() : base(ToastWidth + Gap.Large)
    {
        s_instance = this;
        Plate = Ui.Kit.Plate.CardSpecial;
        this.With(new Icon(IconSize.Small, Art.Get("HonoursAtlas/Laurels")), new Label(TextStyle.Small, "new_achievement"))
            .Wide(ToastWidth).At(Anchor.BottomRight, -Gap.Small, GameSettings.Current.Landscape ? 1090 : 236);
    }

    public static NewAchievementInfo Instance => s_instance ?? throw new InvalidOperationException("The scene has no achievement toast.");

    // It lies above the town and the park.
    private static bool IsHidden => !GameManager.PopUpModule.OpenedPopups.All(IsBelow);

    /// <summary>Slides in, unless it is on its way in, in view or on its way out.</summary>
    public void ShowAchievementHouse()
    {
        if (Active || _isWaiting)
        {
            return;
        }

        if (IsHidden)
        {
            _isWaiting = true;
            GameManager.SaveModule.AddTimeCheck(TryAgain, 1, repeat: false);
        }
        else
        {
            SlideIn(SortingOrders.Toast);
        }
    }

    protected override bool GivesWayTo(IPopup popup) => !IsBelow(popup);

    protected override void OnClicked()
    {
        if (FeatureManager.IsUnlocked(FeatureType.Achievements))
        {
            GameManager.OpenPopup<UIAchievements>();
        }
        else
        {
            GameManager.OpenPopup<UIDonation>(new DonationPopupData { Feature = FeatureType.Achievements });
        }
    }

    private static bool IsBelow(IPopup popup) => popup is UICity or UITutorialOverlay;

    private void TryAgain()
    {
        _isWaiting = false;
        if (GameManager.SaveModule.SubModulePlayer.CompletedAchievments)
        {
            ShowAchievementHouse();
        }
    }
}
