/*
 * Answers what is for sale and at what price by matching the item list in the shared store with
 * the products its controller knows. Before the controller exists, product lookups give null and
 * prices give 0. The figures that concern the whole shop, such as the currency symbol and the
 * price per premium unit, rest on the first item alone, which FirstProduct looks up.
 */
using Fernhollow.Foundation.Payment.Billing;

namespace Fernhollow.Foundation.Payment.Legacy;

// The items, and what the store asks for them. A price that cannot be told is 0.
public sealed partial class PaymentModule
{
    public List<PaymentItem> GetPaymentItems()
    {
        if (!IsInitialized)
        {
            Log.Warning("Payment not yet initialized");
        }

        // Hands out the shared list itself, so a caller that changes it changes it for the module
        // too.
        return Store.Items;
    }

    public PaymentItem? GetPaymentItem(string packageId)
    {
        var found = Store.Items.Find(item => item.PackageId == packageId);
        if (found is null)
        {
            Log.Error($"Unable to find paymentitem with packageId ({packageId})");
        }

        return found;
    }

    public Product? GetProduct(string packageId) => Store.Controller?.Products.FirstOrDefault(product => product.Id == packageId);

    public PaymentStorePackageDefinition? GetStorePackageDefinition(string packageId) => GetProduct(packageId) is { } product
        ? new(product.Id, product.Price, product.PriceString, product.Title, product.Description, product.IsoCurrencyCode)
        : null;

    /// <summary>
    /// Index 0 exists here, as FirstProduct finds a product only if there is a first item. A price
    /// of 4.99 for a Value of 500 gives 0.00998, rounded to 0.01.
    /// </summary>
    public float GetPricePerPremium() =>
        FirstProduct() is { } product ? (float)Math.Round(Share(product.Price, Store.Items[0].Value), 2) : 0;

    [Obsolete("Use GetPricePerPremium instead")]
    public float GetPricePerCoin() => GetPricePerPremium();

    public decimal GetPricePerIngameUnit(PaymentItem item) => Share(GetProduct(item.PackageId)?.Price ?? 0, item.IngameCurrency);

    public decimal GetPricePer100IngameUnit(PaymentItem item) => 100 * GetPricePerIngameUnit(item);

    public string GetLocalizedCurrencySymbol() => FirstProduct() is { } product ? CurrencyList.GetSymbol(product.IsoCurrencyCode) : "";

    /// <summary>
    /// Decimal division by zero throws, so an item with no units gets 0.
    /// </summary>
    private static decimal Share(decimal price, int units) => units == 0 ? 0 : price / units;

    private Product? FirstProduct()
    {
        if (!IsInitialized)
        {
            Log.Warning("Payment not initialzed yet! Cannot return price per coin");
            return null;
        }

        // An empty list gives null without a warning, as there is no id to name.
        var product = Store.Items is [var first, ..] ? GetProduct(first.PackageId) : null;
        if (product is null && Store.Items is [var unknown, ..])
        {
            Log.Warning($"Product with id {unknown.PackageId} not found! Cannot return price per coin");
        }

        return product;
    }
}
