using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Quests.Tutorial.Overlay;

/// <summary>The screen on which the tutorial speaks and points. Once opened it stays, and lets clicks through while it is idle.</summary>
public sealed partial class UITutorialOverlay : Screen, ILateUpdate
{
    private TutorialDialog? _page;
    private bool _isAboutScene;
    private Routine? _transition;

    /// <summary>True from the first page until the bubble has faded out.</summary>
    public bool SpeechbubbleActive => _speech.Active;

    /// <summary>Whether the bubble is coming, going or changing its page, and takes no clicks.</summary>
    public bool IsAnimating => _transition is { IsRunning: true };

    protected override bool Dims => false;
    protected override bool CanClose => false;

    /// <summary>Opens the bubble. The blocker and its colour stay as set here for all the pages that follow in it.</summary>
    public void StartDialog(TutorialDialog startDialog, bool requireClickBlocker)
    {
        _transition?.Stop();
        _page = startDialog;
        _isAboutScene = !requireClickBlocker && TutorialManager.FrontScreen is null;
        _speech.Active = true;
        _clickBlocker.Active = requireClickBlocker;
        _clickBlocker.Color = Palette.Dimmer.WithAlpha(startDialog.DarkBackground ? DarkAlpha : 0);
        _first.Active = _second.Active = false;
        ChangeNpc(startDialog);
        _text.Text = startDialog.Text;
        SoundManager.Instance.PlayNormalSound(SoundName.TutorialIn);
        _transition = After(Animation.Play(FadeInClip), () => { });
    }

    public void SkipDialog()
    {
        _transition?.Stop();
        _page = null;
        _speech.Active = false;
        _clickBlocker.Active = false;
    }

    public void ShowHighlight(Vector2 position) => Highlight.Show(position);

    public void ShowHighlight(Node element, bool trackPosition) => Highlight.Show(element.WorldCenter, trackPosition ? element : null);

    public void HideHighlight() => Highlight.Hide();

    /// <summary>Turns the page, as a click on the bubble does.</summary>
    public void InvokeButton()
    {
        if (IsAnimating || _page is not { } page)
        {
            return;
        }

        TutorialManager.Instance.NoteFollowed();

        // The action comes first, so that pages which it queues follow in this bubble. One that fails must not leave the blocker up.
        Log.Guard(page.Action, static action => action?.Invoke());
        if (ReferenceEquals(_page, page))
        {
            _page = TutorialManager.Instance.GetNextDialog();
            _transition = _page is null ? FadeOut() : StartRoutine(ChangePage(_page));
        }
    }

    // What is said or shown about the garden would lie upon the screens that the player opens in the meantime. It has to be read
    // all the same once such a screen's own lesson waits for it, which may have locked the way out.
    void ILateUpdate.LateUpdate()
    {
        var isCovered = TutorialManager.FrontScreen is not null;
        _isAboutScene &= !isCovered || !TutorialManager.AreSpeakersWaiting;
        Show(_previewPlace, !isCovered);
        Show(_speechPlace, !isCovered || !_isAboutScene);

        static void Show(Node place, bool isShown) => (place.Alpha, place.BlocksHits) = (isShown ? 1 : 0, isShown);
    }

    protected override void Initialize()
    {
        AddClips();
        BubbleButton.Clicked.Add(InvokeButton);
    }

    protected override void OnHidden() => SkipDialog();

    private IEnumerator<Wait> ChangePage(TutorialDialog page)
    {
        ChangeNpc(page);
        Animation.Play(TextChangeClip);
        yield return Wait.Seconds(ChangeSeconds / 2);
        _text.Text = page.Text;
        yield return Wait.Seconds(ChangeSeconds / 2);
    }

    private Routine FadeOut()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.TutorialOut);
        return After(Animation.Play(FadeOutClip), () =>
        {
            _transition = null;
            _speech.Active = false;
            _clickBlocker.Active = false;
            TutorialManager.Instance.ResumeDialogs();
        });
    }
}
