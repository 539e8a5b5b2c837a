namespace Fernhollow.Game.Ui.Hud;

/// <summary>What the heads-up display needs to know of the tutorial.</summary>
// TODO(tutorial): answer these from the tutorial manager.
internal static class Lessons
{
    /// <summary>The name of the step that is running.</summary>
    public static string? Running => null;

    public static bool SpeechbubbleActive => false;
    public static bool IsStorageComplete => true;

    /// <summary>Started and not complete.</summary>
    public static bool IsStorageRunning => false;

    public static bool IsCustomerComplete => true;
    public static bool IsQuestComplete => true;

    /// <summary>Started and not complete.</summary>
    public static bool IsQuestRunning => false;
}
