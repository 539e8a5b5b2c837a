namespace Fernhollow.Engine.Audio;

/// <summary>Spreads the mix, whose sounds are all mono, over both loudspeakers. Through a single one it sounds as before.</summary>
internal sealed class Widener
{
    private const int DelayFrames = Mixer.SampleRate * 13 / 1000;

    /// <summary>Lower notes stay in the middle, where they carry.</summary>
    private const float LowestHertz = 300;

    private const float Width = 0.3f, Inaudible = 1e-9f;

    private readonly float[] _late = new float[DelayFrames];
    private float _low;
    private int _next;

    /// <summary>What comes late to one ear comes late and upside down to the other.</summary>
    public void Spread(Span<float> samples)
    {
        const float LowShare = MathF.Tau * LowestHertz / Mixer.SampleRate;
        for (var i = 0; i < samples.Length; i += Mixer.Channels)
        {
            var middle = (samples[i] + samples[i + 1]) / 2;
            _low += LowShare * (middle - _low);
            _low = MathF.Abs(_low) < Inaudible ? 0 : _low;

            var side = Width * _late[_next];
            _late[_next] = middle - _low;
            _next = (_next + 1) % DelayFrames;
            samples[i] += side;
            samples[i + 1] -= side;
        }
    }
}
