using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Widgets;

/// <summary>A figure that stands still while the player has chosen the performance mode.</summary>
public class PerformanceSkeletonGraphic(string? rig = null, string? skin = null, string? loop = null) : Figure(rig, skin, loop)
{
    public override void Animate(float seconds)
    {
        if (!GameManager.User.Settings.PerformanceMode)
        {
            base.Animate(seconds);
        }
    }
}
