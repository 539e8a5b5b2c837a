/*
 * Offers the configured icons as a grid, passes the one that is clicked to the UISetGarden held in
 * the popup data, and then closes.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>The grid of icons from which the player picks a garden's.</summary>
public sealed class UIGardenIconSelection : Screen<GardenIconSelectionData>
{
    private readonly Dialog _dialog = new("Header_GardenIconSelection", DialogSize.Large);
    private readonly CellList<GardenIconEntry> _icons =
        new(() => new GardenIconEntry(), GardenIconEntry.Side) { CellBreadth = GardenIconEntry.Side - Gap.Small };

    protected override Node Build() => _dialog.With(_icons);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        // The grid is filled once, in Initialize, while Data is read at the click, so the choice
        // goes to the screen that the data names at that time.
        _icons.Show(GardenIcon.All(), (cell, icon) => cell.Show(icon, () =>
        {
            Data.UiSetGarden.ChangeIcon(icon);
            OnClickClose();
        }));
    }
}

/// <summary>One icon of the grid.</summary>
public sealed class GardenIconEntry : CardButton
{
    /// <summary>
    /// Takes 72 percent of the cell: about 193 of 268 in landscape and about 150 of 208 otherwise.
    /// </summary>
    private readonly StockIcon _picture = new(0.72f * Side);

    public GardenIconEntry() => Add(_picture);

    public static float Side => GameSettings.Current.Landscape ? 268 : 208;

    public void Show(GardenIcon icon, Action choose)
    {
        Name = icon.Name;
        _picture.Show(icon.Picture);
        Clicked.Set(choose);
    }
}
