using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Quests.Widgets;

/// <summary>The ways from a quest's target to the place where it is earned.</summary>
internal static class QuestShortcuts
{
    public static Action ToCurrency(int id) => id is CurrencyIds.Money or (int)CurrenciesEnum.BillionairCoins
        ? CurrencySources.OpenBank
        : () => CurrencySources.OpenPremiumShop(closeOthers: false);

    public static void ToGarden()
    {
        CloseScreens();
        GardenManager.Instance.BackToGarden();
    }

    // Most kinds of garden give drops, so whoever is in one has come to the right place.
    public static void ToDrops()
    {
        if (GardenManager.Instance.ActiveKind is not null)
        {
            CloseScreens();
        }
        else
        {
            ToGarden();
        }
    }

    public static void ToProduct(int productId)
    {
        var (user, product) = (GameManager.User, ConfigManager.Config.Products[productId]);
        if (user.LacksLicence(product))
        {
            CloseScreens();
            UIStore.Open();
            return;
        }

        if (user.HasUnlocked(productId))
        {
            CloseScreens();
            GardenManager.Instance.GoToPlant(product);
        }
        else
        {
            ToGarden();
        }
    }

    // The town stays until the garden is there, since nothing lies behind it.
    private static void CloseScreens() =>
        GameManager.PopUpModule.OpenedPopups.Where(popup => popup is not UICity).ToList().ForEach(popup => popup.OnClickClose());
}
