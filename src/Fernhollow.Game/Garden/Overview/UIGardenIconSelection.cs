using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>The grid of icons from which the player picks a garden's.</summary>
public sealed class UIGardenIconSelection : Screen<GardenIconSelectionData>
{
    private const float CellSide = 208;

    private readonly Dialog _dialog = new("Header_GardenIconSelection", DialogSize.Large);
    private readonly CellList<GardenIconEntry> _icons = new(() => new GardenIconEntry(), CellSide) { CellBreadth = CellSide };

    protected override Node Build() => _dialog.With(_icons);

    protected override void Initialize()
    {
        _dialog.CloseButton.Sounds(SoundName.ButtonClose);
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
    private readonly StockIcon _picture = new((float)IconSize.Medium);

    public GardenIconEntry() => Add(_picture);

    public void Show(GardenIcon icon, Action choose)
    {
        Name = icon.Name;
        _picture.Show(icon.Picture);
        Clicked.Set(choose);
    }
}
