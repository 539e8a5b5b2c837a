/*
 * Holds the store's stock for the current UTC day and carries out purchases. GetAvailable fetches
 * the stock or, if it is already today's, reports it at once; Buy sends a request and books the
 * result locally only after the server has accepted it. Screens learn of both through the four
 * events, and read stock and prices from here.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Store;

/// <summary>Asks once a day what the store offers, and buys from it.</summary>
public sealed class SubModule_Shop : SubModule<SubModule_Shop>
{
    public event Action? OnAvailable;
    public event Action<string>? OnAvailableFail;
    public event Action<ShopBuyData>? OnShopBuy;
    public event Action<string>? OnShopBuyFail;

    /// <summary>Null until the first answer.</summary>
    public Dictionary<int, int>? AvailableProducts { get; private set; }

    public DateTime? LastUpdate { get; private set; }

    /// <summary>
    /// Compares calendar days, not elapsed hours: stock fetched at 23:59 UTC is out of date a
    /// minute later. Without any answer yet the left side is null and the result false.
    /// </summary>
    public bool IsUpToDate => LastUpdate?.Date == FernDateTime.UtcNow.Date;

    /// <summary>
    /// Unknown products and a missing answer count as 0, and the result stays between 0 and
    /// MaxProducts.
    /// </summary>
    public int Offered(int productId) =>
        Math.Clamp(AvailableProducts?.GetValueOrDefault(productId) ?? 0, 0, ConfigManager.Config.MaxProducts);

    public long GetPrice(DataProduct product, int amount) => User.BoughtItems.GetPrice(product, amount);

    /// <summary>
    /// Does nothing until the first answer has created the dictionary.
    /// </summary>
    public void SetAvailable(int productId, int amount) => AvailableProducts?[productId] = amount;

    public void GetAvailable()
    {
        if (IsUpToDate)
        {
            OnAvailable?.Invoke();
            return;
        }

        Post(ApiCalls_Shop.ShopAvailable, HandleShopAvailable, error => OnAvailableFail?.Invoke(error));
    }

    public void Buy(DataProduct product, int amount)
    {
        // A second purchase during a pending one is dropped without raising an event.
        if (Backend.IsPending(ApiCalls_Shop.ShopBuy))
        {
            return;
        }

        // What was just planted makes room in the storage, which the server must know of.
        SubModule_Garden.Instance.SendFieldBulks();
        var request = new ShopBuyData(product.Id, amount, CurrencyIds.Money, product.ShopPrice, product.FreeInShop);
        Post(ApiCalls_Shop.ShopBuy, request, _ => HandleShopBuy(product, request), error => OnShopBuyFail?.Invoke(error));
    }

    /// <summary>
    /// Date and stock are stored before the event, because listeners check IsUpToDate when they
    /// redraw.
    /// </summary>
    private void HandleShopAvailable(ShopAvailableData answer)
    {
        (LastUpdate, AvailableProducts) = (FernDateTime.UtcNow, answer.Products);
        OnAvailable?.Invoke();
    }

    private void HandleShopBuy(DataProduct product, ShopBuyData bought)
    {
        // With 10 offered and 3 bought, 7 remain.
        SetAvailable(product.Id, Offered(product.Id) - bought.Amount);
        // The price is taken before Note enters these units in BoughtItems, which is also what
        // GetPrice asks.
        Backend.SubModulePlayer.RemoveCurrency(bought.Currency, GetPrice(product, bought.Amount));
        SubModule_Product.Instance.AddProductAmount(product.Id, bought.Amount);
        User.BoughtItems.Note(product.Id, bought.Amount);
        // Raised last, so that listeners redraw with the new stock, balance and storage.
        OnShopBuy?.Invoke(bought);
    }
}
