/*
 * Lays out the inventory: tabs, a row with the path removal button and the filter, and below it
 * the empty message and the two lists. RefreshView keeps just one of those three active at a time.
 */
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Park.Decorations;

public sealed partial class UIDecorationInventory
{
    private readonly Dialog _dialog = new("DecorationInventory_Header", DialogSize.Large);
    private readonly EmptyMessage _empty = new();

    public ChangeTabSystem Tabs { get; } = new();

    public DropDownMenu Filter { get; } = new();

    /// <summary>
    /// Place must stay static, since an initializer cannot refer to instance methods.
    /// </summary>
    public CellList<DecorationEntry> StorageList { get; } =
        new(() => new(showsParts: false, Place), DecorationEntry.Length) { CellBreadth = DecorationCard.Breadth };

    /// <summary>
    /// These cells show a parts bar instead of an amount, and are longer to hold it. OpenParts must
    /// be static as well.
    /// </summary>
    public CellList<DecorationEntry> PartsList { get; } =
        new(() => new(showsParts: true, OpenParts), DecorationEntry.PartLength) { CellBreadth = DecorationCard.Breadth };

    public TextButton RemovePathButton { get; } = new TextButton("DecorationInventory_RemovePath", ButtonStyle.Orange).Compact();

    public TextButton ToShopButton { get; } = new("DecorationInventory_ToShopButtonText");

    protected override Node Build() => _dialog.With(
        Tabs,
        new Row { Spacing = Gap.Small, Children = [RemovePathButton, new Spacer(), Filter.Wide(Landscape ? 620 : 500)] },
        _empty.With(ToShopButton).Grow(),
        StorageList,
        PartsList);
}
