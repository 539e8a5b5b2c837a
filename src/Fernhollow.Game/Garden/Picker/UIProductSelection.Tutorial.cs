using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Picker;

// What the storage and contract lessons do with the picker.
public sealed partial class UIProductSelection
{
    private const int LessonProduct = 2;

    /// <summary>Holds the player on the screen until the lesson lets go.</summary>
    public void OnTutorialActive()
    {
        SetFree(false);
        if (ActualProductType == ProductSelectionType.Product)
        {
            CurrentList.LiveCells.FirstOrDefault(cell => cell.GetProductInformation()?.Id != LessonProduct)?.DisableEntry();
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
    public Node? GetSecondProduct() => CurrentList.CellAt(1);

    /// <returns>Whether the lesson is still unfinished afterwards.</returns>
    private static bool AdvanceLesson(TutorialStep step)
    {
        if (TutorialManager.Instance.TutorialParts.GetValueOrDefault(step) is not { Complete: false } lesson)
        {
            return false;
        }

        lesson.NextStep();
        return !lesson.Complete;
    }

    private void SetFree(bool free) =>
        _dialog.CloseButton.Active =
            CurrentList.Enabled = ChangeContentTypeButton.Interactable = DropDownMenu.ExpandButton.Interactable = free;
}
