using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Model.Attractions.Snails;

/// <summary>A running race.</summary>
public sealed record SnailRaceData
{
    private const int SecondsAMinute = 60;

    /// <summary>The id of the track's level, not of the track.</summary>
    public int TrackId { get; init; }

    /// <summary>In seconds, whereas the level counts in minutes.</summary>
    public int Duration { get; init; }

    public required SnailsData Snail { get; init; }
    public required SingingDwarfData Dwarf { get; init; }

    /// <summary>The food of a boost.</summary>
    public int ProductId { get; init; }

    public DateTime? Finished { get; init; }
    public int ProductAmount { get; init; }

    /// <summary>Each is worth a minute of running.</summary>
    public int Boosts { get; set; }

    /// <summary>Null once no further boost is on offer.</summary>
    public DateTime? NextBoost { get; set; }

    public DateTime Start { get; init; }

    /// <summary>Metres a minute.</summary>
    public int Speed { get; init; }

    public double SecondsRun(DateTime now) => Math.Clamp((now - Start).TotalSeconds, 0, Duration);

    /// <summary>The metres that the player watches; at the race's end they are the ones that the server pays.</summary>
    public double DistanceAt(DateTime now) => (SecondsRun(now) + (Boosts * SecondsAMinute)) * Speed / SecondsAMinute;
}

/// <summary>Finds the rows of the race tracks.</summary>
public static class RaceTrackLookups
{
    extension(FernConfigData config)
    {
        public DataRaceTrackLevels? TrackLevel(int trackId, int level) =>
            config.RaceTrackLevels.Values.FirstOrDefault(row => row.TrackId == trackId && row.Level == level);

        public int TopLevel(int trackId) => config.RaceTrackLevels.Values.Where(row => row.TrackId == trackId).Max(row => row.Level);
    }
}
