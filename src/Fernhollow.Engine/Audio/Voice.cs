namespace Fernhollow.Engine.Audio;

/// <summary>Plays one clip at a time into a channel of the mixer.</summary>
public sealed class Voice
{
    private readonly Mixer _mixer;
    private readonly MixerChannel _channel;
    private double _frame;
    private float _gain, _lastSample;

    // Whether the next block goes on with the wave that the last one ended in.
    private bool _isUnbroken;

    internal Voice(Mixer mixer, MixerChannel channel) => (_mixer, _channel) = (mixer, channel);

    public AudioClip? Clip { get; private set; }

    public float Volume { get; set; } = 1;

    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds into the clip.</summary>
    public double Position => _frame / Mixer.SampleRate;

    public void Play(AudioClip clip, double position = 0)
    {
        lock (_mixer.Gate)
        {
            // The new clip first, which may be the old one.
            clip.Enter();
            End();
            Clip = clip;
            IsPlaying = true;
            _frame = Math.Clamp(Math.Round(position * Mixer.SampleRate), 0, clip.Frames);
            _gain = Volume * _channel.Gain;
            _isUnbroken = false;
            _mixer.Enlist(this);
        }
    }

    /// <summary>Starts a clip at the very sample that another voice has reached.</summary>
    public void PlayInStepWith(Voice leader, AudioClip clip)
    {
        lock (_mixer.Gate)
        {
            Play(clip, leader.Position);
        }
    }

    public void Stop()
    {
        lock (_mixer.Gate)
        {
            End();
        }
    }

    internal void Advance(Span<float> samples, int frames)
    {
        if (!IsPlaying || Clip is not { } clip)
        {
            FallSilent();
            return;
        }

        var gain = Volume * _channel.Gain;
        var step = (double)Math.Max(0, Pitch);
        if (!samples.IsEmpty && gain + _gain > 0 && clip.SamplesIfReady() is { } source)
        {
            MixInto(samples, source, step, gain);
        }
        else
        {
            FallSilent();
        }

        _gain = gain;
        _frame += frames * step;
        if (Loop)
        {
            _frame %= clip.Frames;
        }
        else if (_frame >= clip.Frames)
        {
            _frame = clip.Frames;
            End();
        }
    }

    /// <summary>Takes the place of a block in which the voice is not heard.</summary>
    internal void FallSilent()
    {
        _mixer.Declicker.Bridge(_lastSample, 0);
        _lastSample = 0;
        _isUnbroken = false;
    }

    private void End()
    {
        if (IsPlaying)
        {
            IsPlaying = false;
            Clip?.Leave();
        }
    }

    /// <summary>The gain slides over the block, so that a change of volume makes no click.</summary>
    private void MixInto(Span<float> samples, short[] source, double step, float gain)
    {
        if (!_isUnbroken)
        {
            _mixer.Declicker.Bridge(_lastSample, _gain * SampleAt(source, _frame));
            _isUnbroken = true;
        }

        var frames = samples.Length / Mixer.Channels;
        for (var i = 0; i < frames; i++)
        {
            _lastSample = float.Lerp(_gain, gain, (float)i / frames) * SampleAt(source, _frame + i * step);
            samples[2 * i] += _lastSample;
            samples[2 * i + 1] += _lastSample;
        }
    }

    private float SampleAt(short[] source, double place)
    {
        if (!Loop && place >= source.Length - 1)
        {
            return 0;
        }

        var index = (int)place % source.Length;
        return float.Lerp(source[index], source[(index + 1) % source.Length], (float)(place % 1)) / short.MaxValue;
    }
}
