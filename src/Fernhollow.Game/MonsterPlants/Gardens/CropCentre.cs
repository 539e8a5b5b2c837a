using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>What stands in the middle of the garden, the plant or the hive; its pivot is the point that it stands on.</summary>
public abstract class CropCentre : Node
{
    protected const float BodyHeight = 480;

    private GrowthState? _state;

    protected CropCentre() =>
        (Size, Pivot) = (new Vector2(520, BodyHeight + Gap.Huge), new Vector2(0.5f, Gap.Huge / (BodyHeight + Gap.Huge)));

    /// <summary>Plays while a harvest's result is shown.</summary>
    public Particles Celebration { get; } = new Particles(Sparkles.Burst with { PerSecond = 14, Speed = (200, 600) }).Fill();

    /// <summary>The picture, standing on the pivot.</summary>
    protected RootedImage Body { get; } = new();

    protected Particles Glitter { get; } = new Particles(FieldArt.Twinkle with { PerSecond = 5, Scale = (0.5f, 0.9f) }).Fill();

    /// <summary>Shows a garden afresh, keeping nothing of the one before.</summary>
    public virtual void Load(ChoirManager manager)
    {
        _state = null;
        Celebration.Stop(clear: true);
        Refresh(manager);
    }

    /// <summary>Follows the crop as time passes.</summary>
    public virtual void Refresh(ChoirManager manager)
    {
        var before = _state;
        _state = manager.State;
        if (_state == before)
        {
            return;
        }

        Glitter.Stop(clear: true);
        if (_state == GrowthState.Ripe)
        {
            Glitter.Play();
        }

        if ((before, _state) is (GrowthState.Growing, GrowthState.Ripe))
        {
            SoundManager.Instance.PlayNormalSound(SoundName.Ripe, pitch: true);
        }
    }

    public abstract void ShowStart(ChoirManager manager);

    public abstract void ShowHarvest();

    /// <summary>A meal, a song or a bee has arrived.</summary>
    public void OnParticlesReached() => Body.Tween(0.4f, t => Body.Rotation = 4 * t, Ease.Wobble);

    /// <summary>Puts a child on the pivot.</summary>
    protected T Root<T>(T child)
        where T : Node => child.At(Pivot, child.Pivot);
}
