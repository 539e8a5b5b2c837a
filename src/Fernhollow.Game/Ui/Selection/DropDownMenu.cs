/*
 * Unfolds a list of entries below a button and hands the chosen one to a subclass. The button
 * calls Expand, which toggles the sheet; a click on an entry, or a Select method that clicks it
 * from code, leads to Choose. Choose returns the earlier choice to the list, calls Apply, then
 * hides the new choice and the sheet. DropDownMenu shows the text on its button, while
 * DropDownMenuInputField writes it into a text field. Entries must be added before one is
 * selected, as the Select methods throw on an empty list.
 */
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Ui.Selection;

/// <summary>One choice of a drop-down list.</summary>
public sealed class DropDownEntry : CardButton
{
    internal DropDownEntry(string text) : base(Axis.Horizontal)
    {
        Text = Add(new Label(TextStyle.Body) { Text = text }.OneLine());
        this.AtLeast(height: 104);
    }

    public Label Text { get; }
}

/// <summary>A list that unfolds below its field and never offers the current choice.</summary>
public abstract class DropDown : Stack
{
    private const int ListOrder = 4000;

    private readonly ScrollArea _list = new();
    private readonly Panel _sheet = new(Plate.Paper) { SortingOrder = ListOrder, HitTarget = true, Active = false, Padding = Gap.Small };
    private DropDownEntry? _chosen;

    private protected DropDown(Button expandButton)
    {
        ExpandButton = expandButton;
        ExpandButton.Clicked.Add(Expand);
        (_sheet.AnchorMin, _sheet.AnchorMax, _sheet.Pivot) = (Anchor.BottomLeft, Anchor.BottomRight, Anchor.Top);
        Add(_sheet.With(_list).AtMost(height: 620));
    }

    public Button ExpandButton { get; }

    public bool IsUnfolded => _sheet.Active;

    /// <summary>
    /// In the order of adding, with the hidden current choice included, so positions and counts
    /// cover it too.
    /// </summary>
    private protected List<DropDownEntry> Entries { get; } = [];

    public void AddDropDownEntry(Action? buttonAction, string buttonText)
    {
        var entry = _list.Add(new DropDownEntry(buttonText));
        entry.Clicked.Add(() => Choose(entry, buttonAction, buttonText));
        Entries.Add(entry);
    }

    /// <summary>A position that is not offered selects the first entry.</summary>
    public void Select(int position) => (Entries.ElementAtOrDefault(position) ?? Entries[0]).Click();

    public void SelectFirst() => Entries[0].Click();

    public void SelectLast() => Entries[^1].Click();

    public void Hide() => _sheet.Active = false;

    public void OnTutorialActive() => ExpandButton.Interactable = false;

    public void OnTutorialInactive() => ExpandButton.Interactable = true;

    /// <summary>
    /// Folds the sheet, so that it is not still open when the drop-down is shown again.
    /// </summary>
    protected override void OnDisable() => Hide();

    private protected abstract void Apply(Action? action, string text);

    private protected void RemoveAll()
    {
        _list.Content.DestroyChildren();
        Entries.Clear();
    }

    private void Expand()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect);
        // The chosen entry is hidden, so a single one would unfold to an empty sheet.
        if (Entries.Count > 1)
        {
            _sheet.Active = !_sheet.Active;
        }
    }

    private void Choose(DropDownEntry entry, Action? action, string text)
    {
        // Comes first, so that choosing the same entry again ends with it hidden, not shown.
        _chosen?.Active = true;
        // An entry in a folded sheet is not active in the scene, so a choice made from code is
        // then silent.
        if (entry.ActiveInScene)
        {
            SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect);
        }

        _chosen = entry;
        Apply(action, text);
        entry.Active = false;
        Hide();
    }
}

/// <summary>A drop-down that shows its choice as a text. It tells what the lists of its screen hold.</summary>
public sealed class DropDownMenu : DropDown
{
    private readonly Label _choice = new Label(TextStyle.Strong).OneLine();
    private readonly Icon _arrow = new(IconSize.Tiny, KitArt.Down);

    public DropDownMenu() : base(new CardButton(Axis.Horizontal)) => Add(ExpandButton.With(_choice.Grow(), _arrow).AtLeast(420, 116));

    public string Choice => _choice.Text;

    public int GetEntryCount() => Entries.Count;

    /// <summary>A text that is not offered selects the first entry.</summary>
    public void SelectByText(string text) => Select(Entries.FindIndex(entry => entry.Text.Text == text));

    /// <summary>
    /// Choice keeps its text, so after a refill the same text does not begin the lists again.
    /// </summary>
    public void RemoveAllEntries() => RemoveAll();

    public void RemoveDropDownEntry(int position)
    {
        Entries[position].DestroyNow();
        Entries.RemoveAt(position);
    }

    public void RemoveLastEntry() => RemoveDropDownEntry(Entries.Count - 1);

    /// <summary>
    /// A text that is not offered gives -1 and throws, where SelectByText would fall back to the
    /// first entry.
    /// </summary>
    public void RemoveByText(string text) => RemoveDropDownEntry(Entries.FindIndex(entry => entry.Text.Text == text));

    public void HideExpandButton() => _arrow.Active = ExpandButton.Enabled = false;

    public void ShowExpandButton() => _arrow.Active = ExpandButton.Enabled = true;

    private protected override void Apply(Action? action, string text)
    {
        if (text != Choice)
        {
            FindAbove<Screen>()?.BeginLists();
        }

        // The action still reads the old text in Choice, and runs even when the same text is
        // chosen again.
        action?.Invoke();
        _choice.Text = text;
    }
}

/// <summary>A drop-down that writes its choice into a field which the player can also type into.</summary>
public sealed class DropDownMenuInputField : DropDown
{
    public DropDownMenuInputField(string? placeholderKey = null) : base(new IconButton(KitArt.Down))
    {
        InputField = new TextField(placeholderKey);
        Add(new Row { Spacing = Gap.Small, Children = [InputField.Grow(), ExpandButton] });
    }

    public TextField InputField { get; }

    public void ClearEntries() => RemoveAll();

    /// <summary>
    /// Sets the same flag as OnTutorialActive, so OnTutorialInactive enables the button again.
    /// </summary>
    public void DisableButton() => ExpandButton.Interactable = false;

    public void EnableButton() => ExpandButton.Interactable = true;

    private protected override void Apply(Action? action, string text)
    {
        // Written before the action, which can therefore read the new text from the field.
        InputField.Text = text;
        action?.Invoke();
    }
}
