/*
 * Runs the museum lesson as one step, which locks the screen and points at a won trophy, and ends
 * it with a hint.
 */
using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Community.Honours;

/// <summary>The player takes a closer look at their first trophy.</summary>
public sealed class TutorialPartMuseum : ScreenLesson<UIMuseum>
{
    protected override Action[] Steps => [StartDialog];

    protected override bool Suits(UIMuseum screen) => screen.FirstWonTrophy is not null;

    protected override void EndDialog() => Hint(Page("Tutorial_Museum_11_02"));

    private void StartDialog()
    {
        Screen.OnTutorialActive();
        // Falls back to the first niche when the page has no won trophy.
        Say(Page("Tutorial_Museum_11_01", AtThisStep(() => Manager.HighlightMe(Screen.FirstWonTrophy ?? Screen.TrophyEntries[0]))));
    }
}
