/*
 * Fills a bar with tabs whose index is the order of adding, and lets one be current. Clicks on a
 * tab, SelectTabEntry and the arrows all meet in Choose, which notes the old and the new index,
 * marks the tabs and runs the action of the chosen one. Dot tabs also bring the arrows and a
 * header with the name of the page. Adding tabs chooses none, so a screen adds them first and then
 * calls SelectTabEntry.
 */
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Selection;

/// <summary>A bar of tabs, or of pager dots between two arrows, that a screen fills at run time.</summary>
public sealed class ChangeTabSystem : Column
{
    private readonly List<TabEntryData> _tabs = [];
    private readonly List<string> _tabNames = [];
    private readonly Label _header = new Label(TextStyle.Heading).Hidden();
    private readonly IconButton _left = new IconButton(KitArt.Left, side: 110).Hidden();
    private readonly IconButton _right = new IconButton(KitArt.Right, side: 110).Hidden();
    private readonly Row _bar = new() { Spacing = Gap.Small };
    private int _previousIndex;

    public ChangeTabSystem()
    {
        Spacing = Gap.Tiny;
        StretchesAcross = true;
        Add(_header);
        Add(new Row { Spacing = Gap.Medium, Children = [_left, _bar, _right] }.Stretch());
        _left.Clicked.Add(() => Step(-1));
        _right.Clicked.Add(() => Step(1));
    }

    /// <summary>False makes clicks on tabs do nothing.</summary>
    public bool TabSystemInteractable { get; set; } = true;

    public int TabIndex { get; private set; }

    public int Count => _tabs.Count;

    /// <param name="buttonAction">Runs when the tab is chosen.</param>
    /// <param name="iconName">A sprite of the main elements, or empty for a tab of text only.</param>
    /// <param name="buttonText">The caption.</param>
    /// <param name="isGreyscale">Shows the tab grey and locks it.</param>
    public TabEntryData AddTabEntry(Action? buttonAction, string iconName, string buttonText = "", bool isGreyscale = false)
    {
        var icon = iconName == "" ? null : SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, iconName);
        return AddTab(new TabEntryData(icon, buttonText) { GreyScale = isGreyscale, Interactable = !isGreyscale }, buttonAction);
    }

    public TabEntryData AddDotTabEntry(Action? buttonAction, string tabName)
    {
        _left.Active = _right.Active = true;
        _tabNames.Add(tabName);
        var tab = AddTab(new TabEntryData(), buttonAction);

        // From a single page there is nowhere to turn.
        Active = _tabs.Count > 1;
        return tab;
    }

    public void SelectTabEntry(int index)
    {
        _tabs[index].Click();
        TabIndex = index;
    }

    /// <summary>
    /// An amount of 0 shows "!", 3 shows "3". Dots have no badge, so nothing happens for them.
    /// </summary>
    public void TabButtonNotification(int index, int amount = 0) =>
        _tabs[index].NotificationGameObject?.Show(amount == 0 ? "!" : $"{amount}");

    public TabEntryData GetTabEntry(int index) => _tabs[index];

    public Vector2 GetTabEntryPosition(int index) => _tabs[index].WorldPosition;

    public int GetPreviousTabIndex() => _previousIndex;

    /// <summary>
    /// TabIndex stays, so after a refill the same index counts as no change and is chosen without a
    /// sound.
    /// </summary>
    public void ClearTabEntries()
    {
        _bar.DestroyChildren();
        _tabs.Clear();
        _tabNames.Clear();
    }

    public void ActivateButtons() => SetInteractable(true);

    public void DeactivateButtons() => SetInteractable(false);

    private void SetInteractable(bool interactable)
    {
        _left.Interactable = _right.Interactable = interactable;
        _tabs.ForEach(tab => tab.Interactable = interactable);
    }

    private TabEntryData AddTab(TabEntryData tab, Action? action)
    {
        // Taken before the tab is added, so the third tab gets 2. It stays right because tabs are
        // only removed all together.
        var index = _tabs.Count;
        tab.Clicked.Add(() => Choose(index, action));
        _tabs.Add(_bar.Add(tab));
        return tab;
    }

    private void Choose(int index, Action? action)
    {
        if (!TabSystemInteractable || _tabs.Count == 0)
        {
            return;
        }

        // Step has already moved TabIndex, so an arrow skips this branch and begins the lists
        // itself.
        if (index != TabIndex)
        {
            FindAbove<Screen>()?.BeginLists();
            SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect);
        }

        (_previousIndex, TabIndex) = (TabIndex, index);
        _tabs.ForEach(tab => tab.MarkCurrent(tab == _tabs[index]));
        // Runs after the indexes are set, so the action can read the new TabIndex.
        action?.Invoke();
        // Only dot tabs have names, and these are looked up by tab index; mixing both kinds in one
        // bar would shift them.
        if (_tabNames.Count > 0)
        {
            _header.Text = _tabNames[index];
            _header.Active = true;
        }
    }

    private void Step(int by)
    {
        _tabs[TabIndex].Interactable = true;
        // Adding the count keeps the remainder from going negative: of 3 pages, back from 0 gives
        // (0 - 1 + 3) % 3 = 2.
        TabIndex = (TabIndex + by + _tabs.Count) % _tabs.Count;
        FindAbove<Screen>()?.BeginLists();
        _tabs[TabIndex].Click();
    }
}
