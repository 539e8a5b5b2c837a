namespace Fernhollow.Model.Guild;

/// <summary>What a field of the contest board takes: a donation or a booster.</summary>
public enum GuildContestFieldType
{
    Product = 0,
    Money = 1,
    Drops = 2,
    Bee = 3,
    Snail = 4,
    Dwarf = 5,
}
