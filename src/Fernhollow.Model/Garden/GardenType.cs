namespace Fernhollow.Model.Garden;

/// <summary>The kinds of garden that can be on show.</summary>
public enum GardenType
{
    None = 0,
    Normal = 1,
    Monster = 2,
    Contest = 3,
    Bee = 4,
    SnailProduction = 5,
    Animal = 6,
    Herb = 7,
}
