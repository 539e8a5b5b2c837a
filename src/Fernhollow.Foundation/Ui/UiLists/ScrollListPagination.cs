/*
 * Keeps one toggle per page in step with a list's view: size changes rebuild the row, and page
 * changes switch a toggle on without notifying, so scrolling does not come back as a selection. A
 * toggle the user switches on is announced through EventPageSelected, and scrolling there is left
 * to the subscriber.
 */
using Fernhollow.Foundation.Ui.Helpers;

namespace Fernhollow.Foundation.Ui.UiLists;

/// <summary>A row with one toggle for each page of a scroll list.</summary>
public sealed class ScrollListPagination(Func<Toggle> togglePrefab) : Row
{
    private readonly List<Toggle> _toggles = [];
    private readonly ToggleGroup _group = new();

    public event Action<int>? EventPageSelected;

    public bool HideWhenOnePage { get; init; }

    public void Init(ScrollListControl list)
    {
        list.View.EventPageIndexChanged += SetActivePage;
        list.View.EventSizeChanged += (_, _) => BuildPages(list.View);
        BuildPages(list.View);
    }

    private void BuildPages(ScrollListView view)
    {
        var isShown = !HideWhenOnePage || view.TotalPageCount > 1;
        UiExtensions.UpdateUiList(
            togglePrefab, this, Enumerable.Range(0, view.TotalPageCount), _toggles, (toggle, _) => toggle.Active = isShown, Enrol);
        SetActivePage(view.PageIndex);
    }

    private void Enrol(Toggle toggle)
    {
        toggle.SetIsOnWithoutNotify(false);
        toggle.Group = _group;
        toggle.ValueChanged.Add(isOn =>
        {
            if (isOn)
            {
                // Looked up at the time of the event, so the number follows the toggle's current
                // place in the list.
                EventPageSelected?.Invoke(_toggles.IndexOf(toggle));
            }
        });
    }

    /// <summary>
    /// With no toggles the index is -1, which yields null and does nothing.
    /// </summary>
    private void SetActivePage(int page) => _toggles.ElementAtOrDefault(Math.Min(page, _toggles.Count - 1))?.SetIsOnWithoutNotify(true);
}
