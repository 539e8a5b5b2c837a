/*
 * Builds the names for monster plants, honeys, singing dwarfs and bees. Plants and honeys hold
 * only a ProductId, so their sprites take the name from the matching product row.
 */
using Fernhollow.Game.MonsterPlants.Helpers;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The monster plants and honeys, and the dwarfs and bees.</summary>
internal sealed class MonsterPlantNeeds : DataNeeds
{
    /// <summary>
    /// A tent's headline uses the name of the offer its PremiumOfferId points to, so that offer
    /// must exist.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.Dwarfs.Keys.Select(id => $"SingingDwarfTitle_{id}"),
        .. Config.Bees.Keys.Select(id => $"BeeTitle_{id}"),
        .. Config.MonsterPlants.Values.Select(plant => $"MonsterHouse_Entry_{plant.ProductId}"),
        .. Config.Honeys.Values.Select(honey => $"HoneyHouse_Entry_{honey.ProductId}"),
        .. Config.MonsterTents.Values.Select(tent => $"PremiumOffer_Headline_{Data.Offers[tent.PremiumOfferId].Name}"),
    ];

    /// <summary>
    /// The icon keeps the case of the product name, but the growth stages use it in lower case.
    /// </summary>
    protected override IEnumerable<string> Sprites =>
    [
        .. Config.Honeys.Values.Select(honey => $"HoneyAtlas/Icon_Honey_{Config.Products[honey.ProductId].ProductName}"),
        .. Config.MonsterPlants.Values.Select(plant => Config.Products[plant.ProductId].ProductName).SelectMany(name => (string[])
        [
            $"MonsterPlantsIconAtlas/Icon_Monsterpflanzen_{name}",
            .. Enumerable.Range(1, 3).Select(stage => $"Garden_Monster/{name.ToLowerInvariant()}_0{stage}"),
        ]),
        .. Config.DwarfBodyParts.Values.Select(part => $"SingingDwarfAtlas/{part.FileName}"),
        .. Config.BeeBodyparts.Values.Select(part => $"BeeAtlas/{part.FileName}"),
    ];

    /// <summary>
    /// Every public field counts as an animation name. GetValue(null) works only for static fields
    /// and constants, so an instance field there would throw.
    /// </summary>
    protected override IEnumerable<Need> Figures =>
        FigureOf("Dwarf", "default", [.. typeof(SingingDwarfAnimationName).GetFields().Select(name => $"{name.GetValue(null)}")]);
}
