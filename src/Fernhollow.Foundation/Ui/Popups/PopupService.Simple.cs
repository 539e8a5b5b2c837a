/*
 * Builds and opens the ready-made message from a template or an address. The OK variants create
 * their data with GetSimpleOkPopupData and pass it to the general methods, which check the
 * configured source first. The template route returns the pop-up, while the address route hands it
 * to a callback.
 */
using Fernhollow.Foundation.Localization;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Ui.Popups.Library;

namespace Fernhollow.Foundation.Ui.Popups;

// The ready-made message pop-up.
public sealed partial class PopupService
{
    /// <summary>The template of a <see cref="SimplePopup"/>.</summary>
    public PopupTemplate? SimplePopupPrefab { get; init; }

    public string? SimplePopupAddress { get; init; }

    /// <summary>
    /// The initializer runs after the button's constructor, so "btn_ok" replaces its text.
    /// ClosesPopup stays true, so OK closes even without a callback.
    /// </summary>
    public static SimplePopupData GetSimpleOkPopupData(string header, string desc, Action<IPopup>? onConfirm) => new()
    {
        Header = header,
        Description = desc,
        Buttons = [new SubmitButtonData { Text = "btn_ok".Translate(), OnClicked = onConfirm }],
    };

    public SimplePopup ShowSimplePopup(SimplePopupData data, int? layer = null) =>
        ShowPopup<SimplePopup>(SimplePopupPrefab ?? throw Unassigned("prefab"), data, layer);

    /// <summary>
    /// A null or empty address throws before anything opens.
    /// </summary>
    public void ShowSimpleAddressablePopup(SimplePopupData data, Action<SimplePopup>? onOpened = null, int? layer = null) =>
        ShowAddressablePopup(SimplePopupAddress is { Length: > 0 } address ? address : throw Unassigned("address"), data, onOpened, layer);

    public SimplePopup ShowSimpleOkPopup(string header, string desc, Action<IPopup>? onConfirm) =>
        ShowSimplePopup(GetSimpleOkPopupData(header, desc, onConfirm));

    public void ShowSimpleAddressableOkPopup(string header, string desc, Action<IPopup>? onConfirm) =>
        ShowSimpleAddressablePopup(GetSimpleOkPopupData(header, desc, onConfirm));

    private static MissingReferenceException Unassigned(string what) =>
        new($"You need to assign a simple popup {what} to popup service before calling this method!");
}
