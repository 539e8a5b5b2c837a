/*
 * Ties the optional controls to the list in both directions. HookControls routes input: the bar
 * sets the position directly, while the buttons and the pagination start snaps. ShowOnScrollbar
 * and RefreshControls carry the list's state back to the bar and the buttons. A control that is
 * null is skipped.
 */
namespace Fernhollow.Foundation.Ui.UiLists;

// The optional scroll bar, buttons and page indicator.
public partial class ScrollListControl
{
    public ScrollBar? Scrollbar { get; init; }

    /// <summary>Hides the bar while everything fits.</summary>
    public bool AutoHideScrollbar { get; init; }

    public Button? BtnItemNext { get; init; }

    public Button? BtnItemPrevious { get; init; }

    public Button? BtnPageNext { get; init; }

    public Button? BtnPagePrevious { get; init; }

    /// <summary>Hides buttons that lead nowhere, in place of locking them.</summary>
    public bool HideInactiveButtons { get; init; }

    public ScrollListPagination? Pagination { get; init; }

    private void HookControls()
    {
        Scrollbar?.ValueChanged.Add(value => View.Position = ListUpperBound * value);
        Scrollbar?.Add(new BarGrip(this));
        Pagination?.EventPageSelected += OnPageSelected;
        Pagination?.Init(this);
        BtnItemNext?.Clicked.Add(SnapToNextItem);
        BtnItemPrevious?.Clicked.Add(SnapToPreviousItem);
        BtnPageNext?.Clicked.Add(SnapToNextPage);
        BtnPagePrevious?.Clicked.Add(SnapToPreviousPage);
    }

    private void OnPageSelected(int page)
    {
        // Choosing the current page starts no snap, and so leaves a running scroll alone.
        if (page != View.PageIndex)
        {
            SnapToPage(page);
        }
    }

    /// <summary>
    /// Sets the value without notifying, or the bar would write the position back. The bound is at
    /// least 1, so this never divides by zero.
    /// </summary>
    private void ShowOnScrollbar(float position) => Scrollbar?.SetValueWithoutNotify(position / ListUpperBound);

    private void RefreshControls()
    {
        RefreshButtons();
        if (Scrollbar is { } bar)
        {
            // A viewport of 300 on a list of 1200 gives a handle of 0.25; with nothing to scroll
            // the handle fills the bar.
            bar.HandleSize = View.GetScrollRangeLength() > 0 ? View.ViewportLength / View.GetListLength() : 1;
            bar.Active = !AutoHideScrollbar || bar.HandleSize < 1;
            // The bar keeps its axis, and only Reverse decides at which end it starts.
            bar.Direction = bar.Direction is TrackDirection.LeftToRight or TrackDirection.RightToLeft
                ? View.Reverse ? TrackDirection.RightToLeft : TrackDirection.LeftToRight
                : View.Reverse ? TrackDirection.TopToBottom : TrackDirection.BottomToTop;
        }
    }

    private void RefreshButtons()
    {
        // Without page snapping, 20 items with 6 visible keep the next button usable below index
        // 14.
        var lastShown = Snapping == SnappingMode.Page ? (View.ElementsSide + 1) / 2f : View.VisibleElements;
        Offer(BtnItemPrevious, View.ElementIndex > 0);
        Offer(BtnItemNext, Count - lastShown > View.ElementIndex);
        Offer(BtnPagePrevious, View.PageIndex > 0);
        Offer(BtnPageNext, View.PageIndex < View.TotalPageCount - 1);
    }

    private void Offer(Button? button, bool usable)
    {
        if (HideInactiveButtons)
        {
            button?.Active = usable;
        }
        else
        {
            button?.Interactable = usable;
        }
    }

    /// <summary>Holds the list still while the player holds its bar.</summary>
    private sealed class BarGrip(ScrollListControl list) : Component, IPointerDownHandler, IPointerUpHandler
    {
        /// <summary>
        /// A snap still running would overwrite the position that the bar sets.
        /// </summary>
        public void OnPointerDown(PointerEvent pointer) => list.Halt();

        public void OnPointerUp(PointerEvent pointer) => list.Run(list.Settle());
    }
}
