using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Model.MonsterPlants.Config;

/// <summary>A kind of honey, named after a product.</summary>
public sealed class DataHoney : DataCrop;

/// <summary>A level of a honey, with its minutes of production.</summary>
public sealed class DataHoneyLevels : DataCropLevel
{
    public int ProductionTime { get; init; }

    public override TimeSpan Duration() => TimeSpan.FromMinutes(ProductionTime);
}

/// <summary>A bee garden that can be bought.</summary>
public sealed class DataHoneyGarden : DataChoirGarden
{
    public int[] DefaultBees { get; init; } = [];
}

/// <summary>A tent of a bee garden; it has no settings.</summary>
public sealed class DataHoneyTents;

/// <summary>A quest of the honey line.</summary>
public sealed class DataHoneyQuests : DataSpecialQuests;
