/*
 * Runs the sowing lesson in two steps: Hazel's talk in the garden, whose last page calls NextStep,
 * then the inherited FieldStep.
 */
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>Granny Hazel hands over her garden, and the player sows its first row.</summary>
public sealed class TutorialPartPlant() : FieldLesson("FieldsPlant", "Tutorial_Plant_01_03")
{
    protected override Action[] Steps => [() => InTheGarden(StartDialog), FieldStep];

    /// <summary>
    /// Holds the hint back while a speech bubble is open.
    /// </summary>
    protected override bool WantsHint => !Manager.SpeechbubbleActive();

    public override void CompletePart()
    {
        base.CompletePart();
        // Without this request, watering would wait for the next garden load, which takes up the
        // first lesson not yet done.
        Manager.TryToStartTutorialPart(TutorialStep.Water);
    }

    private void StartDialog() => Say(
        PageBy(Hazel, "Start_01_01") with { HideFirstNpc = true },
        PageBy(Hazel, "Start_01_02") with { HideFirstNpc = true },
        PageTo(Hazel, "Start_01_03"),
        PageBy(Hazel, "Start_01_04"),
        PageTo(Hazel, "Start_01_05"),
        PageTo(Hazel, "Start_01_06"),
        PageBy(Hazel, "Start_01_07"),
        Page("Start_01_08"),
        Page("Tutorial_01_01", NextStep));
}
