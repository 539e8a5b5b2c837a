using Fernhollow.Game.Quests.Tutorial.Parts;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Picker;

// What the storage and contract lessons do with the picker.
public sealed partial class UIProductSelection
{
    private const int LessonProduct = TutorialPartStorage.Lettuce;

    /// <summary>Holds the player on the screen until the lesson lets go.</summary>
    public void OnTutorialActive()
    {
        SetFree(false);
        if (ActualProductType == ProductSelectionType.Product)
        {
            foreach (var other in CurrentList.LiveCells.Where(cell => cell.GetProductInformation()?.Id != LessonProduct))
            {
                other.DisableEntry();
            }
        }
    }

    public void OnTutorialComplete()
    {
        SetFree(true);
        OnClickClose();
    }

    public void OnTutorialNotPossible()
    {
        SetFree(true);
        CurrentList.LiveCells.FirstOrDefault(cell => cell.GetProductInformation()?.Id == LessonProduct)?.DisableEntry();
    }

    /// <summary>The cell that the lesson points at.</summary>
    public Node? GetSecondProduct() => CurrentList.CellAt(_products.FindIndex(entry => entry.Id == LessonProduct));

    private void SetFree(bool free) => _dialog.CloseButton.Active = _rows.Enabled = _tiles.Enabled = _tabs.TabSystemInteractable =
        ChangeContentTypeButton.Interactable = DropDownMenu.ExpandButton.Interactable = free;
}
