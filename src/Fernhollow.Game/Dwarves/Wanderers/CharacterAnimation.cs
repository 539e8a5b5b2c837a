using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Stage;

namespace Fernhollow.Game.Dwarves.Wanderers;

/// <summary>A little figure that fades in, walks along its row and fades out. As it stands it is a critter, which ignores clicks.</summary>
public class CharacterAnimation : Node
{
    private const float Speed = 250, Nearness = 50, FadeSeconds = 0.5f;
    private const double NarrowAspect = 0.53, TabletAspect = 0.72;

    private Routine? _walk;
    private float _target;

    /// <param name="stature">How much larger than its drawing the figure is at full scale.</param>
    public CharacterAnimation(string rig, WalkerScale scale, float stature = 1)
    {
        Figure = new Figure(rig);
        var factor = GameSettings.Current.Landscape ? scale.Landscape
            : FieldsUi.AspectRatio < NarrowAspect ? scale.Narrow
            : FieldsUi.AspectRatio < TabletAspect ? scale.Middle
            : scale.Wide;
        var size = (Figure.Rig?.Bounds.Size ?? default) * factor * stature;
        this.Sized(size.X, size.Y).At(Anchor.Bottom).Add(Figure.Fill());
    }

    protected Figure Figure { get; }

    public virtual void Spawn(float spawnPosition, float targetPosition, string skinName, string walkAnimationName)
    {
        Position = new Vector2(spawnPosition, 0);
        _target = targetPosition;
        Figure.Mirrored = targetPosition > spawnPosition;
        Alpha = 0;
        Figure.SetSkin(skinName);
        this.FadeTo(1, FadeSeconds);
        _walk = StartRoutine(Walk(walkAnimationName));
    }

    /// <summary>Takes the figure away, at its target or before.</summary>
    public virtual void DestroyMe() => DestroyNow();

    /// <summary>Stops to play an animation once, and then walks on with another.</summary>
    protected void Pause(string action, float seconds, string walkAnimationName)
    {
        _walk?.Stop();
        this.StopTweens();
        Alpha = 1;
        Figure.Play(action, loop: false);
        _walk = After(seconds, () => _walk = StartRoutine(Walk(walkAnimationName)));
    }

    private IEnumerator<Wait> Walk(string animation)
    {
        Figure.Play(animation);
        while (Math.Abs(_target - Position.X) > Nearness)
        {
            yield return Wait.Frame;
            var ahead = _target - Position.X;
            Position += new Vector2(Math.Sign(ahead) * Math.Min(Math.Abs(ahead), Speed * Time.Delta), 0);
        }

        this.FadeTo(0, FadeSeconds);
        yield return Wait.Seconds(FadeSeconds);
        DestroyMe();
    }
}

/// <summary>A walker's size in landscape, and in a narrow, a middling and a wide portrait window.</summary>
public readonly record struct WalkerScale(float Landscape, float Narrow, float Middle, float Wide)
{
    public static WalkerScale Usual => new(0.35f, 0.55f, 0.5f, 0.4f);
    public static WalkerScale Bug => new(0.263f, 0.363f, 0.33f, 0.265f);
    public static WalkerScale Cicada => new(0.6315f, 0.7315f, 0.665f, 0.532f);
}
