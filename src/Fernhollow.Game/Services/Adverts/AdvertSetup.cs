using Fernhollow.Foundation.Adverts;
using Fernhollow.Foundation.Adverts.Handlers;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Services.Adverts;

/// <summary>The advert service as this game has it: rewarded videos only, from the substitute network.</summary>
public static class AdvertSetup
{
    private const string Placement = "DefaultRewardedVideo";

    private static readonly LanguageEntry s_texts = new("VideoPermission_Header", "VideoPermission_Accept", "VideoPermission_Hint");

    public static Node Build()
    {
        var network = new SubstituteAdNetwork();

        // The substitute is never kept waiting, so a veil that takes the clicks is all the overlay there is to see.
        var veil = new Node("Advert veil") { HitTarget = true, SortingOrder = SortingOrders.AdvertVeil }.Fill().Hidden();
        var service = new VideoAdService
        {
            Mediation = network,
            GameId = GameSettings.Current.AdGameId,
            RewardedVideoAdHandler = new RewardedVideoAdHandler { DefaultPlacementId = Placement, Strategy = PreloadStrategy.Always },
            PleaseWaitScreen = veil,
            ConsentPopupPrefab = new PopupTemplate(PermissionPopup),
            LanguageAsset = new LanguageEntryLanguageAsset(s_texts, [new(SystemLanguage.English, s_texts)]),
        };
        return new Node("Adverts") { veil, network, service }.Fill();
    }

    private static VideoAdConsentPopup PermissionPopup()
    {
        var accept = new TextButton(icon: KitArt.Video);
        var picture = new Spotlight { new Icon(IconSize.Huge, Art.Get("Services/projector")) };
        var view = LibraryPopupView.Create(new Column { Spacing = Gap.Medium, Children = [picture, accept] });
        return new VideoAdConsentPopup(view, accept, accept.Label);
    }
}
