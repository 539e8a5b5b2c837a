namespace Fernhollow.Engine.Audio;

/// <summary>Turns the step in the wave where a sound is cut off, or comes in halfway, into a slope too gentle to click.</summary>
internal sealed class Declicker
{
    /// <summary>A step falls to a third in three milliseconds.</summary>
    private const float FallPerFrame = 0.99f;

    private const float Inaudible = 1e-5f;

    private float _offset;

    /// <summary>Notes that a voice's wave jumps between the last block and the one being mixed.</summary>
    public void Bridge(float from, float to) => _offset += from - to;

    public void AddTo(Span<float> samples)
    {
        for (var i = 0; i < samples.Length && MathF.Abs(_offset) > Inaudible; i += Mixer.Channels)
        {
            samples[i] += _offset;
            samples[i + 1] += _offset;
            _offset *= FallPerFrame;
        }
    }
}
