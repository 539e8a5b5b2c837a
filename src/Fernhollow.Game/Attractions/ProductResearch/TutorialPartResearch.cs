/*
 * Leads the player through a timed research in two steps: a dialog that points to the first row,
 * then a highlight on the coin button. The screen moves the lesson on when a row is clicked and
 * when the upgrade has started.
 */
using Fernhollow.Game.Quests.Tutorial;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>The professor has the player research the first plant of the list.</summary>
public sealed class TutorialPartResearch : ScreenLesson<UIResearch>
{
    private const int Quill = 2;

    protected override Action[] Steps => [StartDialog, ShowSCButtonHighlight];

    /// <summary>
    /// The list pattern also fails on an empty list, so a first row exists when the lesson starts.
    /// </summary>
    protected override bool Suits(UIResearch screen) =>
        !ResearchManager.Instance.IsResearching && screen.Entries is [{ ActiveInScene: true, Subject.IsAffordable: true }, ..];

    protected override void EndDialog() => Hint(PageOf(Quill, "Tutorial_Research_06_02", Screen.OnClickClose));

    private void StartDialog()
    {
        Screen.OnTutorialActive();
        Say(PageOf(Quill, "Tutorial_Research_06_01", AtThisStep(() => Manager.HighlightMe(Screen.Entries[0]))));
    }

    private void ShowSCButtonHighlight()
    {
        Manager.HideHighlight();
        Later(1, AtThisStep(() => Manager.HighlightMe(Screen.InactiveView.CoinButton)));
    }
}
