using System.Runtime.InteropServices;
using SkiaSharp;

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
        // Not on the collected heap, where a song's five megabytes would stay long after it.
        using var memory = SKData.Create(sizeof(float) * (score.Frames + (score.Loops ? TailFrames : 0)));
        var mix = MemoryMarshal.Cast<byte, float>(memory.Span);
        mix.Clear();
        AddNotes(mix, score);
        AddRoom(mix);
        return Level(score.Loops ? FoldTail(mix, score.Frames) : FadeOut(mix), score.Level);
    }

    // Tone by tone through one buffer: an array for each would keep the collector busy while the game starts.
    private static void AddNotes(Span<float> mix, Score score)
    {
        var buffer = new float[score.Notes.Select(note => note.Tone.Frames).DefaultIfEmpty().Max()];
        foreach (var notes in score.Notes.GroupBy(note => note.Tone))
        {
            var samples = buffer.AsSpan(..notes.Key.Frames);
            notes.Key.Instrument.Play(notes.Key, samples);
            foreach (var note in notes)
            {
                var offset = (int)(note.Start * Mixer.SampleRate);
                for (var i = 0; i < samples.Length && offset + i < mix.Length; i++)
                {
                    mix[offset + i] += note.Gain * samples[i];
                }
            }
        }
    }

    // In place, like the steps after it: a song's samples are many megabytes.
    private static void AddRoom(Span<float> mix)
    {
        var lines = Array.ConvertAll(s_wallFrames, delay => new float[delay]);
        var echoes = new float[s_wallFrames.Length];
        for (var i = 0; i < mix.Length; i++)
        {
            var dry = mix[i];
            for (var wall = 0; wall < lines.Length; wall++)
            {
                ref var delayed = ref lines[wall][i % lines[wall].Length];
                var damped = echoes[wall] + RoomDamping * (delayed - echoes[wall]);
                echoes[wall] = damped = MathF.Abs(damped) < 1e-12f ? 0 : damped;
                delayed = dry + RoomFeedback * damped;
                mix[i] += RoomShare * damped;
            }
        }
    }

    /// <summary>What rings on past a loop's end belongs to its start; that is what makes the seam silent.</summary>
    private static Span<float> FoldTail(Span<float> mix, int frames)
    {
        for (var i = frames; i < mix.Length; i++)
        {
            mix[i % frames] += mix[i];
        }

        return mix[..frames];
    }

    private static Span<float> FadeOut(Span<float> mix)
    {
        for (var i = 0; i < Math.Min(mix.Length, WindowFrames); i++)
        {
            mix[^(i + 1)] *= (float)i / WindowFrames;
        }

        return mix;
    }

    private static short[] Level(Span<float> mix, float decibels)
    {
        var energy = 0.0;
        var mostEnergy = 0.0;
        var peak = 0f;
        for (var i = 0; i < mix.Length; i++)
        {
            energy = (i % WindowFrames == 0 ? 0 : energy) + mix[i] * mix[i];
            mostEnergy = Math.Max(mostEnergy, energy);
            peak = Math.Max(peak, MathF.Abs(mix[i]));
        }

        var loudest = MathF.Sqrt((float)mostEnergy / WindowFrames);
        var gain = Math.Min(CommonLoudness * MathF.Pow(10, decibels / 20) / loudest, HighestPeak / peak);
        var samples = new short[mix.Length];
        for (var i = 0; i < mix.Length; i++)
        {
            samples[i] = (short)(mix[i] * gain * short.MaxValue);
        }

        return samples;
    }
}
