/*
 * Lays out the garden list as one large dialog, with the group menu above, the scrolling rows in
 * the middle and the grid of protections below, and adds a full-size click blocker that starts
 * hidden.
 */
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Garden.Overview;

public sealed partial class UIGardenSelection
{
    private readonly Dialog _dialog = new("Header_GardenSelection", DialogSize.Large);
    private readonly Grid _buffs = new() { Columns = Landscape ? 4 : 2, Spacing = Gap.Small };
    private readonly Node _clickBlocker = new Node("Click blocker") { HitTarget = true }.Fill().Hidden();

    public DropDownMenu DropDownMenu { get; } = new();

    public CardList<GardenEntry> Rows { get; } = new(() => new GardenEntry(), GardenEntry.RowHeight);

    protected override Node Build() => new Node
    {
        _dialog.With(new Row { DropDownMenu.Grow().AtMost(1100) }, Rows.Grow(), _buffs),
        _clickBlocker,
    }.Fill();
}
