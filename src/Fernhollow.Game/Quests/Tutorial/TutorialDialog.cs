using Fernhollow.Game.Core;

namespace Fernhollow.Game.Quests.Tutorial;

/// <summary>One page of a speech bubble.</summary>
public sealed record TutorialDialog
{
    public const int Fenno = 1, Orlinda = 3, Hazel = 5, Baron = 6, Pip = 7;

    private const int HighBubble = 905;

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

    /// <summary>
    /// The page as it suits a screen whose lower half it tells about. In portrait a bubble in its usual place would cover that, with the
    /// speakers standing on the rest.
    /// </summary>
    public TutorialDialog ClearOfLowerHalf() => GameSettings.Current.Landscape ? this : this with { SpeechbubbleHeight = HighBubble };

    /// <summary>Pip alone.</summary>
    public static TutorialDialog Page(string key, Action? then = null) => new() { Text = key.Translate(), Action = then };

    /// <summary>Pip speaks to somebody.</summary>
    public static TutorialDialog PageTo(int npcId, string key, Action? then = null) => Page(key, then) with { SecondNpcId = npcId };

    /// <summary>Somebody speaks to Pip.</summary>
    public static TutorialDialog PageBy(int npcId, string key, Action? then = null) =>
        PageTo(npcId, key, then) with { FirstNpcIsSpeaking = false };

    /// <summary>Somebody speaks in Pip's place.</summary>
    public static TutorialDialog PageOf(int npcId, string key, Action? then = null) => Page(key, then) with { FirstNpcId = npcId };
}

/// <summary>Pages that were queued together; never none.</summary>
public sealed record TutorialDialogData(TutorialDialog[] TutorialDialogs, bool RequireClickblocker);
