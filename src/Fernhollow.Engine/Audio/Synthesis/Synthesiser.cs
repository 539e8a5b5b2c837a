namespace Fernhollow.Engine.Audio.Synthesis;

/// <summary>Turns a score into samples: plays its notes in a small room and brings the result to the common loudness.</summary>
internal static class Synthesiser
{
    /// <summary>The root mean square of a sound's loudest tenth of a second, at level 0.</summary>
    private const float CommonLoudness = 0.14f;

    private const float HighestPeak = 0.8f, RoomShare = 0.07f, RoomFeedback = 0.6f, RoomDamping = 0.35f;
    private const int TailFrames = 4 * Mixer.SampleRate, WindowFrames = Mixer.SampleRate / 10;

    private static readonly int[] s_wallFrames = [1031, 1327, 1697, 2129];

    public static short[] Render(Score score)
    {
        var mix = new float[score.Frames + TailFrames];
        var played = new Dictionary<Tone, float[]>();
        foreach (var (tone, start, gain) in score.Notes)
        {
            var note = played.TryGetValue(tone, out var known) ? known : played[tone] = tone.Instrument.Play(tone);
            var offset = (int)(start * Mixer.SampleRate);
            for (var i = 0; i < note.Length && offset + i < mix.Length; i++)
            {
                mix[offset + i] += gain * note[i];
            }
        }

        mix = InRoom(mix);
        return Level(score.Loops ? FoldTail(mix, score.Frames) : FadeOut(mix, score.Frames), score.Level);
    }

    private static float[] InRoom(float[] dry)
    {
        var wet = (float[])dry.Clone();
        foreach (var delay in s_wallFrames)
        {
            var (line, damped) = (new float[delay], 0f);
            for (var i = 0; i < dry.Length; i++)
            {
                damped += RoomDamping * (line[i % delay] - damped);
                damped = MathF.Abs(damped) < 1e-12f ? 0 : damped;
                line[i % delay] = dry[i] + RoomFeedback * damped;
                wet[i] += RoomShare * damped;
            }
        }

        return wet;
    }

    /// <summary>What rings on past a loop's end belongs to its start; that is what makes the seam silent.</summary>
    private static float[] FoldTail(float[] mix, int frames)
    {
        for (var i = frames; i < mix.Length; i++)
        {
            mix[i % frames] += mix[i];
        }

        return mix[..frames];
    }

    private static float[] FadeOut(float[] mix, int frames)
    {
        for (var i = 0; i < Math.Min(frames, WindowFrames); i++)
        {
            mix[frames - 1 - i] *= (float)i / WindowFrames;
        }

        return mix[..frames];
    }

    private static short[] Level(float[] mix, float decibels)
    {
        var loudest = MathF.Sqrt(mix.Chunk(WindowFrames).Max(window => window.Sum(sample => sample * sample)) / WindowFrames);
        var gain = Math.Min(CommonLoudness * MathF.Pow(10, decibels / 20) / loudest, HighestPeak / mix.Max(MathF.Abs));
        return Array.ConvertAll(mix, sample => (short)(sample * gain * short.MaxValue));
    }
}
