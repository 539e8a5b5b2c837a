using Fernhollow.Engine.Audio;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Ui.Sound;

// Effects. Playing one returns its voice's index, by which a loop is stopped, or NoVoice.
public sealed partial class SoundManager
{
    public const int NoVoice = -1;

    private const int NormalVoices = 5, SpecialVoices = 2;
    private const float LoopFadeSeconds = 0.5f, WheelSeconds = 4;

    private readonly VoicePool _normal, _special;
    private readonly Routine?[] _fadeOuts = new Routine?[NormalVoices];
    private Routine? _ducking, _wheel;
    private int _beeVoice = NoVoice;

    /// <summary>How long the wheel of fortune turns, which spaces the needle's ticks.</summary>
    public float WheelTimeTotal { get; set; }

    /// <summary>Degrees a second.</summary>
    public float WheelSpeed { get; set; }

    /// <param name="soundName">The effect.</param>
    /// <param name="pitch">Lowers it by a random amount, up to an octave.</param>
    /// <param name="loop">Repeats it until <see cref="StopLoopedSound"/>.</param>
    /// <param name="volume">From 0 to 1.</param>
    public int PlayNormalSound(SoundName soundName, bool pitch = false, bool loop = false, float volume = 1) =>
        PlayNormalSound(Pick($"{soundName}"), loop, pitch, volume);

    public int PlayNormalSound(SoundNameCustomer soundName, bool loop = false, float volume = 1) =>
        Play(Pick($"{soundName}"), loop, 1, volume);

    public int PlayNormalSound(SoundNameElf soundName, bool loop = false, float volume = 1) => Play(Pick($"{soundName}"), loop, 1, volume);

    public int PlayNormalSound(AudioClip? clip, bool loop = false, bool pitch = false, float volume = 1) =>
        Play(clip, loop, pitch ? float.Lerp(0.5f, 1, _chance.NextSingle()) : 1, volume);

    public int PlayNeedle(SoundName soundName, float pitch, bool loop = false) => PlayCustomSound(Pick($"{soundName}"), loop, pitch);

    /// <summary>Plays at the volume that the voice had last.</summary>
    public int PlayCustomSound(AudioClip? clip, bool loop, float pitch) => Play(clip, loop, pitch, null);

    public void StopLoopedSound(int index)
    {
        if (index != NoVoice && _normal[index] is { Loop: true, IsPlaying: true } voice)
        {
            _fadeOuts[index]?.Stop();
            _fadeOuts[index] = StartRoutine(FadeOutLoop(voice));
        }
    }

    /// <summary>Plays a jingle, and hushes the other effects for a while. It is dropped when two are playing already.</summary>
    public void PlaySpecialSound(SoundName soundName, float fadeOutDuration)
    {
        if (Pick($"{soundName}") is { } clip && _special.MoveToFree())
        {
            _special[_special.Current].Play(clip);
            _ducking?.Stop();
            _ducking = StartRoutine(Duck(fadeOutDuration));
        }
    }

    public void ToggleBeeSound(bool on)
    {
        StopLoopedSound(_beeVoice);
        _beeVoice = on ? PlayNormalSound(SoundName.BeeLoop, loop: true) : NoVoice;
    }

    public void StartWheelSpin()
    {
        PlayNeedle(SoundName.WheelStart, 1);
        _wheel?.Stop();
        _wheel = StartRoutine(TickWheel());
    }

    public void StopWheelSpinSound()
    {
        _wheel?.Stop();
        PlayNeedle(SoundName.ReceiveItem, 1);
    }

    private static IEnumerator<Wait> FadeOutLoop(Voice voice)
    {
        var start = voice.Volume;
        yield return Wait.For(Fade(LoopFadeSeconds, t => voice.Volume = start * (1 - t)));
        voice.Stop();
        voice.Volume = 1;
        voice.Loop = false;
    }

    private int Play(AudioClip? clip, bool loop, float pitch, float? volume)
    {
        if (clip is null)
        {
            return NoVoice;
        }

        // A row of rewards, or a garden that ripens at once, would be as many times as loud.
        if (!loop && _normal.JustBegun(clip) is not NoVoice and var sounding)
        {
            return sounding;
        }

        _normal.MoveToFree();
        var voice = _normal[_normal.Current];
        if (_fadeOuts[_normal.Current] is { } fadeOut)
        {
            fadeOut.Stop();
            voice.Volume = 1;
        }

        voice.Loop = loop;
        voice.Pitch = pitch;
        voice.Volume = volume ?? voice.Volume;
        voice.Play(clip);
        return _normal.Current;
    }

    private IEnumerator<Wait> Duck(float seconds)
    {
        yield return Wait.For(FadeChannelVolume(Channel.Normal, 0, Silent));
        yield return Wait.Seconds(seconds);
        yield return Wait.For(FadeChannelVolume(Channel.Normal, Silent, 0));
    }

    private IEnumerator<Wait> TickWheel()
    {
        const float SlowSpeed = 30, FastSpeed = 450, FewestTicks = 3, MostTicks = 18, PitchRise = 0.186f;
        for (var end = Time.Real + WheelSeconds; Time.Real < end;)
        {
            var pace = Ease.Between(WheelSpeed, SlowSpeed, FastSpeed);
            PlayNeedle(SoundName.NeedlerTick, 1 + PitchRise * pace);
            yield return Wait.RealSeconds(Math.Clamp(WheelTimeTotal / float.Lerp(FewestTicks, MostTicks, pace), 0.001f, 1));
        }
    }
}
