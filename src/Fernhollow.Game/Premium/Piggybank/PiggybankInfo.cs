using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Piggybank;

/// <summary>The bar that slides in at the window's edge while coins drop into the piggy bank, and leads to it.</summary>
// TODO(contests): AddCoins(position, amount, isContest) shows the contest's points or cashback, and leads to UIContestOverview.
public sealed class PiggybankInfo : CardButton
{
    private const float ShownSeconds = 5, SlideSeconds = 1, Travel = 360, BounceSeconds = 0.2f, BounceScale = 0.7f, DimmedAlpha = 0.5f;

    private static PiggybankInfo? s_instance;

    private readonly Icon _piggy = new(IconSize.Medium, Art.Get("IconAtlas/Feature_Piggybank"));
    private readonly ProgressBar _fill = new ProgressBar(52) { Shade = Palette.Blue }.Wide(200);
    private Routine? _stay;

    public PiggybankInfo()
    {
        (s_instance, Plate, Shift) = (this, Ui.Kit.Plate.CardPremium, new Vector2(Travel, 0));
        this.With(_piggy, _fill).Hidden().At(Anchor.TopRight, -Gap.Small, GameSettings.Current.Landscape ? -860 : -380);
    }

    public static PiggybankInfo Instance => s_instance ?? throw new InvalidOperationException("The scene has no piggy bank bar.");

    public void Initialize()
    {
        GameManager.PopUpModule.EventPopupOpened += _ => InstantMoveOut();
        InputManager.Instance.EventMouseStateChanged += SetVisibility;
        UpdateBar();
    }

    public void AddCoins(Vector2 startPosition, long amount)
    {
        Active = true;
        RebuildLayout();
        if (_stay is null)
        {
            this.ShiftTo(Vector2.Zero, SlideSeconds, Ease.OutBack);
        }

        _stay?.Stop();
        _stay = After(ShownSeconds, InstantMoveOut);
        SpawnFlyingIconsService.Instance.SpawnProducts(
            amount, SpriteService.IconOf(CurrencyIds.Premium), startPosition, _piggy.WorldCenter - Shift, OnPiggybankReached);
    }

    public void UpdateBar() => _fill.Value = (float)PiggybankManager.Instance.Coins / PiggybankManager.Instance.MaxCoins;

    public void InstantMoveOut()
    {
        if (_stay is not null)
        {
            _stay.Stop();
            _stay = null;
            this.ShiftTo(new Vector2(Travel, 0), SlideSeconds, Ease.InBack).Then(() => Active = _stay is not null);
        }
    }

    protected override void OnClicked()
    {
        if (PaymentManager.Instance.Initialized && !GameManager.PopUpModule.IsPopupActive<UIPiggybank>())
        {
            GameManager.OpenPopup<UIPiggybank>();
        }
    }

    private void SetVisibility(MouseState state) => (Alpha, BlocksHits) = state is MouseState.Normal ? (1, true) : (DimmedAlpha, false);

    private void OnPiggybankReached()
    {
        _piggy.ScaleTo(BounceScale, BounceSeconds, Ease.InQuart).Then(() => _piggy.ScaleTo(1, BounceSeconds, Ease.OutQuart));
        UpdateBar();
    }
}
