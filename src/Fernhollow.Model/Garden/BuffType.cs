namespace Fernhollow.Model.Garden;

/// <summary>What a hired helper dwarf looks after.</summary>
public enum BuffType
{
    Mole = 1000,
    Weed = 1001,
    Aphids = 1002,
    Customer = 1003,
}
