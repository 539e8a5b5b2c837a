namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>Granny Hazel hands over her garden, and the player sows its first row.</summary>
public sealed class TutorialPartPlant() : FieldLesson("FieldsPlant", "Tutorial_Plant_01_03")
{
    protected override Action[] Steps => [() => InTheGarden(StartDialog), FieldStep];

    protected override bool WantsHint => !Manager.SpeechbubbleActive();

    public override void CompletePart()
    {
        base.CompletePart();
        Manager.TryToStartTutorialPart(TutorialStep.Water);
    }

    private void StartDialog() => Say(
        PageBy(TutorialDialog.Hazel, "Start_01_01") with { HideFirstNpc = true },
        PageBy(TutorialDialog.Hazel, "Start_01_02") with { HideFirstNpc = true },
        PageTo(TutorialDialog.Hazel, "Start_01_03"),
        PageBy(TutorialDialog.Hazel, "Start_01_04"),
        PageTo(TutorialDialog.Hazel, "Start_01_05"),
        PageTo(TutorialDialog.Hazel, "Start_01_06"),
        PageBy(TutorialDialog.Hazel, "Start_01_07"),
        Page("Start_01_08"),
        Page("Tutorial_01_01", NextStep));
}
