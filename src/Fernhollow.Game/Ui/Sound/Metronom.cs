using Fernhollow.Engine.Audio;

namespace Fernhollow.Game.Ui.Sound;

/// <summary>Counts notes and bars by the sample, on the audio thread, so that stems can be switched on the bar.</summary>
public sealed class Metronom : Component
{
    private const int NotesPerBar = 4;
    private const float ClickGain = 0.5f, ClickPitch = 0.3f, ClickDecay = 0.993f;

    private readonly Mixer _mixer = Mixer.Current;
    private double _tempo = 102, _nextTick;
    private float _amplitude, _phase;
    private int _note;
    private bool _running;

    /// <summary>Whether the notes are heard as clicks.</summary>
    public bool Audible { get; set; }

    /// <summary>The number of bars in the song.</summary>
    public int AllBeatsInSong { get; private set; }

    /// <summary>The bar, counted from 1.</summary>
    public int CurrentBeatInSong { get; private set; }

    public int NotesLeftToOne { get; private set; }

    private double SamplesPerTick => Mixer.SampleRate * 60 / _tempo;

    /// <param name="bars">The song's length.</param>
    /// <param name="tempo">Notes a minute; 0 keeps the last.</param>
    public void StartMetronom(int bars, double tempo)
    {
        lock (_mixer.Gate)
        {
            _tempo = tempo == 0 ? _tempo : tempo;
            _note = NotesPerBar;
            _nextTick = _mixer.Clock;
            AllBeatsInSong = bars;
            _running = true;
        }
    }

    /// <summary>The notes up to the start of a bar; 0 stands for the next one.</summary>
    public int GetDifferenceBetweenPlayPositionAndTargetBeat(int targetBar)
    {
        var next = CurrentBeatInSong + 1;
        var bars = targetBar == 0 ? 0 : targetBar - next + (targetBar < next ? AllBeatsInSong : 0);
        return NotesLeftToOne + bars * NotesPerBar;
    }

    /// <summary>The seconds left of this bar, to the sample.</summary>
    public double GetTimeToFirstNoteNextBar()
    {
        lock (_mixer.Gate)
        {
            return ((NotesLeftToOne - 1) * SamplesPerTick + _nextTick - _mixer.Clock) / Mixer.SampleRate;
        }
    }

    public double GetFirstNoteNextBar() => GetPlayPosition(0);

    /// <summary>The seconds up to the start of a bar.</summary>
    public double DifferenceToNextNote(int targetBar) =>
        SamplesPerTick * GetDifferenceBetweenPlayPositionAndTargetBeat(targetBar) / Mixer.SampleRate;

    /// <summary>The same wait, counted on from the next note on the audio clock.</summary>
    public double GetPlayPosition(int targetBar) => DifferenceToNextNote(targetBar) + _nextTick / Mixer.SampleRate;

    protected override void OnCreate() => _mixer.BlockMixed += Count;

    protected override void OnDestroy() => _mixer.BlockMixed -= Count;

    private void Count(Span<float> samples, long start, int frames)
    {
        if (!_running)
        {
            return;
        }

        for (var i = 0; Audible && i < samples.Length; i++)
        {
            samples[i] += ClickGain * _amplitude * MathF.Sin(_phase);
            if (i % Mixer.Channels == Mixer.Channels - 1)
            {
                CountUpTo(start + i / Mixer.Channels);
                _phase += _amplitude * ClickPitch;
                _amplitude *= ClickDecay;
            }
        }

        CountUpTo(start + frames - 1);
    }

    private void CountUpTo(long frame)
    {
        for (; frame >= _nextTick; _nextTick += SamplesPerTick)
        {
            _amplitude = 1;
            _note = _note % NotesPerBar + 1;
            CurrentBeatInSong = _note == 1 ? CurrentBeatInSong % AllBeatsInSong + 1 : CurrentBeatInSong;
            NotesLeftToOne = NotesPerBar + 1 - _note;
        }
    }
}
