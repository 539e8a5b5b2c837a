/*
 * Builds a guild emblem from one part per category, with a preview, and hands it to the caller on
 * saving. Each GuildLogoCreationEntry shows a window of its category's parts and reports a clicked
 * part's id. The screen puts that part into _logo and passes the new emblem to the preview and to
 * all rows, so _logo is the one source for what they show.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild.Management;

/// <summary>Who gets the finished emblem.</summary>
public sealed record GuildLogoCreationPopupData(Action<GuildLogoData> ButtonAction) : IPopupData;

/// <summary>Puts an emblem together. It starts from whatever it showed last.</summary>
public sealed class UIGuildLogoCreation : Screen<GuildLogoCreationPopupData>
{
    private readonly GuildLogo _preview = new(Landscape ? 560 : 340);
    private readonly Section _rows = new();
    private readonly TextButton _save = new("Button_Save");
    private readonly List<GuildLogoCreationEntry> _entries = [];
    /// <summary>
    /// Outlives a closing, so the next opening goes on from here, even if the emblem was not saved.
    /// </summary>
    private GuildLogoData _logo = new();

    protected override Node Build() => new Dialog("Guild_Logo_Creation")
    {
        new Label(TextStyle.Small, "Guild_Logo_Creation_Description"),
        new Split { _preview, _rows },
        new ButtonRow { _save },
    };

    protected override void Initialize()
    {
        foreach (var category in Enum.GetValues<GuildLogoCategory>())
        {
            // The handler reads _logo at the click, so a new part joins the choices made so far in
            // the other categories.
            _entries.Add(_rows.Add(new GuildLogoCreationEntry(category, id => SetLogo(_logo.WithPart(category, id)))));
        }

        _save.Clicked.Add(() =>
        {
            // Closes before handing over, so that whatever the action does happens on the caller's
            // screen.
            OnClickClose();
            Data.ButtonAction(_logo);
        });
    }

    protected override void OnOpened()
    {
        // Scrolls each row back to its start. SetLogo must follow, because it refreshes the chosen
        // marks and keeps the position that it finds.
        _entries.ForEach(entry => entry.MoveTo(0));
        SetLogo(_logo);
    }

    private void SetLogo(GuildLogoData logo)
    {
        _logo = logo;
        _preview.SetLogo(logo);
        _entries.ForEach(entry => entry.SetEntry(logo));
    }
}

/// <summary>The parts of one category, three at a time between two arrows.</summary>
public sealed class GuildLogoCreationEntry : Row
{
    private const int SlotCount = 3;

    private readonly GuildLogoCategory _category;
    /// <summary>
    /// Part ids of this category, in the order in which the configuration gives them.
    /// </summary>
    private readonly int[] _parts;
    private readonly Slot[] _slots;
    private readonly IconButton _left = new(KitArt.Left, side: 110), _right = new(KitArt.Right, side: 110);
    /// <summary>
    /// _first is an index into _parts, that of the leftmost slot, while _chosen is a part id. The
    /// two cannot be compared.
    /// </summary>
    private int _first, _chosen;

    public GuildLogoCreationEntry(GuildLogoCategory category, Action<int> choose)
    {
        _category = category;
        Spacing = Gap.Small;
        Name = $"{category}";
        _parts = [.. ConfigManager.Config.GuildLogoParts.Values.Where(part => part.Category == category).Select(part => part.Id)];
        // Take only limits how many slots are made; a category with two parts gets two. The part
        // is looked up at the click, so with _first at 2, slot 1 chooses _parts[3].
        _slots = [.. _parts.Take(SlotCount)
            .Select((_, index) => new Slot(() => choose(_parts[_first + index])) { Name = $"Slot {index}" })];
        // When all parts fit into the slots there is nothing to scroll, so both arrows are hidden.
        _left.Active = _right.Active = _parts.Length > SlotCount;
        _left.Clicked.Add(() => MoveTo(_first - 1));
        _right.Clicked.Add(() => MoveTo(_first + 1));
        this.With([_left, .. _slots, _right]);
    }

    public void SetEntry(GuildLogoData logo)
    {
        _chosen = logo.Part(_category);
        // Redraws the marks without moving the window, so a click does not scroll the row.
        MoveTo(_first);
    }

    /// <summary>
    /// Does not clamp its argument: the arrows keep it in range by switching off at the ends. With
    /// five parts, first runs from 0 to 2, and at 2 the right arrow is off because 2 + 3 is not
    /// below 5.
    /// </summary>
    public void MoveTo(int first)
    {
        _first = first;
        (_left.Interactable, _right.Interactable) = (first > 0, first + SlotCount < _parts.Length);
        // Zip stops at the shorter side, so parts beyond the last slot are left out.
        foreach (var (slot, part) in _slots.Zip(_parts.Skip(first)))
        {
            slot.Show(GuildLogo.GetSprite(part, _category), part == _chosen);
        }
    }

    private sealed class Slot : CardButton
    {
        private readonly Image _picture = new Image().Sized(184);
        private readonly Icon _check = new Icon(IconSize.Tiny, KitArt.Done).IgnoreLayout().At(Anchor.BottomRight);

        public Slot(Action choose)
        {
            Content.Padding = Gap.Small;
            Clicked.Add(choose);
            this.With(_picture, _check);
        }

        public void Show(Sprite picture, bool isChosen) =>
            (_picture.Sprite, _check.Active, Plate) = (picture, isChosen, isChosen ? Ui.Kit.Plate.CardSelected : Ui.Kit.Plate.Card);
    }
}
