namespace Fernhollow.Foundation.Ui.Popups;

/// <summary>Marks the record in which a pop-up receives its arguments.</summary>
public interface IPopupData;

/// <summary>Something shown above the scene by the <see cref="PopupModule"/>.</summary>
public interface IPopup
{
    /// <summary>Raised by the pop-up when its closing has finished.</summary>
    event Action<IPopup>? EventClosed;

    int? Layer { get; set; }

    /// <summary>The branch of the scene that shows the pop-up.</summary>
    Node Node { get; }

    /// <summary>Asks the pop-up to close; it may refuse, or take its time.</summary>
    void OnClickClose();

    /// <summary>Fills the pop-up, on every opening.</summary>
    void OnOpen(IPopupData? data);
}

/// <summary>A pop-up that keeps its arguments.</summary>
public interface IPopup<out T> : IPopup
{
    T? Data { get; }
}

/// <summary>A pop-up that announces the start of its closing animation.</summary>
public interface IAnimatedPopup : IPopup
{
    event Action<IPopup>? EventClosing;

    bool IsClosing { get; }
}

/// <summary>An animated pop-up that keeps its arguments.</summary>
public interface IAnimatedPopup<out T> : IAnimatedPopup, IPopup<T>;

/// <summary>The question whether to quit the game.</summary>
public interface ICloseGamePopup : IPopup
{
    event Action? EventCloseGame;
}

/// <summary>Marks a pop-up on top of which queued requests may open at once.</summary>
public interface IStackablePopup;
