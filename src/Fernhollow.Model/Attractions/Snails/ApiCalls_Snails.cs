using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.Attractions.Snails;

/// <summary>The calls of the snail house and the races.</summary>
public static class ApiCalls_Snails
{
    private const string SnailId = nameof(SnailId);

    public static readonly Call<None, SnailOverviewResponseData> SnailOverview = new("api/snailracing/snail/overview");
    public static readonly Call<UpgradeSnailRequestData, UpgradeSnailResponseData> UpgradeSnail =
        new("api/snailracing/snail/upgrade", SnailId);

    public static readonly Call<None, RaceTrackOverviewResponseData> RaceTrackOverview = new("api/snailracing/racetrack/overview");
    public static readonly Call<StartSnailRaceRequestData, RaceTrackOverviewResponseData> StartRace =
        new("api/snailracing/race/start", SnailId);

    public static readonly Call<None, RaceTrackOverviewResponseData> BoostRace = new("api/snailracing/race/boost");
    public static readonly Call<None, FinishSnailRaceResponseData> FinishRace = new("api/snailracing/race/finish");
}

/// <summary>The quests that lead to the licence and through the races.</summary>
public sealed class SnailQuests() : SpecialQuestCalls(
    SpecialQuestType.Snail, SnailQuestLineId, FeatureType.SnailRaceHouse, nameof(FernConfigData.SnailQuests),
    "api/snailracing/quest/complete", "api/snailracing/quest/startnext")
{
    public const int SnailQuestLineId = 10;

    public override IEnumerable<DataSpecialQuests> Rows(FernConfigData config) => config.SnailQuests.Values;
}

/// <summary>The player's snails and licence, and by track the level reached and the best distance.</summary>
public sealed record SnailOverviewResponseData(
    List<SnailsData> Snails, bool Licensed, Dictionary<int, int> TrackLevels, Dictionary<int, int> Highscores);

/// <summary>Buys a snail's next level.</summary>
public sealed record UpgradeSnailRequestData(int SnailId);

/// <summary>The level that the snail has reached.</summary>
public sealed record UpgradeSnailResponseData(int Level);

/// <summary>The running race, if there is one.</summary>
public sealed record RaceTrackOverviewResponseData(SnailRaceData? SnailRace);

/// <summary>Starts a race; <paramref name="TrackId"/> is the id of the track's level.</summary>
public sealed record StartSnailRaceRequestData(int DwarfId, int TrackId, int SnailId);

/// <summary>How far the snail came, and what that pays.</summary>
public sealed record FinishSnailRaceResponseData(int Distance, SnailraceRewardData Rewards);

/// <summary>The coins and the experience of a race.</summary>
public sealed record SnailraceRewardData(int SC, int XP);
