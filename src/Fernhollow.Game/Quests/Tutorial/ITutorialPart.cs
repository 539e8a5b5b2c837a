namespace Fernhollow.Game.Quests.Tutorial;

/// <summary>One lesson: a short script of steps that the player works through.</summary>
public interface ITutorialPart
{
    event Action<TutorialStep>? OnPartComplete;

    /// <summary>Stays set after the completion; only a reset clears it.</summary>
    bool Started { get; set; }

    bool Complete { get; set; }
    TutorialStep TutorialStep { get; set; }

    /// <summary>Runs the first step, if the lesson may begin now.</summary>
    bool StartPart();

    /// <summary>Marks the lesson as started and puts it at its first step, without running that.</summary>
    void InitializePart();

    /// <summary>The player has done what the step waits for. A lesson that is not running ignores this.</summary>
    void NextStep();

    void CompletePart();

    /// <summary>Completes the lesson if its goal is reached.</summary>
    bool CheckCompletion();

    /// <summary>Completes the lesson silently, as the game starts, if the server's records show that it was learnt.</summary>
    void CheckAlreadyCompleted();
}
