/*
 * Lays out the picker's dialog: a drop-down and the view switch on top, then the row list, the
 * tile list and the tabs. Both lists are built into the same dialog, and SetView keeps one of them
 * active at a time.
 */
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Garden.Picker;

public sealed partial class UIProductSelection
{
    private readonly Dialog _dialog = new("ProductSelection_Header", DialogSize.Large);
    private readonly ChangeTabSystem _tabs = new();

    private readonly CardList<ProductCell> _rows = new(() => new OneLineButton(), OneLineButton.RowHeight);

    private readonly CellList<ProductCell> _tiles =
        new(() => new OnlyImageButton(), OnlyImageButton.Side) { CellBreadth = OnlyImageButton.Side, Alignment = Anchor.Top };

    public DropDownMenu DropDownMenu { get; } = new();

    public IconButton ChangeContentTypeButton { get; } = new(Art.Get("MainElementsAtlas/icon_liste"), side: 120);

    protected override Node Build() => _dialog.With(
        new Row { Spacing = Gap.Medium, Children = [DropDownMenu.Grow().AtMost(1100), ChangeContentTypeButton] },
        _rows.Grow(),
        _tiles.Grow(),
        _tabs);
}
