using Fernhollow.Engine.Audio;

namespace Fernhollow.Game.Ui.Sound;

/// <summary>A part of the music that changes from song to song: one voice plays the new song while its twin fades out the old one.</summary>
/// <remarks>It follows the latest choice alone, frame by frame, so an earlier one cannot come in after it.</remarks>
/// <param name="leader">The layer that this one keeps in step with; none for the theme itself.</param>
internal sealed class MusicLayer(Mixer mixer, string channel, string twinChannel, MusicLayer? leader = null)
{
    private const float FadeSeconds = 1;

    /// <summary>Themes are written in phrases of four or two bars.</summary>
    private const int PhrasesPerTheme = 8;

    private readonly Dictionary<AudioClip, double> _leftAt = [];
    private Voice _voice = CreateVoice(mixer, channel), _twin = CreateVoice(mixer, twinChannel);
    private AudioClip? _next;
    private double _startsAt;

    /// <param name="song">It comes in after the pause, or at once if nothing has played.</param>
    /// <param name="pause">In seconds.</param>
    public void Change(AudioClip song, float pause)
    {
        if (Plays(_voice, song))
        {
            return;
        }

        if (_voice.IsPlaying)
        {
            _startsAt = Time.Now + pause;
        }

        if (_voice.IsPlaying || Plays(_twin, song))
        {
            (_voice, _twin) = (_twin, _voice);
        }

        // What has not faded out yet only has to grow again.
        if (Plays(_voice, song))
        {
            _next = null;
        }
        else
        {
            _next = song;
            Leave(_voice);
        }
    }

    /// <summary>Stops without a fade.</summary>
    public void Stop()
    {
        _next = null;
        Leave(_voice);
        Leave(_twin);
    }

    public void Update()
    {
        var step = Time.Delta / FadeSeconds;
        _voice.Volume = Math.Min(1, _voice.Volume + step);
        _twin.Volume = Math.Max(0, _twin.Volume - step);
        if (_twin.Volume == 0)
        {
            Leave(_twin);
        }

        if (_next is { } song && Time.Now >= _startsAt && leader?._voice.IsPlaying != false && IsReady(song))
        {
            _next = null;
            Start(song);
        }
    }

    private static Voice CreateVoice(Mixer mixer, string channel)
    {
        var voice = mixer.CreateVoice(channel);
        voice.Loop = true;
        return voice;
    }

    private static bool Plays(Voice voice, AudioClip song) => voice.IsPlaying && voice.Clip == song;

    // Without a device nothing is ever synthesised.
    private bool IsReady(AudioClip song) => !mixer.HasDevice || song.PrepareAsync().IsCompleted;

    /// <summary>A melody, which comes in halfway, fades in. So does the very first theme; the later ones begin with a phrase.</summary>
    private void Start(AudioClip song)
    {
        _voice.Volume = leader is null && _twin.Clip is not null ? 1 : 0;
        if (leader is null)
        {
            _voice.Play(song, NextPhrase(song));
        }
        else
        {
            _voice.PlayInStepWith(leader._voice, song);
        }
    }

    /// <summary>Where a theme goes on that was left before, in seconds.</summary>
    private double NextPhrase(AudioClip theme)
    {
        var phrase = theme.Length / PhrasesPerTheme;
        return Math.Ceiling(_leftAt.GetValueOrDefault(theme) / phrase) % PhrasesPerTheme * phrase;
    }

    private void Leave(Voice voice)
    {
        if (voice is { IsPlaying: true, Clip: { } song })
        {
            _leftAt[song] = voice.Position;
            voice.Stop();
        }
    }
}
