using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;

namespace Fernhollow.Game.Ui.Widgets;

/// <summary>A card that slides in at the window's right edge for some seconds. It steps back for screens, and for work in the garden.</summary>
public abstract class Toast : CardButton
{
    private const float StaySeconds = 5, SlideSeconds = 1, DimmedAlpha = 0.5f;

    private readonly Vector2 _away;
    private Tween? _stay;

    /// <param name="travel">How far outside the window it waits.</param>
    protected Toast(float travel)
    {
        Shift = _away = new Vector2(travel, 0);
        this.Hidden();
    }

    public virtual void Initialize()
    {
        GameManager.PopUpModule.EventPopupOpened += HandlePopupOpened;
        InputManager.Instance.EventMouseStateChanged += SetVisibility;
    }

    public void InstantMoveOut()
    {
        if (_stay is not null)
        {
            _stay.Stop();
            _stay = null;
            this.ShiftTo(_away, SlideSeconds, Ease.InBack).Then(() => Active = _stay is not null);
        }
    }

    /// <summary>Slides in, or stays for longer.</summary>
    /// <param name="sortingOrder">What it lies above; null for the garden's display.</param>
    protected void SlideIn(int? sortingOrder)
    {
        (SortingOrder, Active) = (sortingOrder, true);
        if (_stay is null)
        {
            this.ShiftTo(Vector2.Zero, SlideSeconds, Ease.OutBack);
        }

        _stay?.Stop();
        _stay = this.Tween(StaySeconds, _ => { }).Then(InstantMoveOut);
    }

    protected virtual bool GivesWayTo(IPopup popup) => true;

    private void HandlePopupOpened(IPopup popup)
    {
        if (GivesWayTo(popup))
        {
            // Behind the screen at once, and not across it on the way out.
            SortingOrder = null;
            InstantMoveOut();
        }
    }

    private void SetVisibility(MouseState state) => (Alpha, BlocksHits) = state is MouseState.Normal ? (1, true) : (DimmedAlpha, false);
}
