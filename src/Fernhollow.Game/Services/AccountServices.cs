/*
 * Creates the consent, portal and deletion services anew on each call of Build and returns them as
 * children of one node. The consent dialog comes first, because the bridge takes it in its
 * constructor and the consent service reaches it only through that bridge. Looks are passed as
 * factories from the template classes.
 */
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Consent.Bridges;
using Fernhollow.Game.Core;
using Fernhollow.Game.Services.Consent;
using Fernhollow.Game.Services.Deletion;
using Fernhollow.Game.Services.Portal;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services;

/// <summary>The consent, portal and deletion services of this game, in a node that shows their views over the loading screen.</summary>
public static class AccountServices
{
    public static Node Build()
    {
        // Stays hidden until ConsentDialog.Open sets Active, and is added to the node below so
        // that it has a place in the scene.
        var consentDialog = new ConsentDialog().Hidden();
        var consent = new SDKConsentService
        {
            PlatformBridge = new ConsentLayerBridge(consentDialog),
            AgeVerificationPopup = AgeTemplate.Create,
            LanguageEntries = AgeTemplate.Texts,
        };
        // PagesUrl is a plain joining of two strings, so ServerUrl and Pages.Folder must supply
        // the slash between them.
        var portal = new FernPortalService
        {
            Language = PortalTemplates.Texts,
            Templates = new PortalTemplates(),
            PagesUrl = GameSettings.Current.ServerUrl + Pages.Folder,
        };
        var deletion = new FernUserAccountDeletionService
        {
            Translations = "text/account-deletion.json",
            PrefabPopupDefault = new(DeletionTemplates.Request),
            PrefabPopupSuccess = new(DeletionTemplates.Success),
            PrefabPopupError = new(DeletionTemplates.Error),
        };
        return new Node("Account services") { SortingOrder = SortingOrders.ServiceViews }
            .Fill()
            .With(consentDialog, consent, portal, deletion);
    }
}
