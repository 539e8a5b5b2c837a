namespace Fernhollow.Model.MonsterPlants.Config;

/// <summary>A kind of monster plant or of honey, named after a product.</summary>
public abstract class DataCrop
{
    public int Id { get; init; }
    public int ProductId { get; init; }
    public int SizePerMinute { get; init; }
    public int SCSellValuePerSize { get; init; }
    public int XPSellValuePerSize { get; init; }
    public int? UnlockedByQuestId { get; init; }
}

/// <summary>A level of a monster plant or a honey: its price, and how long the crop grows at it.</summary>
public abstract class DataCropLevel
{
    public int Id { get; init; }
    public int ProductId { get; init; }
    public int Level { get; init; }
    public int SCPrice { get; init; }
    public int HCPrice { get; init; }

    public abstract TimeSpan Duration();
}

/// <summary>A monster or bee garden that can be bought, and what it comes with.</summary>
public abstract class DataChoirGarden
{
    public int Id { get; init; }
    public int Size { get; init; }
    public int? SCPrice { get; init; }
    public int? HCPrice { get; init; }
    public int[] DefaultDwarfs { get; init; } = [];
    public int AmountStumps { get; init; }
    public int AmountStones { get; init; }
}
