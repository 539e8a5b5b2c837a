/*
 * Builds the names for products, biomes, blockers, helpers and drops. Blockers are the rows of
 * Config.Events; the Pests query picks those with a PremiumOfferId, and both the texts and the
 * sprites build on it.
 */
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>Products, biomes, blockers and helpers.</summary>
internal sealed class GardenNeeds : DataNeeds
{
    /// <summary>
    /// A biome's Name is a text key as it stands. Each pest adds a header, a description and an
    /// expired description.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.Products.Keys.Select(id => $"productName_{id}"),
        .. Config.Biomes.Values.Select(biome => biome.Name),
        .. Config.Events.Keys.Select(id => $"EventName{id}"),
        .. Pests.SelectMany(id => (string[])
            [$"Header_Information_{id}", $"Description_InformationData_{id}", $"Description_InformationData_{id}_Expired"]),
    ];

    /// <summary>
    /// Growth stages lie in the atlas of the product's biome, so each product's Biome must have a
    /// row. A product P in biome B asks for Garden_B/P_01 to Garden_B/P_03. Blockers priced as an
    /// Offer ask for no helper or shield sprites.
    /// </summary>
    protected override IEnumerable<string> Sprites =>
    [
        .. Config.Products.Values.SelectMany(product => (string[])
        [
            $"ProductAtlas/Icon_{product.ProductName}",
            $"{Elements}/icon_{product.Id}",
            .. Enumerable.Range(1, 3).Select(stage => $"Garden_{Config.Biomes[product.Biome].Name}/{product.ProductName}_0{stage}"),
        ]),
        .. Config.Biomes.Values.Select(biome => biome.Name).SelectMany(name => (string[])
            [$"BiomeAtlas/Icon_Biome_{name}", $"Scenery/{name}", $"Garden_{name}/Ground_{name}", $"Garden_{name}/GroundDry_{name}"]),
        .. Config.Events.Keys.Select(id => $"ProductAtlas/Event{id}"),
        .. Config.Events.Values.Where(blocker => blocker.PriceCalculation != PriceCalculationType.Offer).Select(blocker => blocker.Id)
            .SelectMany(id => (string[])
                [$"GardenHelperAtlas/GardenHelper_{id}", $"GardenHelperAtlas/GardenHelper_{id}_all", $"{Elements}/icon_{id}_shield"]),
        .. Pests.Select(id => $"{Elements}/icon_{id}_on"),
        .. Config.DropTypes.Values.Select(drop => $"ProductAtlas/{drop.Icon}"),
    ];

    /// <summary>
    /// Both tables animate the one rig Helper. A row of Animations needs six animations: use, walk
    /// and walk back, each plain and premium.
    /// </summary>
    protected override IEnumerable<Need> Figures =>
    [
        .. Config.BuffAnimations.Values.SelectMany(row => FigureOf("Helper", row.SkinName, row.AnimationName)),
        .. Config.Animations.Values.SelectMany(row =>
            FigureOf("Helper", row.SkinName, row.Use, row.UsePremium, row.Walk, row.WalkPremium, row.WalkBack, row.WalkBackPremium)),
    ];

    /// <summary>The blockers against which there is a protection.</summary>
    private IEnumerable<int> Pests => Config.Events.Values.Where(row => !string.IsNullOrEmpty(row.PremiumOfferId)).Select(row => row.Id);
}
