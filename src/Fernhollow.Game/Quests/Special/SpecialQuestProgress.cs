using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Quests.Special;

/// <summary>Measures a special quest against what the player has in the running game.</summary>
public static class SpecialQuestProgress
{
    public static QuestProgress GetProgress(this DataSpecialQuests quest) =>
        QuestProgress.Of(quest.Conditions(), need => QuestManager.Instance.Held(need, counters: null));
}
