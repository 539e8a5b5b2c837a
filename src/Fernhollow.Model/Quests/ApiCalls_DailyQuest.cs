using Fernhollow.Model.Core;

namespace Fernhollow.Model.Quests;

/// <summary>The calls of the daily quests.</summary>
public static class ApiCalls_DailyQuest
{
    public static readonly Call<None, DailyQuestResponseData> QuestOverview =
        new("api/dailyquests/overview") { IsRefresh = true };

    public static readonly Call<DailyQuestIdResponseData, DailyQuestIdResponseData> QuestComplete =
        new("api/dailyquests/complete", nameof(DailyQuestIdResponseData.QuestId));
}

/// <summary>A daily quest that was handed to a player.</summary>
public sealed record DailyQuest : IQuestCounters
{
    public string Id { get; init; } = "";

    /// <summary>The quest's row in the configuration.</summary>
    public int QuestId { get; init; }
    public bool Completed { get; set; }
    public Dictionary<string, int>? AdditionalData { get; set; }
    public DateTime ValidUntil { get; init; }
    public bool Seen { get; init; }

    public void Finish()
    {
        Completed = true;
        AdditionalData?.Clear();
    }
}

/// <summary>The quests of the day.</summary>
public sealed record DailyQuestResponseData(DailyQuest[]? DailyQuests);

/// <summary>Names a handed-out quest by its <see cref="DailyQuest.Id"/>.</summary>
public sealed record DailyQuestIdResponseData(string QuestId);
