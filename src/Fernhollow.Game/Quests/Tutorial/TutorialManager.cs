using Fernhollow.Game.Core;

namespace Fernhollow.Game.Quests.Tutorial;

// TODO(tutorial): the real manager, records and overlay replace this folder; so far it only tells the time challenge's dialogs.

/// <summary>The lessons.</summary>
public enum TutorialStep
{
    Plant, Water, Harvest, Customer, Storage, Quest, Store, Rainbow, Research, Market, Friends, Museum, Contracts, Highscores, Donation,
    PremiumShop, Settings, Park, QuestFinish, DailyLogin, Level,
}

/// <summary>One lesson.</summary>
public interface ITutorialPart
{
    bool Started { get; }
    bool Complete { get; }

    void NextStep();
}

/// <summary>One page of a speech bubble.</summary>
public sealed class TutorialDialog
{
    public string Text { get; init; } = "";

    /// <summary>Runs when the player leaves the page.</summary>
    public Action? Action { get; init; }
    public int FirstNpcId { get; init; } = 7;
    public int? SecondNpcId { get; init; }
    public bool FirstNpcIsSpeaking { get; init; } = true;
}

/// <summary>Runs the lessons and owns the queue of dialogs.</summary>
public sealed class TutorialManager : SaveLoadManager<TutorialManager>
{
    public Dictionary<TutorialStep, ITutorialPart> TutorialParts { get; } = [];

    internal Queue<TutorialDialog> Pages { get; } = [];

    public void TryToStartTutorialPart(TutorialStep step) { }

    public void HideHighlight() { }

    public bool SpeechbubbleActive() => Pages.Count > 0;

    public void ShowDialog(TutorialDialog[] dialogs, bool requireClickblocker)
    {
        Array.ForEach(dialogs, Pages.Enqueue);
        GameManager.OpenPopup<UITutorialOverlay>(closeOthers: true, requireClickblocker: requireClickblocker);
    }
}
