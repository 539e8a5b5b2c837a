using Fernhollow.Model.Park;
using Fernhollow.Server.Park.Contests;
using ParkRecord = Fernhollow.Model.Park.Park;

namespace Fernhollow.Server.Park;

/// <summary>A player's parks, and what every rule does with them.</summary>
public sealed class PlayerParks(Player player)
{
    private const int StartingCoins = 25, StartingPath = 1, StartingPathPieces = 8;

    public ParksState State { get; } = player.State<ParksState>();

    public ParkInventory Inventory => State.Inventory;

    /// <summary>The well as it was last settled. The first use of it opens the park.</summary>
    public ParkWishingWell Well => State.Well ?? Open();

    public int TotalPopularity => State.Parks.Values.Sum(PopularityOf);

    private FernConfigData Config => player.Config;

    /// <summary>One of the player's parks, refusing any other.</summary>
    public ParkSite Site(int parkId)
    {
        if (State.Well is null)
        {
            Open();
        }

        var layout = State.Parks.GetValueOrDefault(parkId) ?? throw new Refusal("park_not_owned");
        return new ParkSite(player, layout, new ParkLand(Config, Config.Park[parkId], State.Extensions));
    }

    public void Add(int parkId) => State.Parks.TryAdd(parkId, new ParkLayout { Id = player.Session.NewId() });

    /// <summary>The well with all that has flowed into it until now.</summary>
    public ParkWishingWell Settle()
    {
        Well.Settle(player.Now, Config.PopularityLevel(TotalPopularity).Amount);
        return Well;
    }

    public int PopularityOf(ParkLayout layout) =>
        layout.Standing.Sum(each => PopularityOf(each.Type, each.Placed.Decoration))
        + layout.Cells.Sum(cell => PopularityOf(ParkDecorationType.path, cell.Path) + PopularityOf(ParkDecorationType.ground, cell.Ground));

    public List<int> ExtensionsOf(int parkId) => State.Extensions.FindAll(id => Config.ParkExtension[id].ParkId == parkId);

    public ParkRecord Describe(int parkId)
    {
        var layout = Site(parkId).Layout;
        return new ParkRecord
        {
            Id = layout.Id,
            ParkConfigId = parkId,
            Popularity = PopularityOf(layout),
            TotalPopularity = TotalPopularity,
            BoughtExtensions = ExtensionsOf(parkId),
            Cells = layout.Cells,
            Decorations = layout.Decorations,
            ContestDecorations = layout.ContestDecorations.ConvertAll(placed => EventPinFeature.Current(player, placed)),
        };
    }

    private int PopularityOf(ParkDecorationType type, int id) => Config.OrderedDecorations[type].GetValueOrDefault(id)?.Popularity ?? 0;

    // With enough for the park's lesson.
    private ParkWishingWell Open()
    {
        Add(ParkRules.FirstPark);
        Inventory.GetItem(ParkRules.FirstDecoration, ParkDecorationType.decoration).AmountStored++;
        Inventory.GetItem(StartingPath, ParkDecorationType.path).AmountStored += StartingPathPieces;
        return State.Well = new ParkWishingWell
        {
            LastUpdate = player.Now,
            CurrentValue = StartingCoins,
            Storage = Config.ParkWishingWellStorage[1].Storage,
        };
    }
}

/// <summary>The way from a player to their parks.</summary>
public static class ParkAccess
{
    extension(Player player)
    {
        public PlayerParks Parks => new(player);

        /// <summary>The parks, refusing a player who has not unlocked them.</summary>
        public PlayerParks RequireParks()
        {
            player.Require(FeatureType.Park);
            return player.Parks;
        }
    }
}
