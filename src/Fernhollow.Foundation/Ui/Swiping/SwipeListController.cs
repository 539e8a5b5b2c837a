/*
 * Turns button presses into scrolls of a swipe list, and shows the list's page as a marker over a
 * row of dots. ChangeList subscribes to the list's child count event, which only sets a flag; the
 * next late update then rebuilds the dots once, however many changes came before it. The active
 * marker is placed again on each late update, as are the button states while the list is not
 * endless, so they also follow swipes that no button started.
 */
namespace Fernhollow.Foundation.Ui.Swiping;

/// <summary>Drives the page buttons and the page dots of a swipe list.</summary>
public sealed class SwipeListController(EndlessSwipeList swipeList) : Component, ILateUpdate
{
    private bool _update = true;

    /// <summary>How far the buttons move.</summary>
    public enum SLScrollMode { Page, Item }

    public EndlessSwipeList SwipeList { get; private set; } = swipeList;

    /// <summary>Holds a node "InactivePages" with one dot in it, and a node "ActivePage".</summary>
    public Node? PageMarkers { get; init; }

    public int DotDistance { get; init; } = 50;

    public SLScrollMode ScrollMode { get; set; }

    public Button? BtnPageLeft { get; init; }

    public Button? BtnPageRight { get; init; }

    public Button? BtnPageFirst { get; init; }

    public Button? BtnPageLast { get; init; }

    public Node? BtnPageLeftContainer { get; init; }

    public Node? BtnPageRightContainer { get; init; }

    public bool RemoveInactiveButtons { get; set; } = true;

    public bool RemoveInactiveMinMaxButtons { get; set; } = true;

    public bool RemoveInactiveButtonContainers { get; set; }

    private bool ByItem => ScrollMode == SLScrollMode.Item;

    /// <summary>
    /// Drops the old subscription before taking the new one, so passing the current list again
    /// leaves exactly one. OnCreate relies on this: removing a handler that was never added has no
    /// effect.
    /// </summary>
    public void ChangeList(EndlessSwipeList list)
    {
        SwipeList.EventChildcountChanged -= OnItemsChanged;
        SwipeList = list;
        list.EventChildcountChanged += OnItemsChanged;
        UpdateController();
    }

    /// <summary>Has the dots made anew in this frame.</summary>
    public void UpdateController() => _update = true;

    public void OnMovePageLeft() => MovePage(-1);

    public void OnMovePageRight() => MovePage(1);

    public void OnMovePageFirst() => Goto(0);

    public void OnMovePageLast() => Goto((ByItem ? SwipeList.ItemCount : SwipeList.PageCount) - 1);

    /// <summary>
    /// Counts from where the list is now, not from a scroll target still ahead, since Item and Page
    /// read the current position.
    /// </summary>
    public void MovePage(int dir) => Goto(ByItem
        ? ValidateDirection(SwipeList.Item, dir, SwipeList.ItemCount)
        : ValidateDirection(SwipeList.Page, dir, SwipeList.PageCount));

    public void MoveItem(int dir) => SwipeList.GotoItem(ValidateDirection(SwipeList.Item, dir, SwipeList.ItemCount));

    /// <summary>
    /// An endless list gets the raw sum, which may be -1 or max. Otherwise page 2 of 3 with a
    /// direction of 1 stays at 2. The inner Max holds the upper limit at 0 for an empty list, as
    /// Math.Clamp throws when its limits cross.
    /// </summary>
    public int ValidateDirection(int current, int direction, int max) =>
        SwipeList.Endless ? current + direction : Math.Clamp(current + direction, 0, Math.Max(max - 1, 0));

    void ILateUpdate.LateUpdate()
    {
        // An endless list has no end at which a button should stop working, so the buttons keep
        // the state they had.
        if (!SwipeList.Endless)
        {
            RefreshButtons();
        }

        if (_update)
        {
            _update = false;
            RebuildMarkers();
        }

        Marker("ActivePage")?.Position = new Vector2(SwipeList.Page * DotDistance, 0);
    }

    protected override void OnCreate()
    {
        ChangeList(SwipeList);
        BtnPageLeft?.Clicked.Add(OnMovePageLeft);
        BtnPageRight?.Clicked.Add(OnMovePageRight);
        BtnPageFirst?.Clicked.Add(OnMovePageFirst);
        BtnPageLast?.Clicked.Add(OnMovePageLast);
    }

    /// <summary>
    /// The list's event would otherwise hold on to this controller and go on calling it.
    /// </summary>
    protected override void OnDestroy() => SwipeList.EventChildcountChanged -= OnItemsChanged;

    private static void Offer(Button? button, bool usable, bool hideOtherwise)
    {
        button?.Interactable = usable;
        button?.Active = usable || !hideOtherwise;
    }

    private void OnItemsChanged(EndlessSwipeList list) => UpdateController();

    private Node? Marker(string name) => PageMarkers?.Children.FirstOrDefault(child => child.Name == name);

    private void Goto(int target)
    {
        if (ByItem)
        {
            SwipeList.GotoItem(target);
        }
        else
        {
            SwipeList.GotoPage(target);
        }
    }

    private void RefreshButtons()
    {
        var surplus = SwipeList.ItemCount - SwipeList.ItemsPerPage;
        // With 12 items and 5 per page the surplus is 7, so by item the right button works up to
        // item 6; by page it works up to page 1 of pages 0 to 2.
        var (current, last) = ByItem ? (SwipeList.Item, surplus) : (SwipeList.Page, SwipeList.PageCount - 1);
        Offer(BtnPageLeft, current != 0, RemoveInactiveButtons);
        Offer(BtnPageRight, current < last, RemoveInactiveButtons);
        Offer(BtnPageFirst, current > 0, RemoveInactiveMinMaxButtons);
        Offer(BtnPageLast, current < last, RemoveInactiveMinMaxButtons);
        // Both containers depend on whether the items overflow one page, not on the end at which
        // the list stands.
        BtnPageLeftContainer?.Active = surplus > 0 || !RemoveInactiveButtonContainers;
        BtnPageRightContainer?.Active = surplus > 0 || !RemoveInactiveButtonContainers;
    }

    private void RebuildMarkers()
    {
        // The image found under the dots, active or not, is the template for new ones. Without it
        // nothing is built or centred.
        if (PageMarkers is null || Marker("InactivePages") is not { } dots || dots.Find<Image>(includeInactive: true) is not { } dot)
        {
            return;
        }

        for (var page = dots.Children.Count; page < SwipeList.PageCount; page++)
        {
            dots.Add(new Likeness(dot) { Position = new Vector2(page * DotDistance, 0) });
        }

        // The loop ends only because DestroyNow lowers the count at once. PageCount is at least 1,
        // so one dot is left to copy when the list grows again.
        while (dots.Children.Count > SwipeList.PageCount)
        {
            dots.Children[^1].DestroyNow();
        }

        // Shifts the row back by half its length: three pages at a distance of 50 give -50, which
        // brings the middle dot from 50 to 0.
        PageMarkers.Position = PageMarkers.Position with { X = -0.5f * DotDistance * (SwipeList.PageCount - 1) };
    }
}
