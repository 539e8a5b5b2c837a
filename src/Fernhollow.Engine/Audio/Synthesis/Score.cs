using System.Globalization;

namespace Fernhollow.Engine.Audio.Synthesis;

/// <summary>A sound as its file has it.</summary>
internal sealed record Recipe
{
    public string? Like { get; init; }

    public float? Tempo { get; init; }

    /// <summary>Makes the sound a loop of this many beats, which shorter tracks repeat to fill.</summary>
    public float? LoopBeats { get; init; }

    /// <summary>The exact length of a sound that something is timed to.</summary>
    public float? Seconds { get; init; }

    public float? Transpose { get; init; }

    /// <summary>Decibels above or below the common loudness.</summary>
    public float? Level { get; init; }

    public string[]? Tracks { get; init; }

    public Recipe Over(Recipe model) => new()
    {
        Tempo = Tempo ?? model.Tempo,
        LoopBeats = LoopBeats ?? model.LoopBeats,
        Seconds = Seconds ?? model.Seconds,
        Transpose = Transpose ?? model.Transpose,
        Level = Level ?? model.Level,
        Tracks = Tracks ?? model.Tracks,
    };
}

/// <summary>A sound whose pitch in hertz glides from <paramref name="From"/> to <paramref name="To"/> while it is held.</summary>
internal sealed record Tone(Instrument Instrument, float From, float To, float Seconds)
{
    /// <summary>Its length with the instrument's release.</summary>
    public int Frames => (int)((Seconds + Instrument.Release) * Mixer.SampleRate);
}

/// <summary>A tone at its time in seconds.</summary>
internal sealed record Note(Tone Tone, double Start, float Gain);

/// <summary>A recipe's tracks, read into notes with their times.</summary>
internal sealed class Score
{
    // A beat of a tenth of a second suits effects; music names its tempo.
    private const float EffectTempo = 600, EchoSeconds = 0.25f;

    private readonly double _beatSeconds;
    private readonly float _transpose;

    public Score(Recipe recipe, Dictionary<string, Instrument> instruments)
    {
        _beatSeconds = 60.0 / (recipe.Tempo ?? EffectTempo);
        _transpose = recipe.Transpose ?? 0;
        Loops = recipe.LoopBeats is not null;
        Level = recipe.Level ?? 0;
        foreach (var track in recipe.Tracks ?? [])
        {
            var words = track.Split([' ', '|'], StringSplitOptions.RemoveEmptyEntries);
            var beat = 0.0;
            do
            {
                beat = AddTrack(instruments[words[0]], Number(words[1]), words[2..], beat);
            }
            while (beat < recipe.LoopBeats - 1e-3);

            if (beat > recipe.LoopBeats + 1e-3)
            {
                throw new InvalidDataException($"This track does not divide its loop: {track}");
            }
        }

        var seconds = recipe.LoopBeats * _beatSeconds ?? recipe.Seconds
            ?? Notes.Max(note => note.Start + note.Tone.Seconds + note.Tone.Instrument.Release) + EchoSeconds;
        Frames = (int)Math.Round(seconds * Mixer.SampleRate);
    }

    public List<Note> Notes { get; } = [];

    public int Frames { get; }

    public bool Loops { get; }

    public float Level { get; }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private double AddTrack(Instrument instrument, float gain, string[] steps, double beat)
    {
        var beats = 1f;
        foreach (var step in steps.Select(step => step.Split(':')))
        {
            beats = step.Length > 1 ? Number(step[1]) : beats;
            foreach (var glide in step[0].Split('+').Where(note => note != "-").Select(note => note.Split('>')))
            {
                var tone = new Tone(instrument, Hertz(glide[0]), Hertz(glide[^1]), (float)(beats * _beatSeconds));
                Notes.Add(new Note(tone, beat * _beatSeconds, gain));
            }

            beat += beats;
        }

        return beat;
    }

    private float Hertz(string note)
    {
        var step = "C.D.EF.G.A.B".IndexOf(note[0]) is >= 0 and var index
            ? index
            : throw new InvalidDataException($"\"{note}\" is no note.");
        var fromA4 = step - 9 + note[1] switch { '#' => 1, 'b' => -1, _ => 0 } + 12 * (note[^1] - '4');
        return 440 * MathF.Pow(2, (fromA4 + _transpose) / 12);
    }
}
