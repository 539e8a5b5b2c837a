using Fernhollow.Model.Attractions.Snails;
using Newtonsoft.Json;

namespace Fernhollow.Model.MonsterPlants;

/// <summary>A kind of dwarf, bee or snail that the player owns. Copies of it raise its level.</summary>
public abstract class OwnedKind
{
    public int Amount { get; set; }
    public int Level { get; set; } = 1;

    [JsonIgnore]
    public abstract int Id { get; }

    /// <summary>Whether some feature holds it, so that no other may.</summary>
    [JsonIgnore]
    public abstract bool IsInUse { get; }

    public virtual void RiseTo(int level, int spentCopies)
    {
        Amount -= spentCopies;
        Level = level;
    }
}

/// <summary>What both books do with a list of owned kinds.</summary>
public static class Rosters
{
    public static T? Kind<T>(this List<T> roster, int id)
        where T : OwnedKind => roster.Find(owned => owned.Id == id);

    public static void AddCopies(this List<SingingDwarfData> roster, int dwarfId, int amount) =>
        AddCopies(roster, new SingingDwarfData { DwarfId = dwarfId, Amount = amount });

    public static void AddCopies(this List<BeeData> roster, int beeId, int amount) =>
        AddCopies(roster, new BeeData { BeeId = beeId, Amount = amount });

    public static void AddCopies(this List<SnailsData> roster, int snailId, int amount) =>
        AddCopies(roster, new SnailsData { SnailId = snailId, Amount = amount });

    private static void AddCopies<T>(List<T> roster, T gained)
        where T : OwnedKind
    {
        if (roster.Kind(gained.Id) is { } owned)
        {
            owned.Amount += gained.Amount;
        }
        else
        {
            roster.Add(gained);
        }
    }
}
