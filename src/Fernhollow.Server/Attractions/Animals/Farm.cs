using Fernhollow.Model.Attractions.Animals;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Attractions.Animals;

/// <summary>A player's animals and their products, by kind, and the customers, who follow the player from enclosure to enclosure.</summary>
public sealed class Farm : IPlayerState
{
    public static string Key => "animals";

    public Dictionary<int, List<AnimalData>> Enclosures { get; init; } = [];
    public Dictionary<int, AnimalsInventoryData> Inventory { get; init; } = [];
    public List<AnimalsCustomerData> Customers { get; init; } = [];

    /// <summary>Null until the first customers have come.</summary>
    public DateTime? LastCustomer { get; set; }
}

/// <summary>The way to a player's animals.</summary>
public static class PlayerFarm
{
    extension(Player player)
    {
        public Farm Farm => player.State<Farm>();

        /// <summary>Takes an animal's products, refusing the request if there are too few.</summary>
        public void TakeAnimalProducts(int animalId, int amount)
        {
            var stock = player.Farm.Inventory.Known(animalId);
            var price = (int)player.User.Charged(amount);
            Refuse.If(price < 0, Errors.InvalidAmount);
            Refuse.If(stock.Amount < price, Errors.NotEnoughProducts);
            stock.Amount -= price;
        }
    }
}
