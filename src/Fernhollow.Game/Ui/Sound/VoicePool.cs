using Fernhollow.Engine.Audio;

namespace Fernhollow.Game.Ui.Sound;

/// <summary>A few voices that take turns.</summary>
internal sealed class VoicePool(Mixer mixer, string channel, int count)
{
    private const double MomentSeconds = 0.03;

    private readonly Voice[] _voices = [.. Enumerable.Range(0, count).Select(_ => mixer.CreateVoice(channel))];

    /// <summary>The index of the voice that was chosen last.</summary>
    public int Current { get; private set; }

    public Voice this[int index] => _voices[index];

    /// <summary>Moves on to the next silent voice; with none it stays where it is.</summary>
    public bool MoveToFree()
    {
        for (var step = 1; step <= count; step++)
        {
            if (!_voices[(Current + step) % count].IsPlaying)
            {
                Current = (Current + step) % count;
                return true;
            }
        }

        return false;
    }

    /// <summary>The index of a voice that began to play a clip only a moment ago, or -1.</summary>
    public int JustBegun(AudioClip clip) =>
        Array.FindIndex(_voices, voice => voice is { IsPlaying: true, Loop: false } && voice.Clip == clip && voice.Position < MomentSeconds);
}
