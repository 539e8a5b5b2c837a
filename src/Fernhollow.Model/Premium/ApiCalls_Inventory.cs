using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium;

/// <summary>The calls of the item inventory.</summary>
public static class ApiCalls_Inventory
{
    public static readonly Call<None, InventoryResponseData> Overview = new("api/inventory/overview");

    public static readonly Call<InventoryUseRequestData, InventoryResponseData> Use =
        new("api/inventory/use", nameof(InventoryUseRequestData.ItemId));
}

/// <summary>The kinds of item in the inventory.</summary>
public enum InventoryItemType { Offer }

/// <summary>Units of an offer that wait to be used.</summary>
public sealed record InventoryItem(string ItemId, int Amount, InventoryItemType Type = InventoryItemType.Offer);

/// <summary>The whole inventory, and after a use the goods that it gave, one element for each booster.</summary>
public sealed record InventoryResponseData(InventoryItem[] Inventory, PremiumBuyResponseData[]? Items = null);

/// <summary>Uses items; <paramref name="Type"/> is the kind's name in lower case.</summary>
public sealed record InventoryUseRequestData(string ItemId, int Amount, string Type = InventoryUseRequestData.OfferType)
{
    public const string OfferType = "offer";
}
