/*
 * Gives the rankings tutorial its single dialog page, and lets it start only while the
 * UIHighscores popup is active.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Tutorial;

namespace Fernhollow.Game.Community.People.Highscores;

/// <summary>Says what the rankings are.</summary>
public sealed class TutorialPartHighscore : BaseTutorialPart
{
    protected override Action[] Steps => [() => Say(TutorialDialog.Page("Tutorial_HighScore_13_01", NextStep))];

    protected override bool CanStart() => GameManager.PopUpModule.IsPopupActive<UIHighscores>();
}
