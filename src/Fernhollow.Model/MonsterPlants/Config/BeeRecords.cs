namespace Fernhollow.Model.MonsterPlants.Config;

/// <summary>A kind of bee.</summary>
public sealed class DataBees : DataHelper;

/// <summary>A level of one kind of bee.</summary>
public sealed class DataBeeLevels : HelperLevelStep
{
    public int BeeId { get; init; }
    public int NeededBees { get; init; }

    public override int Copies() => NeededBees;
}

/// <summary>A boost step of one kind of bee.</summary>
public sealed class DataBeeBoosts : HelperBoostStep
{
    public int BeeId { get; init; }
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

    /// <summary>The ids of the body parts that she has.</summary>
    public IEnumerable<int> Parts() => new[]
    {
        AntennaSprite, BodySprite, EyeBrowsSprite, EyesSprite, EyesBlinkSprite, GlassesSprite, HatSprite, LegsSprite, MouthSprite,
        StingSprite, WingsSprite,
    }.OfType<int>();
}

/// <summary>A body part in the bee atlas.</summary>
public sealed class DataBeeSprites
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public string FileName { get; init; } = "";
}
