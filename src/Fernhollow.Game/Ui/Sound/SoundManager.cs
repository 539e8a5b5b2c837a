using Fernhollow.Engine.Audio;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;

namespace Fernhollow.Game.Ui.Sound;

/// <summary>Plays the game's sounds and music, and carries the player's sound settings into the mixer.</summary>
public sealed partial class SoundManager : SaveLoadManager<SoundManager>, IUpdate
{
    private const float Silent = MixerChannel.Silent, FadeSeconds = 1;

    private readonly Mixer _mixer = Mixer.Current;

    // Sounds draw from a source of their own, so that playing one never changes what happens in the game.
    private readonly Random _chance = new(Chance.Source.Next());

    public SoundManager()
    {
        _mixer.AddChannel(Channel.Master);
        _mixer.AddChannel(Channel.Effects, Channel.Master);
        _mixer.AddChannel(Channel.Normal, Channel.Effects);
        _mixer.AddChannel(Channel.Music, Channel.Master);
        _mixer.AddChannel(Channel.Theme, Channel.Music);
        _mixer.AddChannel(Channel.Layer, Channel.Theme);
        _mixer.AddChannel(Channel.LayerFade, Channel.Theme);
        _mixer.AddChannel(Channel.Stems, Channel.Music, Silent);
        _normal = new VoicePool(_mixer, Channel.Normal, NormalVoices);
        _special = new VoicePool(_mixer, Channel.Effects, SpecialVoices);
        _base = new MusicLayer(_mixer, Channel.Theme, Channel.Theme);
        _second = new MusicLayer(_mixer, Channel.Layer, Channel.LayerFade, _base);
        foreach (var stem in Enum.GetNames<SoundNameDwarf>())
        {
            _stems.Add(new Stem(stem, _mixer.AddChannel(stem, Channel.Stems, Silent), _mixer.CreateVoice(stem)));
        }
    }

    public Mixer GetAudioMixer() => _mixer;

    public void Update()
    {
        _base.Update();
        _second.Update();
        BalanceMusic();
    }

    public override void Initialize()
    {
        LoadStems();
        GameManager.Instance.EventSettingsChanged += SetSettings;
        Whereabouts.Instance.OnArrived += PlayThemeOfPlace;
        SetSettings();
    }

    /// <summary>Applies the player's settings, and stores them on the device for the next start's loading screen.</summary>
    public void SetSettings()
    {
        var settings = GameManager.User.Settings;
        settings.NormalizeVolume();
        Application.Settings.Set(Channel.Master, 20 * MathF.Log10(settings.SoundVolume));
        Application.Settings.Set(Channel.Music, settings.MusicActive ? 1 : 0);
        Application.Settings.Set(Channel.Effects, settings.SoundsActive ? 1 : 0);
        ApplyStoredSettings();
        _mixer[Channel.Layer] = _mixer[Channel.LayerFade] = settings.MultiLayerActive ? 0 : Silent;
    }

    /// <summary>Gets the short sounds ready to be heard. It takes a second of work, which would hold up a start.</summary>
    public void PrepareEffects()
    {
        if (_mixer.HasDevice)
        {
            _ = SoundBank.Current.PrepareEffectsAsync();
        }
    }

    protected override void OnCreate() => Node.Add(Metronom);

    protected override void OnSceneStarted() => ApplyStoredSettings();

    protected override void OnDestroy() => _mixer.StopAll();

    /// <summary>Calls with the progress once a frame, and always with 1 at the end, however slow the last frame was.</summary>
    private static IEnumerator<Wait> Fade(float seconds, Action<float> apply)
    {
        for (var elapsed = 0f; elapsed < seconds; elapsed += Time.Delta)
        {
            apply(elapsed / seconds);
            yield return Wait.Frame;
        }

        apply(1);
    }

    private IEnumerator<Wait> FadeChannelVolume(string channel, float start, float target) =>
        Fade(FadeSeconds, t => _mixer[channel] = float.Lerp(start, target, t));

    private void ApplyStoredSettings()
    {
        _mixer[Channel.Master] = Application.Settings.GetFloat(Channel.Master);
        _mixer[Channel.Music] = Application.Settings.GetInt(Channel.Music, 1) == 0 ? Silent : 0;
        _mixer[Channel.Effects] = Application.Settings.GetInt(Channel.Effects, 1) == 0 ? Silent : 0;
    }

    private AudioClip? Pick(string name)
    {
        var takes = SoundBank.Current.Takes(name);
        if (takes.Count == 0)
        {
            Art.ReportMissing($"sound {name}");
            return null;
        }

        var clip = takes[_chance.Next(takes.Count)];
        if (_mixer.HasDevice)
        {
            // A song is chosen some time before it sounds, and its first notes would be lost if it were only made then.
            _ = clip.PrepareAsync();
        }

        return clip;
    }
}
