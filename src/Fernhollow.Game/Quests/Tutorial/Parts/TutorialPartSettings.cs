using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Ui.Hud;
using static Fernhollow.Game.Quests.Tutorial.TutorialDialog;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>Shows the settings to a player who has settled in.</summary>
public sealed class TutorialPartSettings : BaseTutorialPart
{
    private const int NeededLevel = 5;

    protected override Action[] Steps => [() => InTheGarden(AtThisStep(StartDialog))];

    public override void CompletePart()
    {
        base.CompletePart();
        Say(Page("Tutorial_Settings_15_02"));
    }

    protected override bool CanStart()
    {
        if (GameManager.User.Level < NeededLevel)
        {
            return false;
        }

        if (!TutorialManager.IsQuiet || Announcements.AreDue || !Announcements.IsPlayerAtRest)
        {
            RetrySoon();
            return false;
        }

        return true;
    }

    private void StartDialog() => Say(Page("Tutorial_Settings_15_01", AtThisStep(() =>
    {
        Manager.HighlightMe(MainUI.Instance.SettingsButton);

        // Whoever passes the settings by is to hear the next lessons all the same.
        LetOthersStart();
    })));
}
