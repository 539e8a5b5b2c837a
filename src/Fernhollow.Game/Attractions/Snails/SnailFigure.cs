using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>A snail wherever it is seen. It faces right.</summary>
public sealed class SnailFigure() : PerformanceSkeletonGraphic("Snail", loop: Idle)
{
    public const string Idle = "idle", Run = "run";

    public SnailFigure ChangeSkin(int snailId)
    {
        Outfit = Wardrobe.OfSnail(snailId);
        return this;
    }
}
