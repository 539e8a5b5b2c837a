using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Storage;

namespace Fernhollow.Game.Community.Donations;

/// <summary>Decides where unwanted products go.</summary>
public static class DonationManager
{
    // TODO(community): while a donation is open, its offer opens in place of the discard screen.
    // Like that screen, it asks FieldManager.CheckSeedsRemain before it sends.
    public static void OpenDonation(int productId, int? dropType = null) =>
        GameManager.OpenPopup<UIDeleteProducts>(new StoreDetailPopupData { ProductId = productId, DropType = dropType });
}
