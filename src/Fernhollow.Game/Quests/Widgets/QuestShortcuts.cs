using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Quests.Widgets;

/// <summary>The ways from a quest's target to the place where it is earned.</summary>
internal static class QuestShortcuts
{
    public static Action? To(NeedItem need) => need.Type switch
    {
        NeededType.Product => () => GoToProduct(need.Id),
        NeededType.Currency when need.Id is CurrencyIds.Money or (int)CurrenciesEnum.BillionairCoins => CurrencySources.OpenBank,
        NeededType.Currency => () => CurrencySources.OpenPremiumShop(closeOthers: false),
        NeededType.Customer or NeededType.Drops => GoToGarden,
        _ => null,
    };

    private static void GoToGarden()
    {
        var isInTown = UICity.Shown is not null;
        GameManager.PopUpModule.CloseAllPopups();
        if (isInTown || GardenManager.Instance.ActiveKind is { KeepsPlayer: true })
        {
            GardenManager.Instance.BackToGarden();
        }
    }

    private static void GoToProduct(int productId)
    {
        var user = GameManager.User;
        if (user.LacksLicence(ConfigManager.Config.Products[productId]))
        {
            // A garden that is fetched would close the store again, so the town stays if it is open.
            GameManager.PopUpModule.OpenedPopups.Where(popup => popup is not UICity).ToList().ForEach(popup => popup.OnClickClose());
            UIStore.Open();
            return;
        }

        GoToGarden();
        if (user.Products.GetValueOrDefault(productId) is { Level: > 0 })
        {
            FieldManager.ChangeSelectedProduct(productId);
        }
    }
}
