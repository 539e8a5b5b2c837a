using Fernhollow.Engine.Audio.Synthesis;

namespace Fernhollow.Engine.Audio;

/// <summary>A sound. Its length is known at once; its samples are synthesised off the main thread when a device first wants them.</summary>
public sealed class AudioClip
{
    private readonly Lazy<Task<short[]>> _samples;

    internal AudioClip(string name, Score score)
    {
        Name = name;
        Frames = score.Frames;
        Loops = score.Loops;
        _samples = new Lazy<Task<short[]>>(() => Task.Run(() => Synthesiser.Render(score)));
    }

    public string Name { get; }

    public int Frames { get; }

    public double Length => (double)Frames / Mixer.SampleRate;

    /// <summary>Whether its end was made to run into its start.</summary>
    public bool Loops { get; }

    /// <summary>The mono samples.</summary>
    public Task<short[]> PrepareAsync() => _samples.Value;

    internal short[]? SamplesIfReady() => _samples.Value is { IsCompletedSuccessfully: true } done ? done.Result : null;
}
