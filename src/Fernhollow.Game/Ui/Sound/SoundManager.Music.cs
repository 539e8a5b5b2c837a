using Fernhollow.Engine.Audio;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Ui.Sound;

// The music: a base song, and a second layer that keeps in step with it.
public sealed partial class SoundManager
{
    private const float CrossFadeDelay = 0.25f, ThemePause = 0.5f;

    private readonly MusicLayer _base, _second;
    private readonly List<Screen> _mutingScreens = [];
    private Routine? _themeChange;
    private double _outgoingStaysUntil;

    public SoundNameBGM Theme { get; private set; }

    private bool IsMuted => _mutingScreens.Exists(static screen => screen is { ActiveInScene: true, IsClosing: false });

    public void PlayBGM(SoundNameBGM name, float changeDuration)
    {
        if (name == SoundNameBGM.None || Pick($"{name}") is not { } song)
        {
            return;
        }

        Theme = name;

        // Also while the layer is silent between two songs, or the earlier choice would come in after this one.
        _themeChange?.Stop();
        if (_base.Voice.IsPlaying)
        {
            _themeChange = StartRoutine(ChangeSong(_base, song, changeDuration));
        }
        else
        {
            FadeIn(_base.Voice);
            _base.Voice.Play(song);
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

    private void PlayThemeOfPlace()
    {
        if (Whereabouts.Instance.InView is { } place && place.Theme != Theme)
        {
            PlayBGM(place.Theme, ThemePause);
            PlayBGMLayerSong(ThemePause);
        }
    }

    private static IEnumerator<Wait> FadeOut(Voice voice)
    {
        yield return Wait.For(Fade(FadeSeconds, t => voice.Volume = 1 - t));
        voice.Stop();
    }

    private static float Approach(float decibels, float target)
    {
        var step = -Silent / FadeSeconds * Time.Delta;
        return Math.Clamp(target, decibels - step, decibels + step);
    }

    /// <summary>
    /// The one place that sets how loud theme and song are. It follows, frame by frame, from whether a screen mutes them and whether dwarfs sing.
    /// </summary>
    private void BalanceMusic()
    {
        var song = _singing is null ? Silent : BusDecibelsPerStem * BalanceStems(_singing);
        Balance(Channel.Theme, IsMuted || _singing is not null ? Silent : 0);
        Balance(Channel.Stems, IsMuted ? Silent : song);
    }

    private void Balance(string channel, float target)
    {
        // What comes in has a short start on what goes out, or there would be a hole between them.
        if (target > _mixer[channel] || Time.Now >= _outgoingStaysUntil)
        {
            _mixer[channel] = Approach(_mixer[channel], target);
        }
    }

    private void FadeIn(Voice voice) => StartRoutine(Fade(FadeSeconds, t => voice.Volume = t));

    private void PlayOnSecondLayer(string kind, float changeDuration)
    {
        if (Theme == SoundNameBGM.None || Pick($"{Theme}{kind}") is not { } song)
        {
            return;
        }

        if (_second.Voice.IsPlaying)
        {
            StartRoutine(ChangeSong(_second, song, changeDuration));
        }
        else
        {
            _second.Voice.PlayInStepWith(_base.Voice, song);
        }
    }

    private IEnumerator<Wait> ChangeSong(MusicLayer layer, AudioClip song, float pause)
    {
        StartRoutine(FadeOut(layer.Twin));
        lock (_mixer.Gate)
        {
            layer.Twin.PlayInStepWith(layer.Voice, layer.Voice.Clip ?? song);
            layer.Voice.Stop();
        }

        yield return Wait.Seconds(pause);

        layer.Voice.Volume = 1;
        if (layer == _base)
        {
            layer.Voice.Play(song);
            KeepSecondLayerInStep();
        }
        else
        {
            FadeIn(layer.Voice);
            layer.Voice.PlayInStepWith(_base.Voice, song);
        }
    }

    /// <summary>A melody that came in while the base was silent took its place from the old song, and would stay off the beat.</summary>
    private void KeepSecondLayerInStep()
    {
        if (_second.Voice is { IsPlaying: true, Clip: { } melody })
        {
            _second.Voice.PlayInStepWith(_base.Voice, melody);
        }
    }

    /// <summary>A voice, and the twin that takes over its old song to fade it out.</summary>
    private sealed class MusicLayer
    {
        public MusicLayer(Voice voice, Voice twin)
        {
            Voice = voice;
            Twin = twin;
            voice.Loop = true;
            twin.Loop = true;
        }

        public Voice Voice { get; }

        public Voice Twin { get; }
    }
}
