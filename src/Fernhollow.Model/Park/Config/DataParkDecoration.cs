/*
 * Holds the config of one park piece and names its asset: "_Tile" is added when ParkRules' IsTile
 * finds one of the three tile kinds in ObjectType.
 */
namespace Fernhollow.Model.Park.Config;

/// <summary>A decoration, path or ground of the park.</summary>
public sealed class DataParkDecoration
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public ParkObjectType ObjectType { get; init; }
    public int Width { get; init; } = 1;
    public int Height { get; init; } = 1;
    public int Popularity { get; init; }
    public int Rarity { get; init; }
    public int UnlockLevel { get; init; }
    /// <summary>
    /// BuyLimit adds the player's LimitIncrease to this: 5 with a raise of 10 allows 15.
    /// </summary>
    public int BasicMaxShopAmount { get; init; }
    public int Currency { get; init; }
    public int Amount { get; init; }
    public bool Parts { get; init; }
    public int NeededParts { get; init; } = 6;
    public int MetaCurrencyAmountScrap { get; init; }
    /// <summary>
    /// The price per missing part, which CompletionPrice multiplies by the parts still lacking.
    /// </summary>
    public int MetaCurrencyAmountComplete { get; init; }
    public bool IsPaymentItem { get; init; }
    public int Cooldown { get; init; }
    public int PointsAmount { get; init; }
    public int ContestId { get; init; }
    public int? Layer { get; init; }

    /// <summary>The name of the asset that draws the decoration in the park.</summary>
    public string GetAdressableName() => this.IsTile ? Name + "_Tile" : Name;
}
