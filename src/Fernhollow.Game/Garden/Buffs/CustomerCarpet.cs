/*
 * Animates the carpet with a single pose function: the ground unrolls sideways, then the fence
 * rises from its foot. The end clip runs the same pose backwards. Show records the wanted state
 * first, and the Finished handler reads it to decide whether the node stays active.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Stage;

namespace Fernhollow.Game.Garden.Buffs;

/// <summary>The red carpet and its rope fence, which lie on the path while customers come without a pause.</summary>
public sealed class CustomerCarpet : Node
{
    private const string StartClip = "CustomerCarpetStart", EndClip = "CustomerCarpetEnd";
    private const float RollSeconds = 0.8f, FenceSeconds = 0.4f, PortraitShare = 0.6f, FenceDepth = 36;

    /// <summary>
    /// Zero width here and zero height for the fence match the start of the opening clip, so
    /// nothing flashes up at full size.
    /// </summary>
    private readonly Image _ground = new(Art.Get("Buffs/carpet")) { Scale = Vector2.UnitY };
    private readonly Image _fence = new(Art.Get("Buffs/fence")) { Scale = Vector2.UnitX };

    private readonly ClipPlayer _animation = new();

    public CustomerCarpet()
    {
        Scale = new Vector2(GameSettings.Current.Landscape ? 1 : PortraitShare);
        this.At(Anchor.Bottom, y: GardenScenery.PathHeight + Gap.Medium)
            .With(_animation, _ground, _fence.At(Anchor.Center, Anchor.Bottom, y: FenceDepth)).Hidden();
        _animation.Add(new Clip(StartClip, RollSeconds + FenceSeconds, Pose));
        _animation.Add(new Clip(EndClip, RollSeconds + FenceSeconds, t => Pose(1 - t)));
        // After rolling up this switches the node off; after rolling out it leaves it on.
        _animation.Finished += _ => Active = IsShown;
    }

    public bool IsShown { get; private set; }

    /// <summary>Rolls it out or up, unless it is so already.</summary>
    public void Show(bool shown)
    {
        if (shown == IsShown)
        {
            return;
        }

        IsShown = shown;
        Active = true;
        _animation.DefaultClip = shown ? StartClip : EndClip;
        _animation.Play(_animation.DefaultClip);
    }

    private void Pose(float t)
    {
        // The share of the clip given to the ground: 0.8 / 1.2, about 0.67. The fence moves in the
        // remaining third.
        const float Rolled = RollSeconds / (RollSeconds + FenceSeconds);
        _ground.Scale = new Vector2(Ease.InOutSine(Ease.Between(t, 0, Rolled)), 1);
        _fence.Scale = new Vector2(1, Ease.OutBack(Ease.Between(t, Rolled, 1)));
    }
}
