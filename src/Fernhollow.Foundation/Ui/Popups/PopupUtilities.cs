/*
 * Looks the service up at each access, keeping no reference, and forwards to it; its
 * SimplePopupPrefab must be set, or showing a message throws a MissingReferenceException.
 */
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Ui.Popups.Library;

namespace Fernhollow.Foundation.Ui.Popups;

/// <summary>Shows a message through the registered pop-up service.</summary>
public static class PopupUtilities
{
    public static PopupService PopupService => ServiceManager.GetService<PopupService>();

    public static SimplePopup ShowSimplePopup(SimplePopupData data, int? layer = null) => PopupService.ShowSimplePopup(data, layer);

    public static SimplePopup ShowSimpleOkPopup(string header, string desc, Action<IPopup>? onConfirm) =>
        PopupService.ShowSimpleOkPopup(header, desc, onConfirm);
}
