using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Blockers;

/// <summary>A blocker as it stands on its field: it stirs, shakes while it is being removed, and goes with a puff.</summary>
/// <param name="kind">Which blocker it shows.</param>
/// <param name="isPremium">Whether its removal is the quick kind.</param>
public sealed class EventObject(GardenEvents kind, bool isPremium) : Node
{
    private const float EndSeconds = 0.4f;

    private readonly RootedImage _picture = new();
    private bool _isBeingRemoved;

    public static Sprite PictureOf(GardenEvents kind) => SpriteService.GetSprite(SpriteAtlasName.ProductAtlas, $"Event{kind:D}");

    /// <summary>Shows that a helper's work has begun.</summary>
    public void ShowRemoval()
    {
        if (_isBeingRemoved)
        {
            return;
        }

        _isBeingRemoved = true;
        _picture.StopTweens();
        _picture.Scale = Vector2.One;
        _picture.Tween(isPremium ? 0.35f : 0.7f, t => _picture.Rotation = 6 * t, Ease.Wobble).Looping(backAndForth: false);
        var debris = kind == GardenEvents.Aphids ? FieldArt.Splash : FieldArt.Crumbs;
        Add(new Particles(debris with { Burst = 0, PerSecond = 6 }) { PlayOnEnable = true }.Sized(Gap.Huge));
    }

    /// <summary>Plays the blocker's end and destroys it.</summary>
    /// <returns>The seconds until it is gone.</returns>
    public float TriggerEnd()
    {
        if (EndSound() is { } sound)
        {
            SoundManager.Instance.PlayNormalSound(sound);
        }

        if (kind == GardenEvents.Aphids || !ActiveInScene)
        {
            DestroyNow();
            return 0;
        }

        Parent?.Throw(kind == GardenEvents.Weed ? FieldArt.HarvestBurst : FieldArt.Crumbs with { Burst = isPremium ? 24 : 14 });
        this.ScaleTo(0, EndSeconds, Ease.InBack).Then(Destroy);
        return EndSeconds;
    }

    protected override void OnCreate()
    {
        Add(_picture).Show(PictureOf(kind));
        if (kind is GardenEvents.Mole or GardenEvents.Weed or GardenEvents.Aphids)
        {
            Scale = Vector2.Zero;
            this.ScaleTo(1, EndSeconds, Ease.OutBack);

            // Each keeps still for a while first, so that no two move in step.
            _picture.ScaleTo(new Vector2(1.03f, 0.94f), 0.9f, Ease.InOutSine).Delayed(Chance.Range(1f, 4f)).Looping();
        }
    }

    private SoundNameElf? EndSound() => kind switch
    {
        GardenEvents.Mole => SoundNameElf.MoleEnd,
        GardenEvents.Weed => SoundNameElf.WeedEnd,
        GardenEvents.Stone when !isPremium => SoundNameElf.StoneEnd,
        _ => null,
    };
}
