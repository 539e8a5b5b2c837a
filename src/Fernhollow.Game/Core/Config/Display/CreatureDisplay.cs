/*
 * Adds display names and sprites to the configuration rows of creatures as extension properties,
 * worked out afresh at each read. Rows that make something find their product by id in the loaded
 * configuration and build the sprite's name from the product's name, while the others use their
 * own id or name. Product lookups go through ConfigManager.Config, which throws until a
 * configuration has been accepted.
 */
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants.Config;
using static Fernhollow.Game.Core.Config.Display.ConfigSprites;

namespace Fernhollow.Game.Core.Config.Display;

/// <summary>The names and pictures of monster plants, bees, snails and animals, and of what they make.</summary>
public static class CreatureDisplay
{
    extension(DataMonsterPlants plant)
    {
        public string? ProductName => NameOf(plant.ProductId);

        public Sprite? ProductIcon => Get(SpriteAtlasName.MonsterPlantsIconAtlas, $"Icon_Monsterpflanzen_{plant.ProductName}");
    }

    extension(DataHoney honey)
    {
        public string? ProductName => NameOf(honey.ProductId);

        public Sprite? ProductIcon => Get(SpriteAtlasName.HoneyAtlas, $"Icon_Honey_{honey.ProductName}");
    }

    extension(DataCrop crop)
    {
        // A crop that is not a honey is cast to DataMonsterPlants, so a further kind of crop needs
        // its own case here or the cast throws.
        public Sprite? Icon => crop is DataHoney honey ? honey.ProductIcon : ((DataMonsterPlants)crop).ProductIcon;
    }

    extension(DataSnailProductions production)
    {
        public string? ProductName => NameOf(production.ProductId);

        public Sprite? ProductIcon => Get(SpriteAtlasName.ProductAtlas, $"Icon_{production.ProductName}");
    }

    extension(DataBees bee)
    {
        public string TranslatedName => $"BeeTitle_{bee.Id}".Translate();
    }

    extension(DataSnails snail)
    {
        public string TranslatedName => $"SnailTitle_{snail.Id}".Translate();
    }

    extension(DataRaceTracks track)
    {
        public string TranslatedName => $"Snailrace_{track.Name}".Translate();
    }

    extension(DataAnimals animal)
    {
        public Sprite? IconSprite => Get(SpriteAtlasName.MainElementsAtlas, $"Icon_{animal.Name}");

        public Sprite? DropIconSprite => Get(SpriteAtlasName.MainElementsAtlas, $"Icon_{animal.Name}_drop");
    }

    /// <summary>
    /// An id without a product gives null instead of throwing; a honey's sprite name then shrinks
    /// to "Icon_Honey_".
    /// </summary>
    private static string? NameOf(int productId) => ConfigManager.Config.Products.GetValueOrDefault(productId)?.ProductName;
}
