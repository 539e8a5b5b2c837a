using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Tutorial.Overlay;

namespace Fernhollow.Game.Quests.Tutorial;

// The queue of dialogs, the finger and the preview, for the lessons and for whoever else has something to say.
public sealed partial class TutorialManager
{
    private readonly Queue<TutorialDialogData> _dialogs = [];
    private int _dialogCounter;
    private UITutorialOverlay? _overlay;

    /// <summary>Whether a screen is open, or a celebration is about to be. The overlay, which stays open for good, is not counted.</summary>
    public static bool IsScreenOpen => Celebrations.AreWaiting || FrontScreen is not null;

    /// <summary>The screen that was opened last, if any is open.</summary>
    public static IPopup? FrontScreen => GameManager.PopUpModule.OpenedPopups.LastOrDefault(popup => popup is not UITutorialOverlay);

    /// <summary>Whether the player looks at the garden and is not in the middle of a drag, and no screen is about to open by itself.</summary>
    public static bool IsGardenInView =>
        LoadingManager.Instance.GetIsFinishedLoading() && !IsScreenOpen && !Announcements.AreDue && !Pointer.IsHeld;

    /// <summary>Whether others have something to say once the open bubble has been read.</summary>
    public static bool AreSpeakersWaiting => Instance._dialogs.Count > (Instance._dialogCounter > 0 ? 1 : 0);

    /// <summary>Whether neither a screen nor a speech bubble has the player's attention.</summary>
    public static bool IsQuiet => !IsScreenOpen && !Instance.SpeechbubbleActive();

    public bool SpeechbubbleActive() => _overlay is { SpeechbubbleActive: true };

    /// <summary>Queues pages; they follow those that are being shown, in the same bubble.</summary>
    public void ShowDialog(TutorialDialog[] dialogs, bool requireClickblocker)
    {
        _dialogs.Enqueue(new TutorialDialogData(dialogs, requireClickblocker));
        OpenBubble(requireClickblocker);
    }

    public TutorialDialog? GetNextDialog()
    {
        if (!_dialogs.TryPeek(out var batch))
        {
            return null;
        }

        var page = batch.TutorialDialogs[_dialogCounter++];
        if (_dialogCounter == batch.TutorialDialogs.Length)
        {
            _dialogs.Dequeue();
            _dialogCounter = 0;
        }

        return page;
    }

    /// <summary>Drops the open bubble. Pages that were not shown yet come first in the next one.</summary>
    public void SkipDialog() => _overlay?.SkipDialog();

    public void HighlightMe(Vector2 position) => WithOverlay(overlay => overlay.ShowHighlight(position));

    /// <param name="target">What the finger points at.</param>
    /// <param name="trackPosition">The finger follows the target, and steps aside while another screen covers it.</param>
    public void HighlightMe(Node target, bool trackPosition = true) =>
        WithOverlay(overlay => overlay.ShowHighlight(target, trackPosition));

    public void HideHighlight() => _overlay?.HideHighlight();

    /// <summary>Shows a hand that drags from one point of the world to another, again and again.</summary>
    public void ShowTutorialPreview(Vector2 size, Vector2 startPosition, Vector2 endPosition) =>
        WithOverlay(overlay => overlay.TutorialPreview.StartAnimation(size, startPosition, endPosition));

    public void HideTutorialPreview() => _overlay?.TutorialPreview.Active = false;

    public void OpenTutorialOverlay() =>
        _overlay = GameManager.OpenPopup<UITutorialOverlay>(requireClickblocker: false) as UITutorialOverlay;

    /// <summary>Opens a bubble for the pages that were queued while the last one was fading out.</summary>
    internal void ResumeDialogs()
    {
        if (_dialogs.TryPeek(out var batch))
        {
            OpenBubble(batch.RequireClickblocker);
        }
    }

    private void OpenBubble(bool requireClickblocker) => WithOverlay(overlay =>
    {
        if (!overlay.SpeechbubbleActive && GetNextDialog() is { } page)
        {
            overlay.StartDialog(page, requireClickblocker);
        }
    });

    private void WithOverlay(Action<UITutorialOverlay> use)
    {
        if (_overlay is not { ActiveInScene: true })
        {
            OpenTutorialOverlay();
        }

        if (_overlay is null)
        {
            // No screen opens while the server is out of reach.
            After(Wait.Until(() => GameManager.SaveModule is { Offline: false, Maintenance: false }), () => WithOverlay(use));
        }
        else
        {
            use(_overlay);
        }
    }
}
