namespace Fernhollow.Engine.Audio;

/// <summary>A block of sound on its way out.</summary>
/// <param name="samples">Interleaved stereo that may be added to; empty when no device listens.</param>
/// <param name="start">The audio clock at its first frame, in frames.</param>
/// <param name="frames">Its length.</param>
public delegate void AudioBlockHandler(Span<float> samples, long start, int frames);

/// <summary>A volume control in the mixer's tree.</summary>
public sealed class MixerChannel(MixerChannel? parent)
{
    public const float Silent = -80;

    /// <summary>Reads back exactly as it was set.</summary>
    public float Decibels { get; set; }

    internal float Gain => Decibels <= Silent ? 0 : MathF.Pow(10, Decibels / 20) * (parent?.Gain ?? 1);
}

/// <summary>
/// Sums the playing voices through a tree of named channels. With no device it keeps time by the frames and renders nothing.
/// </summary>
public sealed class Mixer
{
    public const int SampleRate = 32_000, Channels = 2;

    private const float Knee = 0.8f;

    private readonly Dictionary<string, MixerChannel> _channels = [];
    private readonly List<Voice> _playing = [];
    private readonly Widener _widener = new();
    private double _framesOwed;
    private long _clock;

    /// <summary>Raised for every block, on the audio thread when there is a device.</summary>
    public event AudioBlockHandler? BlockMixed;

    public static Mixer Current => GameHost.Current.Mixer;

    /// <summary>Whether somebody calls <see cref="Render"/>.</summary>
    public bool HasDevice { get; set; }

    /// <summary>Holds every voice where it is, since the routines that fade and stop them stand still too.</summary>
    public bool IsPaused { get; internal set; }

    /// <summary>Frames played since the start.</summary>
    public long Clock => Volatile.Read(ref _clock);

    /// <summary>No block is mixed while this is held, so voices that start under it start on the same sample.</summary>
    public Lock Gate { get; } = new();

    internal Declicker Declicker { get; } = new();

    /// <summary>A channel's volume in decibels.</summary>
    public float this[string channel]
    {
        get => _channels[channel].Decibels;
        set => _channels[channel].Decibels = value;
    }

    /// <summary>Adds a channel, or replaces the one of that name.</summary>
    public MixerChannel AddChannel(string name, string? parent = null, float decibels = 0) =>
        _channels[name] = new MixerChannel(parent is null ? null : _channels[parent]) { Decibels = decibels };

    public Voice CreateVoice(string channel) => new(this, _channels[channel]);

    public void StopAll()
    {
        lock (Gate)
        {
            _playing.ForEach(voice => voice.Stop());
        }
    }

    /// <summary>Fills a block of interleaved stereo samples. Any thread may call this, one at a time.</summary>
    public void Render(Span<float> samples)
    {
        samples.Clear();
        if (IsPaused)
        {
            Hold();
        }
        else
        {
            Advance(samples, samples.Length / Channels);
        }

        Declicker.AddTo(samples);
        _widener.Spread(samples);
        foreach (ref var sample in samples)
        {
            // Many sounds at once are bent softly below full scale, never cut off.
            var excess = MathF.Abs(sample) - Knee;
            sample = excess <= 0 ? sample : MathF.CopySign(Knee + (1 - Knee) * MathF.Tanh(excess / (1 - Knee)), sample);
        }
    }

    internal void PassTime(float seconds)
    {
        if (!HasDevice)
        {
            _framesOwed += (double)seconds * SampleRate;
            Advance([], (int)Math.Min(_framesOwed, int.MaxValue));
            _framesOwed %= 1;
        }
    }

    internal void Enlist(Voice voice)
    {
        if (!_playing.Contains(voice))
        {
            _playing.Add(voice);
        }
    }

    private void Hold()
    {
        lock (Gate)
        {
            _playing.ForEach(static voice => voice.FallSilent());
        }
    }

    private void Advance(Span<float> samples, int frames)
    {
        lock (Gate)
        {
            foreach (var voice in _playing)
            {
                voice.Advance(samples, frames);
            }

            _playing.RemoveAll(static voice => !voice.IsPlaying);
            BlockMixed?.Invoke(samples, _clock, frames);
            Volatile.Write(ref _clock, _clock + frames);
        }
    }
}
