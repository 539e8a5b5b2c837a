namespace Fernhollow.Foundation.Ui.Swiping;

/// <summary>The axis that a swipe list moves along.</summary>
public enum ScrollAllignment { Horizontal, Vertical }

/// <summary>Whether items follow each other rightwards and downwards, or the other way.</summary>
public enum ScrollDirection { Forward, Backwards }

/// <summary>What a swipe list comes to rest on.</summary>
public enum SnapMode { NoSnap, Item, Page }

/// <summary>Shows a window of its children, which the player swipes through, to the ends or round and round.</summary>
/// <remarks>
/// Positions count items: at 2.5 the visible area begins in the middle of the third one. Nothing else takes up positions. The gap
/// between two pages (<see cref="PagePadding"/>) is passed along with the last item before it, whose step is that much longer, and
/// <see cref="ContentPadding"/> only moves the last resting place on. A list that snaps to pages counts its last page as a full one, and
/// every list fills at least one: that padded count is the length of a lap, and the whole of which <see cref="ScrollPosition"/> is a share.
/// The items must be anchored in the middle of <see cref="Content"/>.
/// </remarks>
public partial class EndlessSwipeList : Node, IScrollable, IUpdate
{
    private readonly List<Node> _items = [];
    private List<Node> _lastItems = [], _window = [];
    private int _paddedItemCount, _pageCount;
    private float _lastWidth;
    private bool _isInitialized, _childrenChanged, _pageBreak, _forceUpdate;

    public EndlessSwipeList()
    {
        Content = this;
        HitTarget = true;
    }

    public event Action? EventAutoScrollFinished;

    public event Action? EventPageChanged;

    public event Action? EventItemChanged;

    public event Action<EndlessSwipeList>? EventChildcountChanged;

    /// <summary>The parent of the items: the list itself, or a node inside it.</summary>
    public Node Content { get; init; }

    /// <summary>The visible area. By default it is the content or the list, whichever clips its children.</summary>
    public Node? Mask { get; set; }

    public ScrollAllignment Allignment { get; init; }

    public ScrollDirection Direction { get; init; }

    public Vector2 Cellsize
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = new(250);

    public float PagePadding { get; init; }

    /// <summary>Extra length after the last item.</summary>
    public float ContentPadding { get; init; }

    /// <summary>Follows the visible length when that changes, unless <see cref="AutoSize"/> is on.</summary>
    public int ItemsPerPage { get; set => field = Math.Max(1, value); } = 5;

    public SnapMode SnapMode { get; set; }

    public bool Endless { get; set; }

    /// <summary>Makes the visible area one page long.</summary>
    public bool AutoSize { get; init; }

    /// <summary>With <see cref="AutoSize"/>, shortens the visible area when the items do not fill a page.</summary>
    public bool AutoShrink { get; init; }

    /// <summary>The target as a share of the whole list. Moving it by more than half an item scrolls there.</summary>
    public float ScrollPosition { get; set; }

    public int ItemCount => _items.Count;

    public int PageCount => Math.Max(1, _pageCount);

    public int Item => (int)MathF.Round(_position);

    public int Page
    {
        get
        {
            var middle = _position + ItemsPerPage / 2f;
            return (int)((Wraps ? Wrapped(middle) : Math.Clamp(middle, 0, Math.Max(_paddedItemCount - 1, 0))) / ItemsPerPage);
        }
    }

    /// <summary>A cell's length along the list.</summary>
    public float CellWidth => Axis.Of(Cellsize);

    public float CellHeight => Axis.Across.Of(Cellsize);

    /// <summary>The visible length along the list.</summary>
    public float ListWidth => Axis.Of((Mask ?? Content).Size);

    private Axis Axis => Allignment == ScrollAllignment.Horizontal ? Axis.Horizontal : Axis.Vertical;

    private int Sign => Axis == Axis.Horizontal == (Direction == ScrollDirection.Forward) ? 1 : -1;

    private bool Wraps => Endless && ItemCount > ItemsPerPage;

    /// <summary>Takes in items that were added, removed or reordered.</summary>
    public void UpdateList()
    {
        _forceUpdate = true;
        Refresh();
    }

    void IUpdate.Update()
    {
        var (page, item) = (Page, Item);
        if (_childrenChanged || Content.Children.Count != ItemCount || (ItemCount > 0 && Content.Children[0] != _items[0]))
        {
            Refresh();
        }

        if (ItemCount == 0)
        {
            return;
        }

        FollowWidth();
        Move();
        _pageBreak = ((int)_position % ItemsPerPage + ItemsPerPage) % ItemsPerPage == ItemsPerPage - 1;
        UpdateElementPosition();
        ScrollPosition = _desiredPosition / _paddedItemCount;
        if (Page != page)
        {
            EventPageChanged?.Invoke();
        }

        if (Item != item)
        {
            EventItemChanged?.Invoke();
        }
    }

    protected override void OnCreate()
    {
        ClipsChildren |= AutoSize && Mask is null && !Content.ClipsChildren;
        Mask ??= Content.ClipsChildren ? Content : ClipsChildren ? this : null;
        _lastWidth = ListWidth;
        _isInitialized = true;
        ItemsChanged();
        UpdateSize();
    }

    protected override void OnChildrenChanged() => _childrenChanged = true;

    private float Wrapped(float position) => (position % _paddedItemCount + _paddedItemCount) % _paddedItemCount;

    private void Refresh()
    {
        if (_isInitialized)
        {
            ItemsChanged();
            UpdateSize();
            UpdateElementPosition();

            // A list in the player's hand, or gliding out of it, snaps by itself in the end.
            if (_motion is Motion.Resting or Motion.Scrolling)
            {
                Snap();
            }
        }
    }

    private void FollowWidth()
    {
        if (!AutoSize && ListWidth != _lastWidth)
        {
            _lastWidth = ListWidth;
            ItemsPerPage = (int)(ListWidth / CellWidth) + 1;
            Refresh();
        }
    }

    private void ItemsChanged()
    {
        _items.Clear();
        _items.AddRange(Content.Children);
        _items.ForEach(item => item.Active &= _lastItems.Contains(item));
        _childrenChanged = false;

        var previous = _paddedItemCount;
        _pageCount = (ItemCount + ItemsPerPage - 1) / ItemsPerPage;
        _paddedItemCount = Math.Max(SnapMode == SnapMode.Page ? _pageCount * ItemsPerPage : ItemCount, ItemsPerPage);
        ScrollPosition *= previous == 0 ? 1 : previous / (float)_paddedItemCount;
        EventChildcountChanged?.Invoke(this);
    }

    private void UpdateSize()
    {
        if (AutoSize)
        {
            var length = AutoShrink && ItemCount <= ItemsPerPage ? CellWidth * ItemCount + ContentPadding : CellWidth * ItemsPerPage;
            Mask?.Size = Axis.With(Cellsize, length);
        }
    }

    private void UpdateElementPosition()
    {
        var first = (int)_position;
        var fraction = _position % 1;
        var changed = _childrenChanged;
        var gapPassed = _pageBreak && _position >= 0 ? fraction : 0;
        var slots = ItemsPerPage + (fraction != 0 || _forceUpdate ? 1 : 0);
        _window.Clear();
        for (var slot = 0; slot < slots; slot++)
        {
            var index = Wraps ? (int)Wrapped(first + slot) : first + slot;
            if (index >= 0 && index < ItemCount)
            {
                var gaps = (first + slot) / ItemsPerPage - first / ItemsPerPage - gapPassed;
                var place = (slot - fraction + 0.5f) * CellWidth - ListWidth / 2 + gaps * PagePadding;
                _items[index].Position = Axis.With(Vector2.Zero, place * Sign);
                _items[index].Active = true;
                _window.Add(_items[index]);
            }
        }

        foreach (var item in _lastItems)
        {
            item.Active &= item.Parent != Content || _window.Contains(item);
        }

        (_lastItems, _window) = (_window, _lastItems);
        _forceUpdate = false;
        // Showing and hiding items is no news to the list that did it.
        _childrenChanged = changed;
    }
}
