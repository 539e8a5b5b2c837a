using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Ui.Sound;

// The music: a theme, and on top of it a melody that keeps in step.
public sealed partial class SoundManager
{
    private const float CrossFadeDelay = 0.25f, ThemePause = 0.5f;

    /// <summary>What is softer than this is drowned, so a channel that comes in begins here, or there would be a hole before it.</summary>
    private const float Drowned = -30;

    private readonly MusicLayer _base, _second;
    private readonly List<Screen> _mutingScreens = [];
    private double _outgoingStaysUntil;

    public SoundNameBGM Theme { get; private set; }

    private bool IsMuted => _mutingScreens.Exists(static screen => screen is { ActiveInScene: true, IsClosing: false });

    public void PlayBGM(SoundNameBGM name, float changeDuration)
    {
        if (name != SoundNameBGM.None && Pick($"{name}") is { } song)
        {
            Theme = name;
            _base.Change(song, changeDuration);
        }
    }

    public void PlayBGMLayerSong(float changeDuration) => PlayOnSecondLayer("Layer", changeDuration);

    public void PlayBGMElfSong(float changeDuration) => PlayOnSecondLayer("Elf", changeDuration);

    /// <summary>Silences the theme and the dwarfs' song for as long as a screen is on show.</summary>
    public void MuteBGMLayer(Screen screen)
    {
        if (!_mutingScreens.Contains(screen))
        {
            _mutingScreens.Add(screen);
        }
    }

    /// <summary>Lets theme and song sound again, though the screens that silenced them may still be on show.</summary>
    public void UnmuteBGMLayer() => _mutingScreens.Clear();

    private static float Approach(float decibels, float target)
    {
        var step = -Silent / FadeSeconds * Time.Delta;
        return Math.Clamp(target, decibels - step, decibels + step);
    }

    private void PlayThemeOfPlace()
    {
        if (Whereabouts.Instance.InView is { } place && place.Theme != Theme)
        {
            if (_mixer[Channel.Theme] == Silent)
            {
                // Where the dwarfs' song gives way to another theme, the old one would come up before it fades.
                _base.Stop();
                _second.Stop();
            }

            PlayBGM(place.Theme, ThemePause);
            PlayBGMLayerSong(ThemePause);
        }
    }

    private void PlayOnSecondLayer(string kind, float changeDuration)
    {
        if (Theme != SoundNameBGM.None && Pick($"{Theme}{kind}") is { } song)
        {
            _second.Change(song, changeDuration);
        }
    }

    /// <summary>
    /// The one place that sets how loud theme and song are. It follows, frame by frame, from whether a screen mutes them and whether dwarfs sing.
    /// </summary>
    private void BalanceMusic()
    {
        var song = _singing is null ? Silent : BusDecibelsPerStem * BalanceStems(_singing);
        Balance(Channel.Theme, IsMuted || _singing is not null ? Silent : 0);
        Balance(Channel.Stems, IsMuted ? Silent : song);
        if (_singing is null && _mixer[Channel.Stems] == Silent && _stems.Exists(static stem => stem.Voice.IsPlaying))
        {
            _stems.ForEach(static stem => stem.Voice.Stop());
        }
    }

    private void Balance(string channel, float target)
    {
        var decibels = _mixer[channel];
        if (target > decibels)
        {
            _mixer[channel] = Approach(Math.Max(decibels, Drowned), target);
        }
        else if (Time.Now >= _outgoingStaysUntil)
        {
            _mixer[channel] = Approach(decibels, target);
        }
    }
}
