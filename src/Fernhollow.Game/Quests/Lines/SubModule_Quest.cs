using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Quests.Special;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Lines;

/// <summary>The client's one table of quest lines, special ones included, and the calls that start and advance the normal ones.</summary>
public sealed class SubModule_Quest : SubModule<SubModule_Quest>
{
    public const int FirstQuestId = 3001;

    private readonly OrderedDictionary<int, Quest> _lines = [];
    private int _requestsUnderWay;

    public event Action<Quest[]>? OnQuestOverview;
    public event Action<string>? OnQuestOverviewFail;

    /// <summary>Raised with the quest that was handed in.</summary>
    public event Action<int>? OnQuestComplete;
    public event Action<string>? OnQuestCompleteFail;

    /// <summary>A line was started or resumed; raised with the quest that it stands at.</summary>
    public event Action<int>? OnQuestNext;
    public event Action<string>? OnQuestNextFail;

    /// <summary>The started lines by id, in the order in which they came.</summary>
    public IReadOnlyDictionary<int, Quest> ActualQuestLines => _lines;

    public void GetQuestOverview() => Post(ApiCalls_Quest.QuestOverview, HandleQuestOverview, error => OnQuestOverviewFail?.Invoke(error));

    /// <returns>False if another quest request is under way: then nothing is sent and no event follows.</returns>
    public bool CompleteQuest(int questId, int questLine)
    {
        if (_requestsUnderWay > 0)
        {
            return false;
        }

        // The server must have booked every harvest before it looks at the stock.
        Backend.SendFieldBulks();
        Send(ApiCalls_Quest.QuestComplete, new(questId), Advance, error => OnQuestCompleteFail?.Invoke(error));
        return true;

        void Advance(int nextQuestId)
        {
            _lines[questLine].Advance(nextQuestId);
            OnQuestComplete?.Invoke(questId);
        }
    }

    /// <summary>Dropped while another quest request is under way, except for the biome line.</summary>
    public void StartQuestLine(int questId, int questLineId)
    {
        if (_requestsUnderWay == 0 || questLineId == QuestLineIds.BiomeQuestLineId)
        {
            Send(ApiCalls_Quest.QuestNext, new(questLineId, questId),
                first => Start(new Quest { QuestLine = questLineId }, first),
                error => OnQuestNextFail?.Invoke(error));
        }
    }

    /// <summary>A feature's line was started or resumed, and stands at the quest.</summary>
    public void HandleSpecialQuestStart(int questId, SpecialQuestType questType) =>
        Start(QuestManager.Instance.GetSpecialQuest(questId, questType), questId);

    /// <summary>A line of the animals was started or resumed; the quest tells which.</summary>
    public void HandleAnimalQuestStart(int questId) => HandleSpecialQuestStart(questId, SpecialQuestType.Animal);

    /// <summary>A feature reports that the server has accepted one of its quests.</summary>
    /// <param name="lastQuestId">The quest that was handed in.</param>
    public void HandleSpecialQuestComplete(bool isLastQuest, int nextQuestId, SpecialQuestType specialQuestType, int lastQuestId) =>
        _lines[QuestManager.Instance.GetSpecialQuestData(lastQuestId, specialQuestType).QuestLine]
            .Advance(isLastQuest ? Quest.None : nextQuestId);

    /// <summary>Counts a sale, as the server does on its side.</summary>
    public void HandleCustomerComplete(string customerId)
    {
        if (QuestManager.Rules.CountCustomer().Exists(line => line.QuestId == FirstQuestId))
        {
            TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Quest);
        }
    }

    protected override void OnRegister()
    {
        GameManager.Instance.EventSubModulesRegistered += () => SubModule_Customer.Instance.OnCompleteCustomer += HandleCustomerComplete;
        Backend.OnIdReceived += GetQuestOverview;
        foreach (var calls in SpecialQuests.All.OfType<SpecialQuestCalls>())
        {
            QuestManager.Instance.AddSpecialLine(new SingleQuestLine(calls));
        }
    }

    private void Send<TRequest>(Call<TRequest, QuestIdResponseData> call, TRequest request, Action<int> answered, Action<string> failed)
        where TRequest : class
    {
        _requestsUnderWay++;
        Post(call, request,
            answer =>
            {
                _requestsUnderWay--;
                answered(answer.QuestId);
            },
            error =>
            {
                _requestsUnderWay--;
                failed(error);
            });
    }

    private void Start(Quest lineIfNew, int questId)
    {
        _lines.TryAdd(lineIfNew.QuestLine, lineIfNew);
        var line = _lines[lineIfNew.QuestLine];
        line.QuestId = questId;
        line.Completed = false;
        OnQuestNext?.Invoke(questId);
    }

    private void HandleQuestOverview(QuestResponseData answer)
    {
        var special = SpecialQuests.All.SelectMany(quests =>
            answer.Special.GetValueOrDefault(quests.OverviewName) is { } told ? quests.Hear($"{told}", ConfigManager.Config) : []);
        _lines.Clear();
        foreach (var line in answer.Quests.Concat(special))
        {
            _lines.TryAdd(line.QuestLine, line);
        }

        Initialized = true;
        OnQuestOverview?.Invoke(answer.Quests);
    }
}
