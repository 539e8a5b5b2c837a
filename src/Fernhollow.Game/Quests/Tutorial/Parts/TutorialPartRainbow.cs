using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Quests.Tutorial.Parts;

/// <summary>The rain button hops from the moment it is unlocked until the player has tried it.</summary>
public sealed class TutorialPartRainbow : BaseTutorialPart
{
    protected override Action[] Steps => [StartAnimation, EndAnimation];

    protected override bool CanStart() => FeatureManager.IsUnlocked(FeatureType.Summerrain);

    private void StartAnimation()
    {
        MainUI.Instance.SummerRainAnimation.Play(HudButton.BounceClip);
        LetOthersStart();
    }

    private void EndAnimation()
    {
        MainUI.Instance.SummerRainButton.Rest();
        MarkComplete();
    }
}
