/*
 * Waits for the garden, runs the inherited field step, and once that is completed tries to start
 * the Customer lesson.
 */
namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>The player harvests the first row.</summary>
public sealed class TutorialPartHarvest() : FieldLesson("FieldsHarvested", "Tutorial_Harvest_01_09")
{
    protected override Action[] Steps => [() => InTheGarden(FieldStep)];

    public override void CompletePart()
    {
        base.CompletePart();
        Manager.TryToStartTutorialPart(TutorialStep.Customer);
    }
}
