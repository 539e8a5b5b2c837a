using Fernhollow.Game.Core;
using Fernhollow.Model.Trade;
using Fernhollow.Model.Trade.Config;

namespace Fernhollow.Game.Trade.Customers;

/// <summary>Dresses the customers: no two alike, and each as before when the player returns to the garden or to the game.</summary>
internal sealed class CustomerLooks
{
    private const string BlobKey = "Customer_Skins";
    private const int FirstSaleSkin = 3;

    // The looks of customers who are out of sight.
    private Dictionary<string, int> _saved = [];

    private static Dictionary<int, DataCustomerSkin> Skins => ConfigManager.Config.CustomerSkins;

    public DataCustomerSkin GetCustomerSkin(string customerId, IEnumerable<CustomerData> shown)
    {
        if (GameManager.User.CustomersServed == 0)
        {
            return Skins[FirstSaleSkin];
        }

        if (_saved.Remove(customerId, out var id) && Skins.TryGetValue(id, out var saved))
        {
            return saved;
        }

        var pool = Skins.Values.Where(skin => skin.IsNormalCustomer).ToList();
        var free = pool.ExceptBy(shown.Select(customer => customer.CustomerSkin.Id), skin => skin.Id).ToList();
        var choice = free is [] ? pool : free;
        return choice[Chance.Range(0, choice.Count)];
    }

    /// <summary>Keeps the looks of customers whose garden is being left.</summary>
    public void Remember(IEnumerable<CustomerData> shown)
    {
        foreach (var customer in shown.Where(customer => customer.CustomerSkin.IsNormalCustomer))
        {
            _saved[customer.CustomerId] = customer.CustomerSkin.Id;
        }
    }

    public void Load() => _saved = GameManager.SaveModule.GetSavedData<Dictionary<string, int>>(BlobKey) ?? [];

    public void Save(IReadOnlyCollection<CustomerData> shown)
    {
        if (shown.Count == 0)
        {
            return;
        }

        // The saved form has always begun with this placeholder.
        var worn = new Dictionary<string, int> { ["-1"] = -1 };
        foreach (var customer in shown.Where(customer => customer.CustomerSkin.IsNormalCustomer))
        {
            worn[customer.CustomerId] = customer.CustomerSkin.Id;
        }

        GameManager.SaveModule.SetSaveData(BlobKey, worn);
    }
}
