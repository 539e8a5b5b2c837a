namespace Fernhollow.Foundation.Portal.Popups;

/// <summary>Makes the portal's pop-ups in a game's own look, labelled with the given texts.</summary>
public interface IPortalTemplates
{
    PortalBasePopup Message();

    PortalLoginPopup Login(PortalLanguageEntry texts);

    PortalRegisterPopup Register(PortalLanguageEntry texts);
}
