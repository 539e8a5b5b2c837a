using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Daily;

/// <summary>The player's daily quests, asked for once in a game, as soon as the feature is unlocked.</summary>
public sealed class SubModule_DailyQuest : SubModule<SubModule_DailyQuest>
{
    public event Action<IReadOnlyList<DailyQuest>>? OnQuestOverview;
    public event Action<string>? OnQuestOverviewFail;

    /// <summary>Raised with the configuration id of the quest that was handed in.</summary>
    public event Action<int>? OnQuestComplete;
    public event Action<string>? OnQuestCompleteFail;

    /// <summary>Empty until the overview has arrived.</summary>
    public IReadOnlyList<DailyQuest> ActualDailyQuests { get; private set; } = [];

    /// <summary>The handed-out quest of a configuration id.</summary>
    public DailyQuest? Find(int questId) => ActualDailyQuests.FirstOrDefault(daily => daily.QuestId == questId);

    public void GetOverview() => Post(ApiCalls_DailyQuest.QuestOverview, HandleQuestOverview, error => OnQuestOverviewFail?.Invoke(error));

    /// <param name="questId">The configuration id.</param>
    /// <returns>False if the player has no such quest: then nothing is sent and no event follows.</returns>
    public bool CompleteQuest(int questId)
    {
        if (Find(questId) is not { } daily)
        {
            return false;
        }

        Backend.SendFieldBulks();
        Post(ApiCalls_DailyQuest.QuestComplete, new(daily.Id), HandleCompleteQuest, error => OnQuestCompleteFail?.Invoke(error));
        return true;
    }

    /// <summary>Counts a sale, as the server does on its side.</summary>
    public void HandleCustomerComplete(string customerId) => QuestManager.Rules.CountCustomer(ActualDailyQuests);

    protected override void OnRegister()
    {
        GameManager.Instance.EventSubModulesRegistered += () => SubModule_Customer.Instance.OnCompleteCustomer += HandleCustomerComplete;
        FeatureManager.WhenUnlocked(FeatureType.DailyQuest, GetOverview);
        Initialized = true;
    }

    private void HandleQuestOverview(DailyQuestResponseData answer)
    {
        ActualDailyQuests = answer.DailyQuests ?? ActualDailyQuests;
        OnQuestOverview?.Invoke(ActualDailyQuests);
    }

    private void HandleCompleteQuest(DailyQuestIdResponseData answer)
    {
        if (ActualDailyQuests.FirstOrDefault(daily => daily.Id == answer.QuestId) is { } completed)
        {
            completed.Finish();
            OnQuestComplete?.Invoke(completed.QuestId);
        }
    }
}
