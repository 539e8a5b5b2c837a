/*
 * Builds the list of packages on sale from three sources: the server's packages, the store's
 * products and the current sale. TryChangeEvent chooses the sale and says whether it changed, but
 * leaves the list alone; RecompileEventPackages then has to run to rebuild it and tell the
 * listeners. The getters only read the finished list. DebugChooseEvent sets a sale by hand,
 * rebuilds at once and stops further changes by time.
 */
using Fernhollow.Foundation.Payment.Legacy;
using Fernhollow.Foundation.Payment.Listeners;
using Fernhollow.Foundation.Payment.Packages;
using Fernhollow.Foundation.Payment.Server;
using Fernhollow.Foundation.Payment.Stores;
using Fernhollow.Foundation.Services;

namespace Fernhollow.Foundation.Payment;

// The packages on sale, as the running sale shapes them.
public partial class PaymentService
{
    private readonly ListenerRegistry<IPaymentEventListener> _paymentEventRegistry = new();
    private IReadOnlyCollection<PaymentPackageData> _packages = [];
    private IReadOnlyCollection<IStorePackageData> _storePackages = [];
    /// <summary>
    /// Replaced as a whole on each rebuild, so a list that a caller already holds does not change
    /// under it.
    /// </summary>
    private IReadOnlyList<PaymentPackage> _currentPackages = [];

    public IReadOnlyCollection<PaymentEventData> PaymentEvents { get; private set; } = [];

    /// <summary>The sale that runs now, or the one that was forced.</summary>
    public PaymentEventData? CurrentEvent { get; private set; }

    /// <summary>
    /// Once true, TryChangeEvent no longer touches the current sale.
    /// </summary>
    public bool HasDebugEvent { get; private set; }

    public void Register(IPaymentEventListener listener) => _paymentEventRegistry.Add(listener);

    public void Unregister(IPaymentEventListener listener) => _paymentEventRegistry.Remove(listener);

    public IReadOnlyList<PaymentPackage> GetPackages() => _currentPackages;

    public IEnumerable<T> GetPackages<T>() where T : PaymentPackage => _currentPackages.OfType<T>();

    /// <summary>Finds a package by its id, or else by the end of its dotted id.</summary>
    public PaymentPackage? GetPackage(string id) => GetPackage<PaymentPackage>(id);

    /// <inheritdoc cref="GetPackage"/>
    public T? GetPackage<T>(string id) where T : PaymentPackage =>
        GetPackages<T>().LastOrDefault(package => package.Identifier == id)
        ?? GetPackages<T>().LastOrDefault(package => package.Identifier.EndsWith($".{id}", StringComparison.Ordinal));

    /// <summary>
    /// Takes the first product's currency for the whole shop, and gives an empty string while no
    /// products are loaded.
    /// </summary>
    public string GetLocalizedCurrencySymbol() =>
        _storePackages.FirstOrDefault() is { } product ? CurrencyList.GetSymbol(product.IsoCurrencyCode) : "";

    /// <summary>Forces a sale, or none, for the rest of the run. Only staff may.</summary>
    public bool DebugChooseEvent(PaymentEventData? eventData)
    {
        // Also refuses while there is no metadata yet, since null does not match the pattern.
        if (_metaData is not { IsOffice: true })
        {
            return false;
        }

        HasDebugEvent = true;
        CurrentEvent = eventData;
        RecompileEventPackages();
        return true;
    }

    // A running sale stays until its end, whatever starts meanwhile.
    private bool TryChangeEvent()
    {
        var now = Time.UtcNow;
        var before = CurrentEvent;
        // With no current sale the comparison with null is false, so the search goes on. A sale
        // that ends at 12:00 still counts at exactly 12:00.
        if (HasDebugEvent || before?.End >= now)
        {
            return false;
        }

        CurrentEvent = CheckNewEvent(now);
        // Also true when a sale has ended and none follows, so that the ordinary prices come back.
        return CurrentEvent != before;
    }

    /// <summary>
    /// Start and end both belong to the sale. If two overlap, the one that comes first in
    /// PaymentEvents wins, not the one that started first.
    /// </summary>
    private PaymentEventData? CheckNewEvent(DateTime now) => PaymentEvents.FirstOrDefault(sale => sale.Start <= now && now <= sale.End);

    private void RecompileEventPackages()
    {
        // Identifiers must be unique: ToDictionary throws on a repeated one, and the former list
        // then stays in place.
        var products = _storePackages.ToDictionary(product => product.Identifier);
        // OfType drops the nulls that Compile returns for packages it could not build.
        _currentPackages = [.. _packages.Select(data => Compile(data, products)).OfType<PaymentPackage>()];
        // Called after the list is replaced, so a listener that calls GetPackages sees the same
        // packages it was handed.
        _paymentEventRegistry.Invoke(listener => listener.OnCurrentEventChanged(CurrentEvent, _currentPackages));
    }

    private PaymentPackage? Compile(PaymentPackageData data, Dictionary<string, IStorePackageData> products)
    {
        // The base product is needed even if the sale names another, because the package compares
        // the two prices for its discount.
        if (!products.TryGetValue(data.PackageId, out var baseProduct))
        {
            this.LogWarning($"Failed to find base store package for payment package '{data.PackageId}'");
            return null;
        }

        // Null if no sale runs or if the sale leaves this package alone.
        var changes = CurrentEvent?.Overrides.GetValueOrDefault(data.PackageId);
        IStorePackageData? saleProduct = null;
        // A sale may change only the contents: without a PackageName, saleProduct stays null and
        // the base product is sold. If a name is given but the store lacks it, the package is left
        // out, as the sale's contents would otherwise go with the ordinary price.
        if (changes?.PackageName is { Length: > 0 } name && !products.TryGetValue(name, out saleProduct))
        {
            this.LogWarning($"Failed to find event store package '{name}' for payment package '{data.PackageId}'");
            return null;
        }

        return Create(changes is null ? data : data.With(changes), baseProduct, saleProduct);
    }

    private PaymentPackage? Create(PaymentPackageData data, IStorePackageData baseProduct, IStorePackageData? saleProduct)
    {
        // A game can supply the factory, so its exceptions are caught for each package and one
        // failure does not cost the others.
        try
        {
            if (PackageFactory.CreatePackage(data, baseProduct, saleProduct, CurrentEvent) is { } package)
            {
                return package;
            }

            this.LogError($"Factory created a NULL package for '{data.PackageId}'");
        }
        catch (Exception exception)
        {
            this.LogError($"Factory threw exception while creating package '{data.PackageId}'");
            Log.Exception(exception);
        }

        return null;
    }
}
