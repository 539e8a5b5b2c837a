using Fernhollow.Model.Core;

namespace Fernhollow.Model.Garden;

/// <summary>The calls of the storage.</summary>
public static class ApiCalls_Product
{
    public static readonly Call<ProductUpgradeData, None> UpgradeStorage =
        new("api/user/upgrade/storage", nameof(ProductUpgradeData.ProductId));

    public static readonly Call<DeleteProductRequestData, None> DeleteProducts =
        new("api/user/product/delete", nameof(DeleteProductRequestData.ProductId));
}

/// <summary>Raises a storage by one level; the drop type is 0 for a stock that is no drop.</summary>
public sealed record ProductUpgradeData(int ProductId, int Currency, int DropType = 0, bool IsAnimal = false);

/// <summary>Throws stock away; the drop type is null for a stock that is no drop.</summary>
public sealed record DeleteProductRequestData(int ProductId, int Amount, int? DropType = null, bool IsAnimal = false);
