using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Stage;

namespace Fernhollow.Game.Garden.Buffs;

/// <summary>The red carpet and its rope fence, which lie on the path while customers come without a pause.</summary>
public sealed class CustomerCarpet : Node
{
    private const float RollSeconds = 0.8f, FenceSeconds = 0.4f, PortraitShare = 0.6f, FenceDepth = 36;

    private readonly Image _ground = new(Art.Get("Buffs/carpet")) { Scale = Vector2.UnitY };
    private readonly Image _fence = new(Art.Get("Buffs/fence")) { Scale = Vector2.UnitX };

    public CustomerCarpet()
    {
        Scale = new Vector2(GameSettings.Current.Landscape ? 1 : PortraitShare);
        this.At(Anchor.Bottom, y: GardenScenery.PathHeight + Gap.Medium)
            .With(_ground, _fence.At(Anchor.Center, Anchor.Bottom, y: FenceDepth)).Hidden();
    }

    public bool IsShown { get; private set; }

    /// <summary>Rolls it out or up, unless it is so already.</summary>
    public void Show(bool shown)
    {
        if (shown == IsShown)
        {
            return;
        }

        (IsShown, Active) = (shown, true);
        _ground.ScaleTo(shown ? Vector2.One : Vector2.UnitY, RollSeconds, Ease.InOutSine).Then(() => Active = IsShown);
        _fence.ScaleYTo(shown ? 1 : 0, FenceSeconds, shown ? Ease.OutBack : Ease.InBack).Delayed(shown ? RollSeconds : 0);
    }
}
