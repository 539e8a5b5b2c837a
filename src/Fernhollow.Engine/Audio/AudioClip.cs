using Fernhollow.Engine.Audio.Synthesis;

namespace Fernhollow.Engine.Audio;

/// <summary>A sound. Its length is known at once; its samples are synthesised off the main thread when a device first wants them.</summary>
/// <remarks>The samples of music, some megabytes a song, are kept only until the last voice has done with them.</remarks>
public sealed class AudioClip
{
    private const double LongestEffect = 10;

    private readonly Score _score;
    private volatile Lazy<Task<short[]>> _samples;
    private int _voices;

    internal AudioClip(string name, Score score)
    {
        Name = name;
        Frames = score.Frames;
        Loops = score.Loops;
        _score = score;
        _samples = Unmade();
    }

    public string Name { get; }

    public int Frames { get; }

    public double Length => (double)Frames / Mixer.SampleRate;

    /// <summary>Whether its end was made to run into its start.</summary>
    public bool Loops { get; }

    /// <summary>Whether it is music, and no effect.</summary>
    internal bool IsLong => Length >= LongestEffect;

    /// <summary>The mono samples.</summary>
    public Task<short[]> PrepareAsync() => _samples.Value;

    /// <summary>Notes a voice that plays it. Both this and <see cref="Leave"/> are called under the mixer's gate.</summary>
    internal void Enter() => _voices++;

    internal void Leave()
    {
        if (--_voices == 0 && IsLong)
        {
            _samples = Unmade();
        }
    }

    internal short[]? SamplesIfReady() => _samples.Value is { IsCompletedSuccessfully: true } done ? done.Result : null;

    private Lazy<Task<short[]>> Unmade() => new(() => Task.Run(() => Synthesiser.Render(_score)));
}
