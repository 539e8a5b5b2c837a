using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Premium;

namespace Fernhollow.Model.Park;

/// <summary>The calls of all contests but the park's, whose pins and rewards go through <see cref="ApiCalls_Park"/>.</summary>
public static class ApiCalls_Contest
{
    public static readonly Call<None, ContestOverviewResponseData> Overview = new("api/contest/overview");
    public static readonly Call<ContestFieldBulkData, None> GardenApply =
        new("api/contest/garden/apply", "ContestId") { IsReport = true, OmitsNulls = true };
    public static readonly Call<ContestLoadGardenRequestData, ContestGarden> GardenLoad = new("api/contest/garden/load", "ContestId");

    public static readonly Call<ParkEventCollectRewardRequestData, ParkCollectEventRewardResponseData> CollectReward =
        new("api/contest/collect/reward", "Points");

    public static readonly Call<ContestSummerRainRequestData, None> SummerRain = new("api/contest/summerrain", "Currency");
    public static readonly Call<None, CashbackOverviewResponseData> CashbackOverview = new("api/cashback/overview");

    public static readonly Call<ContestLoadGardenRequestData, CashbackCollectResponseData> CashbackCollect =
        new("api/cashback/collect", "ContestId");
}

/// <summary>What a player has in one contest. An entry is replaced, never changed.</summary>
public interface IContestEntry
{
    int ContestId { get; }
}

/// <summary>A player's progress in one contest.</summary>
public sealed record ParkContests(int ContestId) : IContestEntry
{
    public int Points { get; init; }

    /// <summary>The highest threshold whose reward has been collected; 0 for none.</summary>
    public int Collected { get; init; }
}

/// <summary>The progress in every contest that is not the park's.</summary>
public sealed record ContestOverviewResponseData(List<ParkContests>? Progress);

/// <summary>Names a contest, to see its garden or to collect its cashback.</summary>
public sealed record ContestLoadGardenRequestData(int ContestId);

/// <summary>Planting, watering or harvesting in the contest garden.</summary>
public sealed record ContestFieldAction(int FieldId, FieldActionType Action);

/// <summary>A batch of actions in the contest garden, by the time at which they were done.</summary>
public sealed record ContestFieldBulkData(Dictionary<DateTime, List<ContestFieldAction>> Actions, int ContestId, DateTime SendTime);

/// <summary>Collects the rewards of a threshold.</summary>
public sealed record ParkEventCollectRewardRequestData(int ContestId, int Points);

/// <summary>The threshold that is now collected, and the goods of its offer.</summary>
public sealed record ParkCollectEventRewardResponseData(int Collected, PremiumBuyResponseData[]? Items);

/// <summary>Collects the pin of a placed contest decoration.</summary>
public sealed record ParkCollectPinRequestData(int ParkId, string DecoId);

/// <summary>The contest's new total, and when the decoration has its next pin.</summary>
public sealed record ParkCollectEventPinResponseData(int Points, DateTime? NextPin, string DecoId);

/// <summary>Buys a storm for the contest garden.</summary>
public sealed record ContestSummerRainRequestData(int ContestId, int Currency);

/// <summary>The premium currency that a player has spent during a cashback contest.</summary>
public sealed record CashbackData(int ContestId) : IContestEntry
{
    public long TotalCoins { get; init; }
    public bool Collected { get; init; }
}

/// <summary>The spending in every cashback contest.</summary>
public sealed record CashbackOverviewResponseData(List<CashbackData>? Cashbacks);

/// <summary>The premium currency that was paid back.</summary>
public sealed record CashbackCollectResponseData(int RewardedCoins);
