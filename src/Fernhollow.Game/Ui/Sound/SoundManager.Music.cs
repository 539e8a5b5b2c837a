using Fernhollow.Engine.Audio;
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Sound;

// The music: a base song, and a second layer that keeps in step with it.
public sealed partial class SoundManager
{
    private readonly MusicLayer _base, _second;
    private Routine? _themeChange;

    public SoundNameBGM Theme { get; private set; }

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

    public void MuteBGMLayer() => StartRoutine(FadeChannelVolume(Channel.Theme, PlayerDecibels(), Silent));

    public void UnmuteBGMLayer() => StartRoutine(FadeChannelVolume(Channel.Theme, Silent, PlayerDecibels()));

    private static float PlayerDecibels() => 20 * MathF.Log10(GameManager.User.Settings.SoundVolume);

    private static IEnumerator<Wait> FadeOut(Voice voice)
    {
        yield return Wait.For(Fade(FadeSeconds, t => voice.Volume = 1 - t));
        voice.Stop();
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
