/*
 * Shows and hides a piece of content beside the path according to one flag, IsWanted. A change of
 * the flag stops the running routine and starts Follow, which first shrinks away whatever is
 * visible and then, if the content is wanted, waits and springs it up. Setting the flag to the
 * value it already has does nothing, so callers may repeat it freely.
 */
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Trade.Customers.Figures;

/// <summary>Something by the path that springs up a little while after it is wanted, and shrinks away when it no longer is.</summary>
public sealed class PathSign : Stack
{
    private const float DelaySeconds = 5, FadeSeconds = 0.5f;

    private readonly Node _content;
    private readonly SoundName? _sound;
    private readonly Clip _fadeIn, _fadeOut;
    private readonly ClipPlayer _animation;

    public PathSign(string name, Node content, SoundName? sound = null)
    {
        Name = name;
        _content = content.Hidden();
        _sound = sound;
        _fadeIn = new Clip($"{name}_FadeIn", FadeSeconds, t => Scale = new Vector2(Ease.OutBack(t)));
        _fadeOut = new Clip($"{name}_FadeOut", FadeSeconds, t => Scale = new Vector2(1 - (t * t)));
        _animation = new ClipPlayer(_fadeIn, _fadeOut);
        this.With(content, _animation);
    }

    public bool IsWanted
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                StopAllRoutines();
                StartRoutine(Follow());
            }
        }
    }

    /// <summary>
    /// The content goes inactive first, so the Follow that the flag starts finds nothing to fade
    /// and the sign vanishes at once.
    /// </summary>
    public void HideNow() => (_content.Active, IsWanted) = (false, false);

    private IEnumerator<Wait> Follow()
    {
        // Content can still be visible when it is wanted again in mid fade; it then shrinks fully
        // and returns after the delay.
        if (_content.Active)
        {
            yield return _animation.Play(_fadeOut.Name);
            _content.Active = false;
        }

        if (!IsWanted)
        {
            yield break;
        }

        yield return Wait.Seconds(DelaySeconds);
        _content.Active = true;
        _animation.Play(_fadeIn.Name);
        if (_sound is { } sound)
        {
            SoundManager.Instance.PlayNormalSound(sound);
        }
    }
}
