using Fernhollow.Model.Quests;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.MonsterPlants.Config;

/// <summary>A kind of honey, named after a product.</summary>
public sealed class DataHoney
{
    public int Id { get; init; }
    public int ProductId { get; init; }
    public int SizePerMinute { get; init; }
    public int SCSellValuePerSize { get; init; }
    public int XPSellValuePerSize { get; init; }
    public int? UnlockedByQuestId { get; init; }
}

/// <summary>A level of a honey: its price and its minutes of production.</summary>
public sealed class DataHoneyLevels
{
    public int Id { get; init; }
    public int ProductId { get; init; }
    public int Level { get; init; }
    public int SCPrice { get; init; }
    public int HCPrice { get; init; }
    public int ProductionTime { get; init; }
}

/// <summary>A bee garden that can be bought.</summary>
public sealed class DataHoneyGarden
{
    public int Id { get; init; }
    public int Size { get; init; }
    public int? SCPrice { get; init; }
    public int? HCPrice { get; init; }
    public int[] DefaultDwarfs { get; init; } = [];
    public int[] DefaultBees { get; init; } = [];
    public int AmountStumps { get; init; }
    public int AmountStones { get; init; }
}

/// <summary>A tent of a bee garden; it has no settings.</summary>
public sealed class DataHoneyTents;

/// <summary>A quest of the honey line.</summary>
public sealed class DataHoneyQuests : DataSpecialQuests
{
    public override int QuestLine => QuestLineIds.HoneyQuestLineId;

    protected override string KeyPrefix => "Honey";
}
