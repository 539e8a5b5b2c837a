namespace Fernhollow.Engine.Audio.Synthesis;

/// <summary>A timbre: sine partials and a band of noise around the pitch, under one envelope. Times are seconds.</summary>
internal sealed class Instrument
{
    private const float Step = 1f / Mixer.SampleRate, HighestHertz = 0.4f * Mixer.SampleRate;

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

    public float[] Play(Tone tone)
    {
        var samples = new float[(int)((tone.Seconds + Release) * Mixer.SampleRate)];
        var pitch = new float[samples.Length];
        for (var i = 0; i < samples.Length; i++)
        {
            var glide = MathF.Pow(tone.To / tone.From, Math.Min(1, i * Step / tone.Seconds));
            pitch[i] = tone.From * glide * (1 + Vibrato * MathF.Sin(MathF.Tau * VibratoHertz * i * Step));
        }

        foreach (var partial in Partials.Where(partial => partial[0] * Math.Max(tone.From, tone.To) < HighestHertz))
        {
            AddPartial(samples, pitch, partial[0], partial[1], partial[2]);
        }

        AddNoise(samples, pitch);
        for (var i = 0; i < samples.Length; i++)
        {
            var fading = 1 - Ease.Between(i * Step, tone.Seconds, tone.Seconds + Release);
            samples[i] *= Ease.InOutSine(Math.Min(1, i * Step / Attack)) * fading * fading;
        }

        return samples;
    }

    private static float FallPerSample(float decay) => decay > 0 ? MathF.Exp(-Step / decay) : 1;

    private static void AddPartial(float[] samples, float[] pitch, float ratio, float loudness, float decay)
    {
        var (phase, fall) = (0f, FallPerSample(decay));
        for (var i = 0; i < samples.Length && loudness > 1e-4f; i++)
        {
            samples[i] += loudness * MathF.Sin(MathF.Tau * phase);
            phase = (phase + ratio * pitch[i] * Step) % 1;
            loudness *= fall;
        }
    }

    /// <summary>White noise through a state-variable band-pass filter. The seed is fixed, so a sound is the same every time.</summary>
    private void AddNoise(float[] samples, float[] pitch)
    {
        var chance = new Random(samples.Length);
        float low = 0, band = 0, loudness = Noise, fall = FallPerSample(NoiseDecay);
        for (var i = 0; i < samples.Length && loudness > 1e-4f; i++)
        {
            var tuning = Math.Min(0.85f, MathF.Tau * pitch[i] * Step);
            low += tuning * band;
            band += tuning * (2 * chance.NextSingle() - 1 - low - NoiseWidth * band);
            samples[i] += loudness * band * MathF.Sqrt(NoiseWidth / tuning);
            loudness *= fall;
        }
    }
}
