using Fernhollow.Game.Core;

namespace Fernhollow.Game.Quests.Tutorial;

/// <summary>Runs a lesson's steps, and gives them the means to speak and to wait.</summary>
public abstract class BaseTutorialPart : ITutorialPart
{
    private Action[] _steps = [];
    private int _actualStep;
    private bool _isRetrying;

    public event Action<TutorialStep>? OnPartComplete;

    public bool Started { get; set; }
    public bool Complete { get; set; }
    public TutorialStep TutorialStep { get; set; }

    protected static TutorialManager Manager => TutorialManager.Instance;

    protected bool IsRunning => Started && !Complete;

    /// <summary>The script. Going past its last step completes the lesson.</summary>
    protected abstract Action[] Steps { get; }

    public bool StartPart()
    {
        if (!CanStart())
        {
            return false;
        }

        InitializePart();
        Manager.Hold(this);
        _steps[0]();
        return true;
    }

    public void InitializePart()
    {
        _actualStep = 0;
        Started = true;
        _steps = Steps;
    }

    public void NextStep()
    {
        if (!IsRunning)
        {
            return;
        }

        Manager.NoteFollowed();
        if (++_actualStep < _steps.Length)
        {
            _steps[_actualStep]();
        }
        else
        {
            CompletePart();
        }
    }

    public virtual void CompletePart()
    {
        // Cleared first: the next lesson starts inside the completion, and may put up a finger of its own. One that has started
        // while this one only waited keeps its finger.
        if (!Manager.TutorialIsRunning || Manager.TutorialStepRunning == TutorialStep)
        {
            Manager.HideHighlight();
            Manager.HideTutorialPreview();
        }

        MarkComplete();
    }

    public virtual bool CheckCompletion() => false;

    public virtual void CheckAlreadyCompleted() { }

    /// <summary>Whether this is the step that ran last.</summary>
    protected bool IsAt(Action step) => IsRunning && _steps.ElementAtOrDefault(_actualStep) == step;

    /// <summary>Moves on if the lesson is at this step, for what the player can also do at others.</summary>
    protected void MoveOnFrom(Action step)
    {
        if (IsAt(step))
        {
            NextStep();
        }
    }

    /// <summary>The player has come to the screen of a step: for the first time, or again because it was closed before they had done it.</summary>
    protected void Reach(Action step)
    {
        if (IsAt(step))
        {
            // With a script of its own, so that what the first attempt has left for later lapses.
            _steps = Steps;
            step();
        }
        else if (_steps.ElementAtOrDefault(_actualStep + 1) == step)
        {
            NextStep();
        }
    }

    /// <summary>Lets other lessons start although this one still waits for the player, who may never come.</summary>
    protected void LetOthersStart() => Manager.Release(this);

    /// <summary>Pages that hold the game until they are read.</summary>
    protected static void Say(params TutorialDialog[] pages) => Manager.ShowDialog(pages, requireClickblocker: true);

    /// <summary>Pages past which the player can go on playing.</summary>
    protected static void Hint(params TutorialDialog[] pages) => Manager.ShowDialog(pages, requireClickblocker: false);

    protected static void Later(int seconds, Action action) => GameManager.SaveModule.AddTimeCheck(action, seconds, repeat: false);

    /// <summary>Waits until the garden is in view, so that a lesson does not talk over an unrelated screen.</summary>
    protected static void InTheGarden(Action action) => Manager.After(Wait.Until(() => TutorialManager.IsGardenInView), action);

    /// <summary>Asks once a second, for as long as the lesson runs, until the answer is yes.</summary>
    protected void Poll(Func<bool> isDone) => Later(1, () =>
    {
        if (IsRunning && !isDone())
        {
            Poll(isDone);
        }
    });

    /// <summary>Makes a delayed action lapse if the player has moved on by the time it is due.</summary>
    protected Action AtThisStep(Action action)
    {
        var (script, step) = (_steps, _actualStep);
        return () =>
        {
            if (IsRunning && _steps == script && _actualStep == step)
            {
                action();
            }
        };
    }

    /// <summary>Asks to start again in a second; asking twice within it counts once.</summary>
    protected void RetrySoon()
    {
        if (_isRetrying)
        {
            return;
        }

        _isRetrying = true;
        Later(1, () =>
        {
            _isRetrying = false;
            Manager.TryToStartTutorialPart(TutorialStep);
        });
    }

    protected virtual bool CanStart() => true;

    /// <summary>Has the manager book and save the lesson, and nothing else.</summary>
    protected void MarkComplete()
    {
        Complete = true;
        OnPartComplete?.Invoke(TutorialStep);
    }
}
