namespace Fernhollow.Engine.Audio.Synthesis;

/// <summary>A timbre: sine partials and a band of noise around the pitch, under one envelope. Times are seconds.</summary>
internal sealed class Instrument
{
    private const float Step = 1f / Mixer.SampleRate, HighestHertz = 0.4f * Mixer.SampleRate, Inaudible = 1e-4f;

    /// <summary>Each is a multiple of the pitch, a loudness, and the time in which it falls to a third (0 for never).</summary>
    public float[][] Partials { get; init; } = [];

    public float Noise { get; init; }

    /// <summary>From about 0.1 for a whistle to 1.4 for a hiss.</summary>
    public float NoiseWidth { get; init; } = 1;

    public float NoiseDecay { get; init; }

    public float Attack { get; init; } = 0.004f;

    public float Release { get; init; } = 0.05f;

    /// <summary>The share by which the pitch wavers.</summary>
    public float Vibrato { get; init; }

    public float VibratoHertz { get; init; } = 5;

    /// <summary>Overwrites the samples, of which there are <see cref="Tone.Frames"/>.</summary>
    public void Play(Tone tone, Span<float> samples)
    {
        var partials = Partials.Where(partial => partial[0] * Math.Max(tone.From, tone.To) < HighestHertz)
            .Select(partial => new Sine(partial[0], partial[1], FallPerSample(partial[2]))).ToArray();

        // The seed is fixed, so a sound is the same every time.
        var noise = new NoiseBand(NoiseWidth, Noise, FallPerSample(NoiseDecay), new Random(samples.Length));
        for (var i = 0; i < samples.Length; i++)
        {
            var time = i * Step;
            var glide = MathF.Pow(tone.To / tone.From, Math.Min(1, time / tone.Seconds));
            var pitch = tone.From * glide * (1 + Vibrato * MathF.Sin(MathF.Tau * VibratoHertz * time));
            var sample = noise.Next(pitch);
            foreach (var partial in partials)
            {
                sample += partial.Next(pitch);
            }

            var fading = 1 - Ease.Between(time, tone.Seconds, tone.Seconds + Release);
            samples[i] = sample * Ease.InOutSine(Math.Min(1, time / Attack)) * fading * fading;
        }
    }

    private static float FallPerSample(float decay) => decay > 0 ? MathF.Exp(-Step / decay) : 1;

    private sealed class Sine(float ratio, float loudness, float fall)
    {
        private float _phase;

        public float Next(float pitch)
        {
            if (loudness <= Inaudible)
            {
                return 0;
            }

            var sample = loudness * MathF.Sin(MathF.Tau * _phase);
            _phase += ratio * pitch * Step;
            _phase -= MathF.Floor(_phase);
            loudness *= fall;
            return sample;
        }
    }

    /// <summary>White noise through a state-variable band-pass filter.</summary>
    private sealed class NoiseBand(float width, float loudness, float fall, Random chance)
    {
        private const float HighestTuning = 0.85f;

        private float _low, _band;

        public float Next(float pitch)
        {
            if (loudness <= Inaudible)
            {
                return 0;
            }

            var tuning = Math.Min(HighestTuning, MathF.Tau * pitch * Step);
            _low += tuning * _band;
            _band += tuning * (2 * chance.NextSingle() - 1 - _low - width * _band);
            var sample = loudness * _band * MathF.Sqrt(width / tuning);
            loudness *= fall;
            return sample;
        }
    }
}
