namespace Fernhollow.Model.MonsterPlants.Config;

/// <summary>A kind of bee.</summary>
public sealed class DataBees
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public int? FavouriteProduct { get; init; }
    public int FavouriteBonusPercent { get; init; }
    public int Rarity { get; init; }
}

/// <summary>What reaching a level takes, and how strongly and for how many minutes a bee works there.</summary>
public sealed class DataBeeLevels
{
    public int Id { get; init; }
    public int BeeId { get; init; }
    public int Level { get; init; }
    public int NeededBees { get; init; }
    public int SCPrice { get; init; }
    public int BoostAmount { get; init; }
    public int BoostCooldown { get; init; }
}

/// <summary>The price of a boost level and the strength it adds.</summary>
public sealed class DataBeeBoosts
{
    public int Id { get; init; }
    public int BeeId { get; init; }
    public int Level { get; init; }
    public int? SCPrice { get; init; }
    public int? HCPrice { get; init; }
    public int BoostIncrease { get; init; }
}

/// <summary>The body parts of one kind of bee.</summary>
public sealed class DataBeeStyles
{
    public int Id { get; init; }
    public int BeeId { get; init; }
    public int AntennaSprite { get; init; }
    public int BodySprite { get; init; }
    public int EyeBrowsSprite { get; init; }
    public int EyesSprite { get; init; }
    public int EyesBlinkSprite { get; init; }
    public int? GlassesSprite { get; init; }
    public int? HatSprite { get; init; }
    public int LegsSprite { get; init; }
    public int MouthSprite { get; init; }
    public int StingSprite { get; init; }
    public int WingsSprite { get; init; }
}

/// <summary>A body part in the bee atlas.</summary>
public sealed class DataBeeSprites
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public string FileName { get; init; } = "";
}
