using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Trade.Customers.Figures;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Trade;
using Fernhollow.Model.Trade.Config;

namespace Fernhollow.Game.Trade.Customers;

/// <summary>A customer who is shown in the garden.</summary>
public abstract class CustomerData(string customerId, CustomerType type, DataCustomerSkin skin, ICustomerBackend backend)
{
    public string CustomerId => customerId;
    public CustomerType CustomerType => type;
    public ICustomerBackend Backend => backend;
    public DataCustomerSkin CustomerSkin => skin;
    public Sprite Portrait => SpriteService.GetSprite(SpriteAtlasName.CustomerAtlas, skin.CustomerImage);

    /// <summary>The figure, which outlives the customer's place in the line by its walk to the exit.</summary>
    public CustomerMono CustomerObject => field ??= new CustomerMono(this);
}

/// <summary>One of the server's customers, with an order.</summary>
public sealed class CustomerDataDefault(Customer customer, DataCustomerSkin skin, ICustomerBackend backend)
    : CustomerData(customer.CustomerId, customer.CreatedBy, skin, backend)
{
    public Customer Customer => customer;

    public bool CanBeServed => customer.CanBeServed;

    /// <summary>What a sale brings here and now.</summary>
    public CustomerPay Pay => customer.PayIn(
        ConfigManager.Config, customer.AnimalCustomer ? null : FieldManager.ActualBiome.Id, FernDateTime.UtcNow);
}

/// <summary>Whether the player has what customers want.</summary>
public static class CustomerOrders
{
    extension(Customer customer)
    {
        public bool CanBeServed => customer.Wishes.All(wish => Owners.All.Held(wish) >= wish.Amount);
    }

    /// <summary>Whether any of the customers who are waiting here wants it.</summary>
    public static bool IsWanted(NeededType kind, int id) => SubModule_Customer.Instance.ActualCustomers.Values
        .SelectMany(customer => customer.Wishes).Any(wish => (wish.Type, wish.Id) == (kind, id));
}

/// <summary>The visitor who brings an offer.</summary>
public sealed class CustomerDataPremiumOffer(ClientOffer clientOffer, PremiumOffer offer, DataCustomerSkin skin)
    : CustomerData($"{clientOffer.ClientOfferId}", CustomerType.PremiumOffer, skin, SubModule_Customer.Instance)
{
    public ClientOffer ClientOffer { get; set; } = clientOffer;
    public PremiumOffer PremiumOffer { get; set; } = offer;
}
