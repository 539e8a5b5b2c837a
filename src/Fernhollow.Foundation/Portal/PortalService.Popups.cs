using System.Globalization;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Portal.Popups;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Portal;

// The account view, and the pop-ups, which are shown one at a time in this service's node.
public abstract partial class PortalService
{
    private Node? _popup;
    private PortalView? _portalView;

    public IPortalTemplates Templates { get => field ?? throw new MissingReferenceException("No popup canvas defined"); init; }

    /// <summary>The address to which the names of the portal's pages are appended; "&lt;lang&gt;" in it stands for the language.</summary>
    public string PagesUrl { get; init; } = "";

    public void PortalViewRefresh(PortalView view)
    {
        var name = PortalCredentials.PortalDataLoadFromPlayerPrefs() is { Name.Length: > 0 } stored
            ? stored.Name
            : GetPortalIdFromUser()?.ToString(CultureInfo.InvariantCulture);
        var (description, button) = name is null
            ? (Texts.PortalViewNotConnectedDescription, Texts.PortalConnectButtonText)
            : (Texts.PortalViewConnectedDescription.Replace("$name$", name), Texts.PortalChangeButtonText);
        view.Setup(new PortalViewData(Texts.PortalViewTitle, description, button, () => OpenLoginPopup(validate: true)));
        _portalView = view;
    }

    /// <param name="validate">Whether the log-in links the game account.</param>
    public void OpenLoginPopup(bool validate)
    {
        var popup = Show(Templates.Login(Texts));
        popup.Setup(new(validate ? StartValidatePortal : StartLoginPortal, OpenRegisterPopup, ForgotPassword, ClosePopup));

        // A new portal account has no game account to go on with.
        popup.RegisterButton.Active = validate;
    }

    public void ClosePopupAndReopenLogin() => OpenLoginPopup(validate: false);

    public void OpenRegisterPopup() =>
        Show(Templates.Register(Texts)).Setup(new(StartRegisterPortal, TermsAndConditions, PrivacyPolicy, ClosePopup));

    public void ForgotPassword() => OpenPage("passwordresend");

    public void TermsAndConditions() => OpenPage("terms");

    public void PrivacyPolicy() => OpenPage("privacy");

    public void ClosePopup()
    {
        _popup?.Hidden().Destroy();
        _popup = null;
    }

    private void OpenBasePopup(PortalBasePopupData data) => Show(Templates.Message()).Setup(data);

    private void OpenErrorPopup(PortalError error) =>
        OpenBasePopup(new(error.ErrorCode.ToString(), error.ErrorText ?? "", Texts.OkButtonText, ClosePopup, ClosePopup));

    private void OpenMessage(string title, string description) =>
        OpenBasePopup(new(title, description, Texts.OkButtonText, ClosePopup, null));

    private T Show<T>(T popup) where T : Node
    {
        // One that stayed beneath could never be closed.
        ClosePopup();
        _popup = popup;
        return Node.Add(popup);
    }

    private void OpenPage(string page) =>
        Application.OpenUrl(PagesUrl.Replace("<lang>", LanguageHelper.GetLanguageCode(LanguageHelper.DeviceLanguage)) + page);

    private void RefreshLastView()
    {
        if (_portalView.Exists())
        {
            PortalViewRefresh(_portalView);
        }
    }
}
