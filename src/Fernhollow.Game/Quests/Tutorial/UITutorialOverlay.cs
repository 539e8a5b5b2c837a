/*
 * Plays the dialogs queued in TutorialManager one at a time. OnOpened peeks at the head page and
 * lets the speaker greet with it; the button takes that page off, runs its action and calls
 * OnOpened again, which closes the screen once the queue is empty.
 */
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Quests.Tutorial;

/// <summary>Shows the queued dialogs page by page.</summary>
// TODO(tutorial): the real overlay.
public sealed class UITutorialOverlay : Screen
{
    private readonly QuestGiver _speaker = new();
    private readonly TextButton _next = new("btn_ok");

    private static Queue<TutorialDialog> Pages => TutorialManager.Instance.Pages;

    protected override bool CanClose => Pages.Count == 0;

    protected override Node Build() => new Dialog(size: DialogSize.Small) { _speaker, new ButtonRow { _next } }.WithoutCloseButton();

    protected override void Initialize() => _next.Clicked.Add(() =>
    {
        // The page leaves the queue before its action runs, so pages that the action adds are
        // found by the OnOpened below.
        Pages.Dequeue().Action?.Invoke();
        OnOpened();
    });

    protected override void OnOpened()
    {
        if (Pages.TryPeek(out var page))
        {
            _speaker.Greet(page.FirstNpcIsSpeaking ? page.FirstNpcId : page.SecondNpcId ?? page.FirstNpcId, page.Text);
        }
        else
        {
            OnClickClose();
        }
    }
}
