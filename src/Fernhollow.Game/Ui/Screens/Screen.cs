using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Ui.Screens;

/// <summary>The base of every screen of the game: it is built once, pooled, and opens and closes like all the others.</summary>
/// <remarks>
/// A screen is two files. <c>UIName.View.cs</c> declares its controls as read-only fields and arranges them in <see cref="Build"/>;
/// <c>UIName.cs</c> wires them in <see cref="Initialize"/> and fills them in <see cref="OnOpened"/>.
/// <see cref="GameManager.OpenPopup{T}(IPopupData?, bool, bool)"/> finds it by its class, with no registration.
/// </remarks>
public abstract class Screen : Node, IFernPopup
{
    public const string OpenClip = "Popup_Open";
    public const string CloseClip = "Popup_Close";

    private Button? _closeButton;
    private bool _showsWaitOverlay;

    protected Screen() => this.Fill().With(Animation);

    public event Action<IPopup>? EventClosed;

    public int? Layer { get; set; }

    public bool IsClosing { get; private set; }

    public bool Initialized { get; private set; }

    public bool ReOpen { get; private set; }

    /// <summary>Holds the opening and closing clips; <see cref="Initialize"/> may replace them and add others.</summary>
    public ClipPlayer Animation { get; } = new();

    Node IPopup.Node => this;

    /// <summary>The layout to build for; it stays the same for the life of the screen.</summary>
    protected static bool Landscape => GameSettings.Current.Landscape;

    /// <summary>Whether the scene behind is darkened and takes no clicks.</summary>
    protected virtual bool Dims => true;

    /// <summary>False refuses to close, as the screen does by itself after <see cref="AwaitAnswer"/>.</summary>
    protected virtual bool CanClose => true;

    protected bool IsAwaiting { get; private set; }

    protected virtual SoundName? ClosingSound => SoundName.PopupOut;

    /// <summary>Whether closing gives the garden its input back.</summary>
    protected virtual bool AllowsInputOnClose => true;

    /// <summary>Whether the player comes back from what they had chosen here, and finds the lists as they were.</summary>
    protected virtual bool Resumes => false;

    /// <summary>Shows the screen, or turns it to other data when it is open already.</summary>
    public void OnOpen(IPopupData? data)
    {
        Receive(data);
        if (!Initialized)
        {
            Initialized = true;
            Assemble();
            Initialize();
        }

        if (!ReOpen)
        {
            Animation.Play(OpenClip);
        }

        if (!Resumes)
        {
            this.BeginLists();
        }

        ReOpen = true;
        Interactable = !IsClosing;
        IsAwaiting = false;
        OnOpened();
    }

    public void OnClickClose()
    {
        if (IsClosing || !ActiveInScene || IsAwaiting || !CanClose)
        {
            return;
        }

        // Locked, so that a second click during the clip cannot buy or send anything twice.
        (IsClosing, Interactable) = (true, false);

        // Started first: a hook that fails must not leave the screen locked, nor one that reopens it have it closed again.
        StartRoutine(CloseCoroutine());
        OnClosing();
        if (ClosingSound is { } sound)
        {
            SoundManager.Instance.PlayNormalSound(sound);
        }
    }

    /// <summary>Gives the dialog's close button a click of its own, beside the closing sound.</summary>
    protected void AddCloseButtonSound() => _closeButton?.Sounds(SoundName.ButtonClose);

    /// <summary>Locks the screen and keeps it open until <see cref="StopAwaiting"/>, which success and failure must both call.</summary>
    protected void AwaitAnswer(bool showOverlay = true)
    {
        IsAwaiting = true;
        Interactable = false;
        _showsWaitOverlay = showOverlay;
        if (showOverlay)
        {
            FernLoadingService.Instance.ShowLoading(waitForLoading: false);
        }
    }

    /// <summary>Makes a call with the screen locked, though not darkened, until <see cref="StopAwaiting"/>.</summary>
    protected void AwaitAnswerTo(Action call)
    {
        AwaitAnswer(showOverlay: false);
        call();
    }

    protected void StopAwaiting()
    {
        if (_showsWaitOverlay)
        {
            FernLoadingService.Instance.HideLoading();
        }

        IsAwaiting = false;
        Interactable = !IsClosing;
        _showsWaitOverlay = false;
    }

    /// <summary>Ends the wait and closes, for a success that leaves nothing to show.</summary>
    protected void CloseOnAnswer()
    {
        StopAwaiting();
        OnClickClose();
    }

    /// <summary>Gives a field the keyboard back, once the message of a refusal has been read.</summary>
    protected void ReturnTo(TextInput field) => After(Wait.Until(() => !GameManager.PopUpModule.IsPopupActive<UIError>()), field.Focus);

    /// <summary>Makes the view, on the first opening. The close button of its <see cref="Dialog"/> needs no wiring.</summary>
    protected abstract Node Build();

    /// <summary>Wires buttons and events, once, after <see cref="Build"/>. Handlers also run while the screen rests in the pool.</summary>
    protected virtual void Initialize() { }

    /// <summary>Fills the view, on every opening.</summary>
    protected virtual void OnOpened() { }

    /// <summary>The closing clip has just begun. To clean up however the screen goes, use <see cref="OnHidden"/>.</summary>
    protected virtual void OnClosing() { }

    /// <summary>The screen was closed or dropped for another one. A reload, which leaves nothing to clean up, is not announced.</summary>
    protected virtual void OnHidden() { }

    protected sealed override void OnDisable()
    {
        // Dropped in the middle of its closing clip, the screen loses the routine that would have cleared these.
        if (IsClosing)
        {
            ReOpen = IsClosing = false;
        }
        else if (ReOpen)
        {
            // It will come back without the opening clip, so that clip must not be left half played.
            Animation.Sample(OpenClip, 1);
        }

        // The scene that is being left has neither texts nor services any more.
        if (Initialized && !GameManager.SaveModule.IsDisposed)
        {
            OnHidden();
        }
    }

    private protected virtual void Receive(IPopupData? data) { }

    private void Assemble()
    {
        if (Dims)
        {
            Add(PopupLook.Dimmer());
        }

        var view = Add(Build());
        _closeButton = view.Find<Dialog>(includeInactive: true)?.CloseButton;
        _closeButton?.Clicked.Add(OnClickClose);
        Animation.Add(PopupLook.Opening(OpenClip, this, view));
        Animation.Add(PopupLook.Closing(CloseClip, this, view));
    }

    private IEnumerator<Wait> CloseCoroutine()
    {
        yield return Animation.Play(CloseClip);

        // Cleared first: a listener may open this very screen again.
        ReOpen = IsClosing = false;
        EventClosed?.Invoke(this);
        if (AllowsInputOnClose && InputManager.HasInstance)
        {
            InputManager.Instance.InputAllowed = true;
        }
    }
}

/// <summary>A screen that is opened with an argument record.</summary>
public abstract class Screen<TData> : Screen, IPopup<TData> where TData : class, IPopupData
{
    /// <summary>The record of the latest opening.</summary>
    public TData Data { get => field ?? throw new InvalidOperationException($"{Name} has not been opened."); private set; }

    private protected sealed override void Receive(IPopupData? data) =>
        Data = data as TData ?? throw new InvalidCastException($"{Name} is opened with a {typeof(TData).Name}.");
}
