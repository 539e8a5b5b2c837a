using Fernhollow.Model.Core;

namespace Fernhollow.Game.Quests.Special;

/// <summary>A feature with a quest line of its own, whose calls it sends and whose needs and rewards it books itself.</summary>
/// <remarks>
/// It joins with <see cref="QuestManager.AddSpecialFeature"/>, and tells the quest sub-module of each change. A sub-module with
/// names of its own, such as <c>CompleteMonsterQuest</c>, implements the members explicitly.
/// </remarks>
public interface ISpecialQuestFeature
{
    /// <summary>Raised with the quest that was handed in.</summary>
    event Action<int>? OnQuestComplete;
    event Action<string>? OnQuestCompleteFail;

    void StartNextQuest(int finishedQuestId);

    void CompleteQuest(bool isLastQuest, int nextQuestId, int lastQuestId);

    /// <summary>The player's amount, level or best score for a need of a kind that this feature keeps; null for any other.</summary>
    long? Held(NeedItem need);
}
