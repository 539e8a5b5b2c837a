/*
 * Turns property names into translated texts for the portal's forms, messages and account view.
 * Reading a property calls Text, which receives that property's name, puts the prefix in front and
 * looks the result up as a translation key. PortalService picks the entry for the current language
 * and offers the asset's languages as the game's valid ones.
 */
using System.Runtime.CompilerServices;
using Fernhollow.Foundation.Localization;

namespace Fernhollow.Foundation.Portal;

/// <summary>The portal's texts by language; the game is offered in these languages only.</summary>
public sealed class PortalLanguageAsset(
    PortalLanguageEntry @default, params IReadOnlyList<LanguageAsset<PortalLanguageEntry>.Override> overrides)
    : LanguageAsset<PortalLanguageEntry>(@default, overrides);

/// <summary>The portal's texts. Each is the translation of its own name behind a prefix.</summary>
public sealed class PortalLanguageEntry(string keyPrefix)
{
    /// <summary>
    /// With the prefix "portal_" this looks up "portal_LoginTitle". Renaming a property therefore
    /// changes its key, and the translations must be renamed with it.
    /// </summary>
    public string LoginTitle => Text();
    public string RegisterTitle => Text();
    public string UsernameTitle => Text();
    public string UsernameInputPlaceholder => Text();
    public string EmailTitle => Text();
    public string EmailInputPlaceholder => Text();
    public string PasswordTitle => Text();
    public string PasswordInputPlaceholder => Text();
    public string RegisterButtonText => Text();
    public string LoginButtonText => Text();
    public string PasswordButtonText => Text();
    public string AgbButtonText => Text();
    public string PrivacyButtonText => Text();
    public string AgbCheckText => Text();
    public string OkButtonText => Text();
    public string YesButtonText => Text();
    public string PortalConnectionSuccessfullTitle => Text();
    public string PortalConnectionSuccessfullDescription => Text();
    public string PortalLoginInfoTitle => Text();
    /// <summary>
    /// PortalService replaces $user$ and $level$ in this text; a translation that leaves them out
    /// shows neither.
    /// </summary>
    public string PortalLoginInfoDescription => Text();
    public string PortalLoginAlreadyLinkedTitle => Text();
    public string PortalLoginAlreadyLinkedDescription => Text();
    public string PortalLoginCredentialsInvalidTitle => Text();
    public string PortalLoginCredentialsInvalidDescription => Text();
    public string PortalLoginGenericErrorTitle => Text();
    public string PortalLoginGenericErrorDescription => Text();
    public string PortalViewTitle => Text();
    public string PortalViewConnectedDescription => Text();
    public string PortalViewNotConnectedDescription => Text();
    public string PortalConnectButtonText => Text();
    public string PortalChangeButtonText => Text();

    /// <summary>
    /// Call this without an argument and directly from the property, since the name filled in is
    /// that of the calling member.
    /// </summary>
    private string Text([CallerMemberName] string name = "") => (keyPrefix + name).Translate();
}
