using Fernhollow.Model.Attractions;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Attractions;

/// <summary>A player's research by product.</summary>
public sealed class ResearchState : IPlayerState
{
    public static string Key => "research";

    public Dictionary<int, Research> Products { get; init; } = [];
}

/// <summary>What other rules ask of a player's research.</summary>
public static class PlayerResearch
{
    extension(Player player)
    {
        /// <summary>The player's research of a product, which starts at the product's lowest level.</summary>
        public Research Research(int productId)
        {
            var products = player.State<ResearchState>().Products;
            return products.TryGetValue(productId, out var research)
                ? research
                : products[productId] = new Research { Level = player.Data.Research.Known(productId).Keys.Min() };
        }

        /// <summary>The product's tuning at the player's research level, its growing time included.</summary>
        public ResearchInfo ResearchInfo(int productId) => player.Data.Research.Known(productId)[player.Research(productId).Level];
    }
}
