/*
 * Puts together the outfits in which dwarfs, bees and snails are drawn. Each lookup finds the
 * style row for an id and asks one shared table for its outfit; only when there is none does Sew
 * build it from the row's body parts and, for dwarfs, its colours.
 */
using System.Runtime.CompilerServices;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Model.MonsterPlants.Config;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>The looks of the singing dwarfs, the bees and the snails, each put together from its style row at first need.</summary>
public static class Wardrobe
{
    /// <summary>
    /// Keyed by the row object itself, not by its id, so equal ids of different kinds don't clash.
    /// The table holds its keys weakly: once a row is dropped, its outfit can go too.
    /// </summary>
    private static readonly ConditionalWeakTable<object, Outfit> s_byStyle = [];

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// First throws for an id without a style row.
    /// </summary>
    public static Outfit OfDwarf(int dwarfId) =>
        s_byStyle.GetOrAdd(Config.DwarfStyles.Values.First(style => style.DwarfId == dwarfId), style => Sew((DataDwarfStyles)style));

    public static Outfit OfBee(int beeId) =>
        s_byStyle.GetOrAdd(Config.BeeStyles.Values.First(style => style.BeeId == beeId), style => Sew((DataBeeStyles)style));

    public static Outfit OfSnail(int snailId) =>
        s_byStyle.GetOrAdd(Config.SnailStyles.Values.First(style => style.SnailId == snailId), style => Sew((DataSnailStyles)style));

    /// <summary>
    /// The arms take the body's colour, so that the skin matches.
    /// </summary>
    private static Outfit Sew(DataDwarfStyles style) => new(
        "Dwarf",
        style.Parts().Select(id => $"{SpriteAtlasName.SingingDwarfAtlas}/{Config.DwarfBodyParts[id].FileName}"),
        new Dictionary<string, Color>
        {
            ["body"] = Dye(style.BodyColor),
            ["armLeft"] = Dye(style.BodyColor),
            ["armRight"] = Dye(style.BodyColor),
            ["clothes"] = Dye(style.ClothesColor),
            ["detail"] = Dye(style.ClothesDetailColor),
        });

    private static Outfit Sew(DataBeeStyles style) =>
        new("Bee", style.Parts().Select(id => $"{SpriteAtlasName.BeeAtlas}/{Config.BeeBodyparts[id].FileName}"));

    private static Outfit Sew(DataSnailStyles style) =>
        new("Snail", style.Parts().Select(id => $"{SpriteAtlasName.SnailAtlas}/{Config.SnailBodyParts[id].FileName}"));

    /// <summary>
    /// A text that can't be read as a colour gives white instead of an error.
    /// </summary>
    private static Color Dye(string text) => Color.TryParse(text, out var color) ? color : Color.White;
}
