using Fernhollow.Model.Core;

namespace Fernhollow.Model.Trade;

/// <summary>The calls of the store, which sells the player's own products for coins.</summary>
public static class ApiCalls_Shop
{
    public static readonly Call<ShopBuyData, None> ShopBuy = new("api/shop/buy", nameof(ShopBuyData.ProductId));

    public static readonly Call<None, ShopAvailableData> ShopAvailable = new("api/shop/available") { IsRefresh = true };
}

/// <summary>A purchase. The price and the whole free allowance are what the game showed; the server goes by its own.</summary>
public sealed record ShopBuyData(int ProductId, int Amount, int Currency, int PricePerProduct, int FreeAmount);

/// <summary>The units of each product that the store still offers today; a missing one is sold out.</summary>
public sealed record ShopAvailableData(Dictionary<int, int> Products);
