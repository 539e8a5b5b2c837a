/*
 * Builds content names from the animal and mine level rows. The base class sets the data and then
 * reads these overrides, so a new row asks for its content by itself.
 */
using Fernhollow.Game.Attractions.Animals;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The animals with their enclosures, and the mines.</summary>
internal sealed class AnimalAndMineNeeds : DataNeeds
{
    /// <summary>
    /// The animal's Name is itself a text key, while its enclosure is keyed by Id.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.Animals.Values.SelectMany(animal => (string[])[animal.Name, $"Enclosure_{animal.Id}"]),
        .. Config.MineLevels.Values.Select(mine => $"Mine_Name_{mine.Skin}"),
    ];

    protected override IEnumerable<string> Sprites =>
    [
        .. Config.Animals.Values.Select(animal => animal.Name)
            .SelectMany(name => (string[])[$"Enclosures/{name}_enclosure", $"{Elements}/Icon_{name}", $"{Elements}/Icon_{name}_drop"]),
        .. Config.MineLevels.Values.Select(mine => mine.Skin)
            .SelectMany(skin => (string[])[$"MineAtlas/Rock_{skin}", $"MineAtlas/Face_{skin}", $"MineAtlas/Treasure_{skin}"]),
    ];

    /// <summary>
    /// The rig is named after Assetname, not after the Name that sprites and sounds use.
    /// </summary>
    protected override IEnumerable<Need> Figures =>
        Config.Animals.Values.SelectMany(animal => FigureOf($"Animals_{animal.Assetname}", "default", Animal.Idle, Animal.Walk,
            Animal.Eat));

    protected override IEnumerable<string> Sounds => Config.Animals.Values.Select(animal => $"AnimalFeed_{animal.Name}");
}
