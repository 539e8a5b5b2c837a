using Fernhollow.Engine.Audio;
using Fernhollow.Game.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Ui.Sound;

/// <summary>The stems that the player has switched on, for each kind of garden that has singing dwarfs.</summary>
public sealed class DwarfSoundSaveData
{
    public List<string> BeeGardenDwarfs { get; init; } = [];

    public List<string> MonsterPlantGardenDwarfs { get; init; } = [];
}

// The singing dwarfs' song, whose stems the player switches on and off on the bar.
public sealed partial class SoundManager
{
    private const string SaveKey = "DwarfSoundData";
    private const int SongBars = 16, SongTempo = 105;
    private const float BusDecibelsPerStem = -1.025f, CrossFadeDelay = 0.25f;

    private readonly Dictionary<SoundNameDwarf, Voice> _stems = [];
    private DwarfSoundSaveData _chosen = new();
    private List<string> _chosenHere = [];
    private int _playingStems = 1;
    private Routine? _stopping;

    public Metronom Metronom { get; } = new();

    public override void Save() => GameManager.SaveModule.SetSaveData(SaveKey, _chosen);

    /// <summary>Changes from the theme to the dwarfs' song, with the stems that were on in this kind of garden.</summary>
    public void StartDwarfEvent(GardenType garden)
    {
        // The song before may not have faded out yet.
        if (_stopping is { IsRunning: true })
        {
            _stopping.Stop();
            SilenceStems();
        }

        lock (_mixer.Gate)
        {
            Metronom.StartMetronom(SongBars, SongTempo);
            foreach (var (stem, voice) in _stems)
            {
                if (Pick($"{stem}") is { } clip)
                {
                    voice.Loop = true;
                    voice.Play(clip);
                }
            }
        }

        _chosenHere =
            garden switch { GardenType.Monster => _chosen.MonsterPlantGardenDwarfs, GardenType.Bee => _chosen.BeeGardenDwarfs, _ => [] };
        var singing = _stems.Keys.Where(stem => stem != SoundNameDwarf.Bass && _chosenHere.Contains($"{stem}")).ToList();
        singing.ForEach(stem => FadeChannelDwarf($"{stem}", 0));
        ChangeStemCount(singing.Count);
        FadeChannelDwarf(Channel.Theme, Silent, CrossFadeDelay);
        FadeChannelDwarf($"{SoundNameDwarf.Bass}", 0);
    }

    /// <summary>Switches a stem so that its fade ends on the first note of the next bar.</summary>
    public void TriggerSelectedDwarf(SoundNameDwarf dwarf)
    {
        var name = $"{dwarf}";
        var on = !_chosenHere.Contains(name);
        if (on)
        {
            _chosenHere.Add(name);
        }
        else
        {
            _chosenHere.Remove(name);
        }

        ChangeStemCount(on ? 1 : -1);
        After(Wait.RealSeconds(Metronom.GetTimeToFirstNoteNextBar() - FadeSeconds), () => FadeChannelDwarf(name, on ? 0 : Silent));
    }

    /// <summary>Lets exactly these stems sound over the bass, from the next bar on.</summary>
    public void SingOnly(IReadOnlyCollection<SoundNameDwarf> stems)
    {
        var voices = _stems.Keys.Where(stem => stem != SoundNameDwarf.Bass);
        foreach (var stem in voices.Where(stem => stems.Contains(stem) != _chosenHere.Contains($"{stem}")))
        {
            TriggerSelectedDwarf(stem);
        }
    }

    public void StopDwarfEvent()
    {
        FadeChannelDwarf(Channel.Stems, Silent, CrossFadeDelay);
        FadeChannelDwarf(Channel.Theme, 0);
        _stopping = After(Wait.Until(() => _mixer[Channel.Stems] == Silent), SilenceStems);
    }

    private void SilenceStems()
    {
        foreach (var (stem, voice) in _stems)
        {
            voice.Stop();
            _mixer[$"{stem}"] = Silent;
        }

        _mixer[Channel.Stems] = BusDecibelsPerStem;
        _playingStems = 1;
    }

    private void LoadStems()
    {
        if (GameManager.SaveModule.TryToGetSaveData<DwarfSoundSaveData>(SaveKey, out var saved))
        {
            _chosen = saved;
            return;
        }

        // Older versions kept the choice in the device's settings.
        _chosen =
            new DwarfSoundSaveData { MonsterPlantGardenDwarfs = [.. Enum.GetNames<SoundNameDwarf>().Where(Application.Settings.Has)] };
        _chosen.MonsterPlantGardenDwarfs.ForEach(Application.Settings.Delete);
    }

    /// <summary>The more stems sound, the softer each one, so that the song keeps its loudness.</summary>
    private void ChangeStemCount(int change)
    {
        _playingStems += change;
        FadeChannelDwarf(Channel.Stems, BusDecibelsPerStem * _playingStems, CrossFadeDelay);
    }

    private void FadeChannelDwarf(string channel, float target, float delay = 0) =>
        After(delay, () => StartRoutine(FadeChannelVolume(channel, _mixer[channel], target)));
}
