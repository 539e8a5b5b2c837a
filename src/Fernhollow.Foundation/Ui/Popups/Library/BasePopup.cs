namespace Fernhollow.Foundation.Ui.Popups.Library;

/// <summary>The message box that the libraries' own pop-ups derive from: a header, a description and buttons made from records.</summary>
public abstract class BasePopup : Node, IAnimatedPopup
{
    private readonly List<PopupButton> _buttons = [];
    private PopupButton? _cachedSubmit;
    private PopupButton? _cachedDecline;

    protected BasePopup(PopupView view)
    {
        View = view;
        this.Fill().Add(view.Root);
        view.BtnClose?.Clicked.Set(OnClickClose);
        view.Animator?.Finished += clip =>
        {
            if (clip == PopupView.CloseClip)
            {
                OnCloseAnimFinished();
            }
        };
    }

    public event Action<IPopup>? EventClosed;

    public event Action<IPopup>? EventClosing;

    public int? Layer { get; set; }

    public bool IsClosing { get; private set; }

    /// <summary>The buttons of the present opening.</summary>
    public IReadOnlyList<PopupButton> Buttons => _buttons;

    Node IPopup.Node => this;

    protected PopupView View { get; }

    public abstract void OnOpen(IPopupData? data);

    public abstract void OnClickClose();

    /// <summary>Closes the pop-up whether or not the player may.</summary>
    public virtual void Close()
    {
        if (IsClosing)
        {
            return;
        }

        _buttons.ForEach(static button => button.Disable());
        IsClosing = true;
        EventClosing?.Invoke(this);
        if (ActiveInScene && View.Animator is { } animator && animator.Has(PopupView.CloseClip))
        {
            animator.Play(PopupView.CloseClip);
        }
        else
        {
            OnCloseAnimFinished();
        }
    }

    /// <summary>Lets go of what the last opening showed.</summary>
    protected virtual void Clear() { }

    protected override void OnDisable() => OnCloseAnimFinished();

    private protected void BuildButtons(IReadOnlyList<BasePopupButtonData> records)
    {
        // A pop-up that is refilled, or was dropped without closing, still has its old buttons.
        ClearButton();
        if (View.ButtonLayout is not { } layout)
        {
            return;
        }

        layout.Active |= records.Count > 0 || layout.Children.Count > 0;
        foreach (var record in records)
        {
            var button = CreateButtonInstance(record) ?? throw new InvalidOperationException("Button data has no valid button prefab");
            button.Node.SetParent(layout);
            button.Node.Active = true;
            button.Node.SiblingIndex = _buttons.Count;
            _buttons.Add(button);
            button.Init(record, this);
            if (record is SubmitButtonData)
            {
                Keyboard.Focus = button.Button;
            }
        }
    }

    private PopupButton? CreateButtonInstance(BasePopupButtonData record) => record switch
    {
        SubmitButtonData => CachedOrNew(ref _cachedSubmit, View.BtnSubmitPrefab),
        DeclineButtonData => CachedOrNew(ref _cachedDecline, View.BtnDeclinePrefab),
        ValueButtonData => View.BtnValuePrefab?.Invoke(),
        _ => null,
    };

    /// <summary>The first button of a kind is kept for later openings. Only a second one beside it is made anew.</summary>
    private PopupButton? CachedOrNew(ref PopupButton? cached, Func<PopupButton>? prefab)
    {
        if (cached is not null && _buttons.Contains(cached))
        {
            return prefab?.Invoke();
        }

        cached ??= prefab?.Invoke();
        return cached;
    }

    private void ClearButton()
    {
        foreach (var button in _buttons)
        {
            button.Node.Active = false;
            if (button != _cachedSubmit && button != _cachedDecline)
            {
                button.Node.Destroy();
            }
        }

        _buttons.Clear();
    }

    private void OnCloseAnimFinished()
    {
        if (IsClosing)
        {
            IsClosing = false;
            Clear();
            ClearButton();
            EventClosed?.Invoke(this);
        }
    }
}

/// <summary>A library pop-up with its type of argument record.</summary>
public abstract class BasePopup<T>(PopupView view) : BasePopup(view), IAnimatedPopup<T> where T : BasePopupData
{
    /// <summary>Raised when a closing that the player asked for begins.</summary>
    public event Action<IPopup>? EventOnClickedClose;

    public T? Data { get; private set; }

    public override void OnOpen(IPopupData? data)
    {
        Data = data as T;
        if (Data is null)
        {
            throw new ArgumentException("You want to open a popup with a data object not valid for this type of popup");
        }

        ShowUnlessEmpty(View.TxtHeader, Data.Header);
        ShowUnlessEmpty(View.TxtDescription, Data.Description);
        BuildButtons(Data.Buttons);
        Refresh();
        View.BtnClose?.Active = !Data.Uncloseable;
    }

    public override void OnClickClose()
    {
        if (!IsClosing && Data is not { Uncloseable: true })
        {
            EventOnClickedClose?.Invoke(this);
            Close();
        }
    }

    /// <summary>Fills the pop-up's own content from <see cref="Data"/>.</summary>
    protected abstract void Refresh();

    private static void ShowUnlessEmpty(TextNode? label, string? text)
    {
        if (!string.IsNullOrEmpty(text))
        {
            label?.Text = text;
        }
    }
}
