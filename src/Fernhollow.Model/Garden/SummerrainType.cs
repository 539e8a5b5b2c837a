namespace Fernhollow.Model.Garden;

/// <summary>The kinds of garden that a summer rain can fall on.</summary>
public enum SummerrainType
{
    Normal = 0,
    MonsterGarden = 1,
    BeeGarden = 2,
    ContestGarden = 3,
    SnailProduction = 4,
    Mine = 5,
    Animal = 6,
    Herb = 7,
}
