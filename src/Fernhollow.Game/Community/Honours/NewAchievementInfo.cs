using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>The toast that slides in at the window's edge when a step is finished, and leads to the achievements.</summary>
public sealed class NewAchievementInfo : CardButton
{
    private const float StaySeconds = 5, SlideSeconds = 1, ToastWidth = 360, DimmedAlpha = 0.5f;

    private static readonly Vector2 s_away = new(ToastWidth + Gap.Large, 0);
    private static NewAchievementInfo? s_instance;

    private Tween? _stay;

    public NewAchievementInfo()
    {
        s_instance = this;
        Plate = Ui.Kit.Plate.CardSpecial;
        Shift = s_away;
        this.With(new Icon(IconSize.Small, Art.Get("HonoursAtlas/Laurels")), new Label(TextStyle.Small, "new_achievement"))
            .Wide(ToastWidth).Hidden().At(Anchor.BottomRight, -Gap.Small, GameSettings.Current.Landscape ? 1090 : 236);
    }

    public static NewAchievementInfo Instance => s_instance ?? throw new InvalidOperationException("The scene has no achievement toast.");

    public void Initialize()
    {
        GameManager.PopUpModule.EventPopupOpened += _ => InstantMoveOut();
        InputManager.Instance.EventMouseStateChanged += SetVisibility;
    }

    /// <summary>Slides in, unless it is on its way in, in view or on its way out.</summary>
    public void ShowAchievementHouse()
    {
        if (Active)
        {
            return;
        }

        Active = true;
        this.ShiftTo(Vector2.Zero, SlideSeconds, Ease.OutBack);

        // A tween, since that runs on while the town hides the heads-up display.
        _stay = this.Tween(StaySeconds, _ => { }).Then(InstantMoveOut);
    }

    public void InstantMoveOut()
    {
        if (_stay is not null)
        {
            _stay.Stop();
            _stay = null;
            this.ShiftTo(s_away, SlideSeconds, Ease.InBack).Then(() => Active = false);
        }
    }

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

    private void SetVisibility(MouseState state) => (Alpha, BlocksHits) = state is MouseState.Normal ? (1, true) : (DimmedAlpha, false);
}
