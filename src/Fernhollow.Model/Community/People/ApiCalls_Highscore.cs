using System.Globalization;
using Fernhollow.Model.Core;

namespace Fernhollow.Model.Community.People;

/// <summary>The calls for the rankings.</summary>
public static class ApiCalls_Highscore
{
    public static readonly Call<GetHighscoresData, HighscoreData> Highscore = new("api/highscore");
    public static readonly Call<GetHighscoresIndexedData, HighscoreData> HighscoreIndexed = new("api/highscore/indexed");
}

/// <summary>What a ranking measures.</summary>
public enum HighscoreType
{
    Experience = 0,
    SoftCurrency = 1,
    Customers = 3,
    GuildExperience = 4,
    MonsterPlants = 5,
    Honeys = 6,
    SnailRace = 7,
    SnailProduction = 8,
    Active_GuildContest = 9,
    GuildContest_Quarter = 10,
}

/// <summary>How rankings are named in calls.</summary>
public static class HighscoreNames
{
    public static string WireName(this HighscoreType type) => $"{type}".ToLowerInvariant();

    /// <summary>A year has five of these: January and February are 0, and December alone is 4.</summary>
    public static string QuarterOf(DateTime time) => string.Create(CultureInfo.InvariantCulture, $"{time.Year}_{time.Month / 3}");
}

/// <summary>Asks for the top of a ranking, or for the part around the player.</summary>
public sealed record GetHighscoresData(string Type, bool Top);

/// <summary>Asks for the ranking of one contest or quarter.</summary>
public sealed record GetHighscoresIndexedData(string Type, bool Top, string Index);

/// <summary>A part of a ranking, best first.</summary>
public sealed record HighscoreData(List<Highscore> Highscores, int? OwnPosition = null)
{
    /// <summary>When the client received it.</summary>
    public DateTime LastUpdated { get; init; }
}

/// <summary>One place of a ranking, held by a player or by a guild.</summary>
public sealed record Highscore(int Rank, Dictionary<string, long> Values)
{
    public const string Score1 = "score1", Score2 = "score2";

    public string? MemberId { get; init; }
    public UserData? UserData { get; init; }
    public Guild.Guild? GuildData { get; init; }

    public static Highscore Of(int rank, long score1, long score2 = 0) => new(rank, new() { [Score1] = score1, [Score2] = score2 });
}
