using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Special;

/// <summary>The quests of one feature: it starts them with the feature, hands them in, and books their needs and rewards.</summary>
/// <remarks>A feature with several lines has one of its own, and adds it with <see cref="QuestManager.AddSpecialLine"/>.</remarks>
public abstract class SpecialQuestLine(SpecialQuests quests)
{
    /// <summary>Raised with the quest that was handed in, once it is booked.</summary>
    public event Action<int>? OnQuestComplete;
    public event Action<string>? OnQuestCompleteFail;

    public SpecialQuestType Type => quests.Type;

    public FeatureType OpensWith => quests.OpensWith;

    /// <summary>Asks the server where the line stands next, and tells the quest sub-module.</summary>
    /// <param name="finishedQuestId">Null for the first quest.</param>
    public abstract void StartNextQuest(int? finishedQuestId);

    public void CompleteQuest(bool isLastQuest, int nextQuestId, int lastQuestId)
    {
        // The server must have booked every harvest before it looks at the stock.
        GameManager.SaveModule.SendFieldBulks();
        PostCompletion(lastQuestId, Accepted, error => OnQuestCompleteFail?.Invoke(error));

        void Accepted()
        {
            if (!isLastQuest)
            {
                StartNextQuest(lastQuestId);
            }

            SubModule_Quest.Instance.HandleSpecialQuestComplete(isLastQuest, nextQuestId, Type, lastQuestId);
            Book(lastQuestId);
            OnQuestComplete?.Invoke(lastQuestId);
        }
    }

    protected abstract void PostCompletion(int questId, Action accepted, Action<string> failed);

    private void Book(int questId)
    {
        var quest = QuestManager.Instance.GetSpecialQuestData(questId, Type);
        if (!GameManager.User.DevMode)
        {
            PlayerManager.Instance.RemoveNeeded(quest.GetNeededData());
        }

        PlayerManager.Instance.AddRewards(quest.GetRewardData());
    }
}

/// <summary>The quests of a feature that has one line.</summary>
internal sealed class SingleQuestLine(SpecialQuestCalls calls) : SpecialQuestLine(calls)
{
    public override void StartNextQuest(int? finishedQuestId) => GameManager.SaveModule.Post(
        calls.StartNext, None.Value, answer => SubModule_Quest.Instance.HandleSpecialQuestStart(answer.QuestId, Type));

    protected override void PostCompletion(int questId, Action accepted, Action<string> failed) =>
        GameManager.SaveModule.Post(calls.Complete, None.Value, _ => accepted(), failed);
}
