namespace Fernhollow.Game.Quests.Tutorial;

/// <summary>One page of a speech bubble.</summary>
public sealed record TutorialDialog
{
    public const int Fenno = 1, Hazel = 5, Pip = 7;

    /// <summary>Already translated.</summary>
    public string Text { get; init; } = "";

    /// <summary>Runs when the player leaves the page.</summary>
    public Action? Action { get; init; }

    /// <summary>The bubble's distance from the lower edge of the window.</summary>
    public int SpeechbubbleHeight { get; init; } = 50;

    public int FirstNpcId { get; init; } = Pip;
    public int? SecondNpcId { get; init; }
    public bool FirstNpcIsSpeaking { get; init; } = true;

    /// <summary>Dims the game; it counts only on the page that opens a bubble.</summary>
    public bool DarkBackground { get; init; }

    public bool HideFirstNpc { get; init; }
}

/// <summary>Pages that were queued together; never none.</summary>
public sealed record TutorialDialogData(TutorialDialog[] TutorialDialogs, bool RequireClickblocker);
