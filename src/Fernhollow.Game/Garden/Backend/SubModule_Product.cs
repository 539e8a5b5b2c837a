/*
 * Books changes to products and drops in the player's data and tells listeners about them. Storage
 * upgrades and deletions go to the server first and reach the book only when it agrees; the other
 * methods change the book at once and send nothing. Events come after the change, so a listener
 * reads the new state. SubModule_Garden relies on OnProductsChanged to learn which products
 * changed while a batch was under way, so a change to a product that skips the event could be
 * overwritten by an older figure from the server.
 */
using Fernhollow.Game.Attractions.Animals;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Backend;

/// <summary>The client's book of the stock, which every feature gives to and takes from. Callers check room and amounts first.</summary>
public sealed class SubModule_Product : SubModule<SubModule_Product>
{
    /// <summary>A storage has grown: product, currency, price, drop type and whether an animal's. The listener pays.</summary>
    public event Action<int, int, int, int?, bool>? OnStorageUpgrade;

    public event Action<string>? OnStorageUpgradeFail;

    /// <summary>A product's free or reserved units changed by an amount.</summary>
    public event Action<int, long>? OnProductsChanged;

    public event Action<int>? OnProductUnlocked;
    public event Action? OnDeleteProduct;
    public event Action<string>? OnDeleteProductFail;

    /// <summary>A drop of this drop type changed.</summary>
    public event Action<int>? OnDropsChanged;

    public event Action<int>? OnAnimalDropsChanged;
    public event Action? OnDropUnlocked;

    /// <summary>
    /// The storage is a drop's if dropType is set, otherwise an animal's if isAnimal is true,
    /// otherwise a product's. The price is only passed on to the event; nothing is paid here.
    /// </summary>
    public void UpgradeStorage(int productId, int currencyId, int currencyAmount, int? dropType = null, bool isAnimal = false) =>
        Post(ApiCalls_Product.UpgradeStorage, new(productId, currencyId, dropType ?? 0, isAnimal),
            _ =>
            {
                // Raised before the event, so listeners already see the new level.
                RaiseLevel(productId, dropType, isAnimal);
                OnStorageUpgrade?.Invoke(productId, currencyId, currencyAmount, dropType, isAnimal);
            },
            error => OnStorageUpgradeFail?.Invoke(error));

    public void DeleteProducts(int productId, int productAmount, int? dropType = null, bool isAnimal = false)
    {
        // A negative id is dropped silently: no request is sent and neither event follows.
        if (productId >= 0)
        {
            // Kept for the answer, so that the book loses exactly what was asked of the server.
            var request = new DeleteProductRequestData(productId, productAmount, dropType, isAnimal);
            Post(ApiCalls_Product.DeleteProducts, request,
                _ => HandleDelete(request), error => OnDeleteProductFail?.Invoke(error));
        }
    }

    /// <summary>Adds units, which unlocks the product even if there are none.</summary>
    public void AddProductAmount(int productId, int productAmount)
    {
        // Gives a product new to the book an empty Item, without which the lookup below would
        // fail; an existing one stays untouched.
        User.Products.TryAdd(productId, new Item());
        // Add tells whether the product has just been unlocked. In that case OnProductUnlocked
        // comes before OnProductsChanged.
        if (User.Products[productId].Add(productAmount))
        {
            OnProductUnlocked?.Invoke(productId);
        }

        OnProductsChanged?.Invoke(productId, productAmount);
    }

    public void RemoveProductAmount(int productId, long productAmount)
    {
        // The product must already be in the book. It loses what User.Charged makes of the amount,
        // while the event carries the full amount, so read the stock from the Item and don't add
        // up events.
        User.Products[productId].Amount -= User.Charged(productAmount);
        OnProductsChanged?.Invoke(productId, -productAmount);
    }

    public void RemoveProductAmount(IReadOnlyDictionary<int, int> products)
    {
        foreach (var (id, amount) in products)
        {
            // Raises one event per product, not one for the whole set.
            RemoveProductAmount(id, amount);
        }
    }

    /// <summary>Reserves free units for a market offer or a contract.</summary>
    public void LockProductAmount(int productId, int productAmount)
    {
        User.Products[productId].Reserve(productAmount);
        // The amount is positive, as it is for a gain, so a listener cannot tell a reservation
        // from new units by its sign.
        OnProductsChanged?.Invoke(productId, productAmount);
    }

    /// <summary>Ends a reservation; the units are gone unless <paramref name="increaseAmount"/> brings them back.</summary>
    public void UnlockProductAmount(int productId, int productAmount, bool increaseAmount)
    {
        var item = User.Products[productId];
        // Ending 4 of 10 reserved units leaves Locked at 6 either way; Add gets 4 if they come
        // back and 0 if they are gone.
        item.Add(increaseAmount ? productAmount : 0);
        item.Locked -= productAmount;
        OnProductsChanged?.Invoke(productId, productAmount);
    }

    public void AddDropAmount(int productId, int productAmount, int dropType)
    {
        // True when the drops unlocked something; OnDropUnlocked then comes before OnDropsChanged,
        // which names only the drop type and not the product.
        if (User.AddDrops(productId, productAmount, dropType, ConfigManager.Config))
        {
            OnDropUnlocked?.Invoke();
        }

        OnDropsChanged?.Invoke(dropType);
    }

    public void RemoveDropAmount(int productId, long productAmount, int dropType)
    {
        DropOf(productId, dropType).Amount -= User.Charged(productAmount);
        OnDropsChanged?.Invoke(dropType);
    }

    /// <summary>
    /// C# lets only the declaring class raise an event, so code that changes animal drops elsewhere
    /// has to come through here.
    /// </summary>
    public void AnnounceAnimalDrops(int animalId) => OnAnimalDropsChanged?.Invoke(animalId);

    /// <summary>
    /// Creates nothing that is missing, so callers must name a drop that the inventory already
    /// holds.
    /// </summary>
    private Drop DropOf(int productId, int dropType) => User.DropInventory[dropType].StoredDrops[productId];

    private void RaiseLevel(int productId, int? dropType, bool isAnimal)
    {
        // Only null means that there is no drop type; 0 is a drop type like any other and wins
        // over isAnimal.
        if (dropType is { } type)
        {
            DropOf(productId, type).Level++;
        }
        else if (isAnimal)
        {
            SubModule_Animals.Instance.Inventory[productId].Level++;
        }
        else
        {
            User.Products[productId].Level++;
        }
    }

    /// <summary>
    /// Runs once the server has agreed, and picks the storage in the same order as RaiseLevel. It
    /// uses the ordinary removal methods, so for products and drops their change event comes before
    /// OnDeleteProduct.
    /// </summary>
    private void HandleDelete(DeleteProductRequestData request)
    {
        if (request.DropType is { } dropType)
        {
            RemoveDropAmount(request.ProductId, request.Amount, dropType);
        }
        else if (request.IsAnimal)
        {
            SubModule_Animals.Instance.RemoveProductAmount(request.ProductId, request.Amount);
        }
        else
        {
            RemoveProductAmount(request.ProductId, request.Amount);
        }

        OnDeleteProduct?.Invoke();
    }
}
