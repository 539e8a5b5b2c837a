/*
 * Chooses which popup the shop opens for a booster, either to open it or to show what it may hold.
 * Opening reuses a screen that is already up.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>The ways from the shop to the booster screens.</summary>
public static class BoosterScreens
{
    /// <summary>
    /// A screen that is closing does not count, so Open then asks for a popup instead of handing
    /// boosters to a screen about to go.
    /// </summary>
    private static UIOpenBooster? Opened =>
        GameManager.PopUpModule.GetPopupOfType<UIOpenBooster>() is { ActiveInScene: true, IsClosing: false } screen ? screen : null;

    public static void Open(OpenBoosterPopupData boosters)
    {
        if (Opened is { } screen)
        {
            screen.OnOpen(boosters);
        }
        else
        {
            GameManager.OpenPopup<UIOpenBooster>(boosters);
        }
    }

    public static void OpenInformation(PremiumOffer offer)
    {
        // Every offer outside the research category gets the decoration screen.
        if (offer.IsIn(ShopCategory.ResearchBooster))
        {
            GameManager.OpenPopup<UIBoosterInfo>(new BoosterPopupData(offer));
        }
        else
        {
            GameManager.OpenPopup<UIDecorationBoosterInformation>(new BoosterPopupData(offer));
        }
    }
}

/// <summary>The booster whose possible contents are shown.</summary>
public sealed record BoosterPopupData(PremiumOffer PremiumOffer) : IPopupData;
