using Fernhollow.Foundation.Services.Modules;

namespace Fernhollow.Foundation.Ui.Popups;

/// <summary>Opens, tracks and closes pop-ups.</summary>
public interface IPopupModule : IModule
{
    event Action<IPopup>? EventPopupOpened;

    event Action<IPopup>? EventPopupClosed;

    event Action<IPopup>? EventPopupClosing;

    int CurrentMaxLayer { get; }

    IPopup? CurrentPopup { get; }

    /// <summary>The pop-ups on show, those in their closing animation included.</summary>
    IEnumerable<IPopup> ActivePopups { get; }

    IPopup OpenPopup(
        PopupTemplate? template, IPopupData? data, int? layer = null, bool closeOthers = false, bool requireClickblocker = true);

    void CloseAllPopups();

    void CloseCurrentPopup();

    void ClosePopup(IPopup instance);

    void DestroyPopup(IPopup instance);
}
