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

// The singing dwarfs' song, whose stems join and leave it on the bar.
public sealed partial class SoundManager
{
    private const string SaveKey = "DwarfSoundData";
    private const int SongBars = 16, SongTempo = 105;

    /// <summary>The more stems sound, the softer each one, so that the song keeps its loudness.</summary>
    private const float BusDecibelsPerStem = -1.025f;

    private readonly List<Stem> _stems = [];
    private DwarfSoundSaveData _chosen = new();

    /// <summary>The names of the stems that sound over the bass, in the saved list of the garden's kind; null while no dwarfs sing.</summary>
    private List<string>? _singing;

    public Metronom Metronom { get; } = new();

    public override void Save() => GameManager.SaveModule.SetSaveData(SaveKey, _chosen);

    /// <summary>Changes from the theme to the dwarfs' song, with the stems that were on in this kind of garden.</summary>
    public void StartDwarfEvent(GardenType garden)
    {
        _singing = garden == GardenType.Bee ? _chosen.BeeGardenDwarfs : _chosen.MonsterPlantGardenDwarfs;
        _outgoingStaysUntil = Time.Now + CrossFadeDelay;
        lock (_mixer.Gate)
        {
            // An earlier song may not have faded out yet.
            _mixer[Channel.Stems] = Silent;
            Metronom.StartMetronom(SongBars, SongTempo);
            foreach (var stem in _stems)
            {
                if (Pick(stem.Name) is { } clip)
                {
                    stem.Voice.Loop = true;
                    stem.Voice.Play(clip);
                }
            }
        }
    }

    /// <summary>Lets a stem join the song, or leave it, so that its fade ends on the first note of the next bar.</summary>
    public void TriggerSelectedDwarf(SoundNameDwarf dwarf)
    {
        var name = $"{dwarf}";
        if (_singing?.Remove(name) == false)
        {
            _singing.Add(name);
        }
    }

    /// <summary>Lets exactly these stems sound over the bass, from the next bar on.</summary>
    public void SingOnly(IReadOnlyCollection<SoundNameDwarf> stems)
    {
        foreach (var stem in Enum.GetValues<SoundNameDwarf>().Where(stem => stems.Contains(stem) != _singing?.Contains($"{stem}")))
        {
            TriggerSelectedDwarf(stem);
        }
    }

    /// <summary>Changes back to the theme.</summary>
    public void StopDwarfEvent()
    {
        _singing = null;
        _outgoingStaysUntil = Time.Now + CrossFadeDelay;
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

    /// <summary>Brings each stem in or out, and returns how many sound.</summary>
    private int BalanceStems(List<string> singing)
    {
        var startsNow = _mixer[Channel.Stems] == Silent;
        var isBarEnding = Metronom.GetTimeToFirstNoteNextBar() <= FadeSeconds;
        var sounding = 0;
        foreach (var stem in _stems)
        {
            var sings = stem.Name == nameof(SoundNameDwarf.Bass) || singing.Contains(stem.Name);
            sounding += sings ? 1 : 0;
            var loudness = sings ? 0 : Silent;
            if (startsNow)
            {
                stem.Channel.Decibels = loudness;
            }
            else if (isBarEnding || stem.Channel.Decibels is not (0 or Silent))
            {
                stem.Channel.Decibels = Approach(stem.Channel.Decibels, loudness);
            }
        }

        return sounding;
    }

    private sealed record Stem(string Name, MixerChannel Channel, Voice Voice);
}
