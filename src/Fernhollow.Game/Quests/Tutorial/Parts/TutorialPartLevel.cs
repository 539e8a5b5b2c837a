using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>Says nothing, and holds every other lesson back until the player has reached the second level.</summary>
public sealed class TutorialPartLevel : BaseTutorialPart
{
    protected override Action[] Steps => [StartCheck];

    public override void CompletePart()
    {
        PlayerManager.Instance.OnLevelUp -= OnLevelUp;
        MarkComplete();

        // If the level was reached before a restart, the unlocking of the quests has gone by unheard.
        Manager.TryToStartTutorialPart(TutorialStep.Quest);
    }

    protected override bool CanStart() => TutorialManager.IsComplete(TutorialStep.Customer);

    private void StartCheck()
    {
        PlayerManager.Instance.OnLevelUp += OnLevelUp;
        OnLevelUp();
    }

    private void OnLevelUp()
    {
        if (GameManager.User.Level > 1)
        {
            NextStep();
        }
    }
}
