using Fernhollow.Model.MonsterPlants.Config;

namespace Fernhollow.Model.Dwarves.Config;

/// <summary>A kind of singing dwarf; a category's steps take precedence over its own.</summary>
public sealed class DataDwarfs : DataHelper
{
    public int? CategoryId { get; init; }
    public int? BoostCategoryId { get; init; }
    public int? SoundNameId { get; init; }
}

/// <summary>A level of a singing dwarf.</summary>
public abstract class DwarfLevelStep : HelperLevelStep
{
    public int NeededDwarfs { get; init; }

    public override int Copies() => NeededDwarfs;
}

/// <summary>A level step of one kind of dwarf.</summary>
public sealed class DataDwarfLevels : DwarfLevelStep
{
    public int DwarfId { get; init; }
}

/// <summary>A level step shared by a category of dwarfs.</summary>
public sealed class DataDwarfCategories : DwarfLevelStep
{
    public int CategoryId { get; init; }
}

/// <summary>A boost step of one kind of dwarf.</summary>
public sealed class DataBaseDwarfBoosts : HelperBoostStep
{
    public int DwarfId { get; init; }
}

/// <summary>A boost step shared by a category of dwarfs.</summary>
public sealed class DataBaseDwarfBoostStats : HelperBoostStep
{
    public int CategoryId { get; init; }
}

/// <summary>The body parts and tints of one kind of dwarf.</summary>
public sealed class DataDwarfStyles
{
    public int Id { get; init; }
    public int DwarfId { get; init; }
    public int ArmSprite { get; init; }
    public int? BeardSprite { get; init; }
    public int BodySprite { get; init; }
    public int? ClothesDetailSprite { get; init; }
    public int? ClothesSprite { get; init; }
    public int EyeSprite { get; init; }
    public int FingerSprite { get; init; }
    public int? GlassesSprite { get; init; }
    public int HandsSprite { get; init; }
    public int? HatSprite { get; init; }
    public int? HeadSprite { get; init; }
    public int LegsSprite { get; init; }
    public int? MoustacheSprite { get; init; }
    public int MouthSprite { get; init; }
    public int NoseSprite { get; init; }
    public string BodyColor { get; init; } = "";
    public string ClothesDetailColor { get; init; } = "";
    public string ClothesColor { get; init; } = "";

    /// <summary>The ids of the body parts that he has.</summary>
    public IEnumerable<int> Parts() => new[]
    {
        ArmSprite, BeardSprite, BodySprite, ClothesDetailSprite, ClothesSprite, EyeSprite, FingerSprite, GlassesSprite, HandsSprite,
        HatSprite, HeadSprite, LegsSprite, MoustacheSprite, MouthSprite, NoseSprite,
    }.OfType<int>();
}

/// <summary>A body part in the singing dwarf atlas.</summary>
public sealed class DataDwarfSprites
{
    public int Id { get; init; }
    public string Name { get; init; } = "";
    public string FileName { get; init; } = "";
}
