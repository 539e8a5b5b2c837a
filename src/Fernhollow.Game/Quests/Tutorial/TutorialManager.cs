using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Highscores;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Park;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Tutorial.Parts;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Tutorial;

/// <summary>Runs the lessons one at a time, remembers which are done, and lends them the overlay to speak and point with.</summary>
public sealed partial class TutorialManager : SaveLoadManager<TutorialManager>
{
    public const string BlobKey = "TutorialSaveData";

    /// <summary>A daily gift that was never collected has a date up to this year.</summary>
    private const int NeverYear = 2000;

    /// <summary>How long a lesson that waits for the player keeps other things from opening by themselves.</summary>
    private const float PatienceSeconds = 60;

    /// <summary>Where a loaded garden takes the first run up again. The customer lesson waits for the customers instead.</summary>
    private static readonly TutorialStep[] s_firstRun =
    [
        TutorialStep.Plant, TutorialStep.Water, TutorialStep.Harvest, TutorialStep.Level, TutorialStep.Quest, TutorialStep.Storage,
        TutorialStep.QuestFinish,
    ];

    private readonly Dictionary<TutorialStep, ITutorialPart> _parts = [];
    private readonly List<TutorialStep> _completed = [], _waiting = [];
    private ITutorialPart? _holder;
    private bool _isStarting;
    private double _followedAt = double.NegativeInfinity;

    public event Action? OnInitialized;

    /// <summary>Raised after every lesson, not only the last.</summary>
    public event Action? OnTutorialComplete;

    public event Action? OnTutorialStarted;
    public event Action? OnTutorialReset;

    /// <summary>Empty until the game has started.</summary>
    public IReadOnlyDictionary<TutorialStep, ITutorialPart> TutorialParts => _parts;

    public bool Initialized { get; private set; }
    public bool TutorialComplete => Initialized && _parts.Values.All(part => part.Complete);

    /// <summary>Whether a lesson holds the tutorial, so that others have to wait.</summary>
    public bool TutorialIsRunning => _holder is not null;

    /// <summary>The lesson that holds the tutorial.</summary>
    public TutorialStep? TutorialStepRunning => _holder?.TutorialStep;

    /// <summary>Whether the player is in the middle of a lesson, or has a finger to follow, and has not left it alone for long.</summary>
    public static bool IsFollowed => (Instance.TutorialIsRunning || Instance._overlay is { Highlight.Target: not null })
        && Time.Now < Instance._followedAt + PatienceSeconds;

    public static bool IsComplete(TutorialStep step) => Instance._parts.GetValueOrDefault(step) is { Complete: true };

    public static bool IsUnderWay(TutorialStep step) => Instance._parts.GetValueOrDefault(step) is { Started: true, Complete: false };

    /// <summary>The lesson of a class, once the game has started.</summary>
    public static T? PartOf<T>() where T : class, ITutorialPart => Instance._parts.Values.OfType<T>().FirstOrDefault();

    /// <summary>Queues a lesson, unless it is done or under way. The storage lesson can be asked for again.</summary>
    public void TryToStartTutorialPart(TutorialStep step)
    {
        if (!_parts.TryGetValue(step, out var part))
        {
            return;
        }

        if (step == TutorialStep.Storage && part.Complete)
        {
            part.Complete = part.Started = false;
        }

        if (part.Complete || part.Started)
        {
            return;
        }

        if (!_waiting.Contains(step))
        {
            _waiting.Add(step);
        }

        StartNextTutorial();
    }

    /// <summary>Starts the first waiting lesson that can start, unless one is running. Those that decline keep their place.</summary>
    public void StartNextTutorial()
    {
        // A lesson can complete, and ask for others, inside its own start; the search under way takes care of both.
        if (_isStarting)
        {
            return;
        }

        _isStarting = true;
        try
        {
            while (!TutorialIsRunning && StartFirstWilling())
            {
                // Some complete at once, or let others start.
            }
        }
        finally
        {
            _isStarting = false;
        }
    }

    /// <summary>Sends the running lesson back to waiting.</summary>
    public void ResetCurrentTutorial()
    {
        _holder?.Started = false;
        _holder = null;
        HideHighlight();
        OnTutorialReset?.Invoke();
    }

    /// <summary>Gives the tutorial to a lesson that starts.</summary>
    internal void Hold(ITutorialPart part)
    {
        _holder = part;
        OnTutorialStarted?.Invoke();
    }

    /// <summary>The player has turned a page or done what a lesson asked for.</summary>
    internal void NoteFollowed() => _followedAt = Time.Now;

    /// <summary>Takes the tutorial back from a lesson. One that does not hold it can release nobody else's hold.</summary>
    internal void Release(ITutorialPart part) => _holder = _holder == part ? null : _holder;

    public override void Initialize()
    {
        var saved = GameManager.SaveModule.GetSavedData<TutorialSaveData>(BlobKey)?.TutorialSteps ?? [];
        _completed.AddRange(saved.Select(step => (TutorialStep)step));
        AddTutorialParts();
        _parts[TutorialStep.Customer].CheckAlreadyCompleted();
        if (QuestManager.Instance.GetQuestState(SubModule_Quest.FirstQuestId) == QuestState.Finished)
        {
            PassOver(TutorialStep.Quest);
            PassOver(TutorialStep.QuestFinish);
        }

        SubModule_Garden.Instance.OnGardenLoad += _ => HandleGardenLoad();
        SubModule_Customer.Instance.OnGetCustomerOverview += _ => HandleCustomerOverview();
        SubModule_Premium.Instance.OnDailyLoginOverview += HandleDailyLogin;
        FeatureManager.Instance.OnFeatureUnlock += HandleFeatureUnlock;
        PlayerManager.Instance.OnLevelUp += () => TryToStartTutorialPart(TutorialStep.Settings);
        Initialized = true;
        OnInitialized?.Invoke();
    }

    public override void Save()
    {
        if (_completed.Count > 0)
        {
            GameManager.SaveModule.SetSaveData(BlobKey, new TutorialSaveData(_completed.ConvertAll(step => (int)step)));
        }
    }

    private void AddTutorialParts()
    {
        AddTutorialPart<TutorialPartPlant>(TutorialStep.Plant);
        AddTutorialPart<TutorialPartWater>(TutorialStep.Water);
        AddTutorialPart<TutorialPartHarvest>(TutorialStep.Harvest);
        AddTutorialPart<TutorialPartCustomer>(TutorialStep.Customer);
        AddTutorialPart<TutorialPartStorage>(TutorialStep.Storage);
        AddTutorialPart<TutorialPartStore>(TutorialStep.Store);
        AddTutorialPart<TutorialPartRainbow>(TutorialStep.Rainbow);
        AddTutorialPart<TutorialPartDonation>(TutorialStep.Donation);
        AddTutorialPart<TutorialPartResearch>(TutorialStep.Research);
        AddTutorialPart<TutorialPartMarket>(TutorialStep.Market);
        AddTutorialPart<TutorialPartContracts>(TutorialStep.Contracts);
        AddTutorialPart<TutorialPartMuseum>(TutorialStep.Museum);
        AddTutorialPart<TutorialPartQuest>(TutorialStep.Quest);
        AddTutorialPart<TutorialPartFriends>(TutorialStep.Friends);
        AddTutorialPart<TutorialPartHighscore>(TutorialStep.Highscores);
        AddTutorialPart<TutorialPartSettings>(TutorialStep.Settings);
        AddTutorialPart<TutorialPartPark>(TutorialStep.Park);
        AddTutorialPart<TutorialPartQuestFinish>(TutorialStep.QuestFinish);
        AddTutorialPart<TutorialPartDLB>(TutorialStep.DailyLogin);
        AddTutorialPart<TutorialPartLevel>(TutorialStep.Level);
    }

    private void AddTutorialPart<T>(TutorialStep step) where T : ITutorialPart, new()
    {
        var part = new T { TutorialStep = step, Complete = _completed.Contains(step) };
        _parts.Add(step, part);
        part.OnPartComplete += HandleTutorialPartComplete;
    }

    private bool StartFirstWilling() =>
        _waiting.ConvertAll(step => _parts[step]).Exists(part => !part.Started && !part.Complete && part.StartPart());

    /// <summary>Books a lesson that the player turns out not to need.</summary>
    private void PassOver(TutorialStep step)
    {
        if (!_parts[step].Complete)
        {
            _parts[step].Complete = true;
            _completed.Add(step);
        }
    }

    private void HandleTutorialPartComplete(TutorialStep step)
    {
        _completed.Add(step);
        _waiting.Remove(step);
        Release(_parts[step]);
        StartNextTutorial();
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.Tutorial, $"{step}");
        GameManager.SaveModule.Save();
        OnTutorialComplete?.Invoke();
    }

    private void HandleGardenLoad()
    {
        foreach (var step in s_firstRun.Where(step => !IsComplete(step)).Take(1))
        {
            TryToStartTutorialPart(step);
        }

        // Their features may have been unlocked before a restart, and none may talk over another.
        TryToStartTutorialPart(TutorialStep.Rainbow);
        TryToStartTutorialPart(TutorialStep.Settings);
        TryToStartTutorialPart(TutorialStep.Park);
    }

    private void HandleCustomerOverview()
    {
        if (IsComplete(TutorialStep.Harvest))
        {
            TryToStartTutorialPart(TutorialStep.Customer);
        }
    }

    private void HandleDailyLogin(DailyLoginOverviewResponseData overview)
    {
        if (overview.LastCollect.Year > NeverYear && !_parts[TutorialStep.DailyLogin].Started)
        {
            PassOver(TutorialStep.DailyLogin);
        }
    }

    private void HandleFeatureUnlock(FeatureType feature)
    {
        TutorialStep? lesson = feature switch
        {
            FeatureType.Summerrain => TutorialStep.Rainbow,
            FeatureType.Quest => TutorialStep.Quest,
            FeatureType.Storage => TutorialStep.Storage,
            FeatureType.Park => TutorialStep.Park,
            _ => null,
        };
        if (lesson is { } step)
        {
            TryToStartTutorialPart(step);
        }
    }
}
