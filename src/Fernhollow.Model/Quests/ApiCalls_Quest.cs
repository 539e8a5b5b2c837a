using Fernhollow.Model.Core;
using Newtonsoft.Json;

namespace Fernhollow.Model.Quests;

/// <summary>The calls of the quest lines.</summary>
public static class ApiCalls_Quest
{
    public static readonly Call<None, QuestResponseData> QuestOverview = new("api/quest/overview");

    public static readonly Call<QuestIdResponseData, QuestIdResponseData> QuestComplete =
        new("api/quest/complete", nameof(QuestIdResponseData.QuestId));

    public static readonly Call<QuestNextData, QuestIdResponseData> QuestNext =
        new("api/quest/next", nameof(QuestNextData.QuestId), nameof(QuestNextData.QuestLine));
}

/// <summary>How far a player has got in one quest line.</summary>
public class Quest : IQuestCounters
{
    /// <summary>Stands for the quest after a line's last one.</summary>
    public const int None = -1;

    /// <summary>The current quest; in a finished line, the last one.</summary>
    public int QuestId { get; set; }
    public int QuestLine { get; set; }
    public bool Completed { get; set; }
    public Dictionary<string, int>? AdditionalData { get; set; }

    /// <summary>Leaves the current quest behind for the next, or finishes the line at <see cref="None"/>.</summary>
    public void Advance(int nextQuestId)
    {
        Completed = nextQuestId == None;
        QuestId = Completed ? QuestId : nextQuestId;
        AdditionalData?.Clear();
    }
}

/// <summary>Every started line.</summary>
public sealed class QuestResponseData
{
    public Quest[] Quests { get; init; } = [];

    /// <summary>What each of the <see cref="SpecialQuests"/> tells, under its own name; null if none of its lines is started.</summary>
    /// <remarks>The game finds the envelope's members here as well.</remarks>
    [JsonExtensionData]
    public Dictionary<string, object?> Special { get; init; } = [];
}

/// <summary>The quest to hand in; as an answer, the quest that its line now stands at, or <see cref="Quest.None"/>.</summary>
public sealed record QuestIdResponseData(int QuestId);

/// <summary>Starts a line, or resumes a finished one that has gained a quest.</summary>
public sealed record QuestNextData(int QuestLine, int QuestId);
