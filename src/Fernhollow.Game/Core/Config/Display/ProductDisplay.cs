/*
 * Extends products, biomes, blockers and drops with what the screens show of them. Names and
 * sprites follow from the row alone, but prices, quest unlocks and storage also read the loaded
 * configuration, and the growing time and free storage depend on the present player. Nothing is
 * kept between reads, so a changed storage level or stock shows at the next read.
 */
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Config;
using static Fernhollow.Game.Core.Config.Display.ConfigSprites;

namespace Fernhollow.Game.Core.Config.Display;

/// <summary>What products and biomes show, and what they mean for the present player.</summary>
public static class ProductDisplay
{
    /// <summary>
    /// Keyed by the product's Biome number. A product of a biome without an entry makes both colour
    /// methods below throw KeyNotFoundException, so a new biome needs a row here.
    /// </summary>
    private static readonly Dictionary<int, (Color Normal, Color Highlighted, Color Frame)> BiomeColors = new()
    {
        [1] = (Color.Rgb(0x75ef43), Color.Rgb(0x8cfb5f), Color.Rgb(0x99ff70)),
        [2] = (Color.Rgb(0xfaa750), Color.Rgb(0xffb567), Color.Rgb(0xffc78c)),
        [3] = (Color.Rgb(0xffb812), Color.Rgb(0xffc43a), Color.Rgb(0xffd36b)),
        [4] = (Color.Rgb(0x4d79ff), Color.Rgb(0x6b90ff), Color.Rgb(0x9cb5ff)),
        [5] = (Color.Rgb(0x01d297), Color.Rgb(0x30f7bf), Color.Rgb(0x6bffd5)),
    };

    extension(DataProduct product)
    {
        public Sprite? ProductIcon => Get(SpriteAtlasName.ProductAtlas, $"Icon_{product.ProductName}");

        public string TranslatedName => $"productName_{product.Id}".Translate();

        /// <summary>What unlocks the product: a level, or a quest under the name of its line.</summary>
        public string UnlockText => product.ProductUnlock switch
        {
            // The row names the level that must be completed.
            { Level: { } level } => $"{"Level".Translate()} {level + 1}",
            { Quest: { } id } when ConfigManager.Config.Quests[id] is var quest => $"{quest.QuestLineName}<br><size=55>{quest.QuestName}",
            _ => "Product_Locked".Translate(),
        };

        // The product computes its price bounds from the whole configuration, so both properties
        // need one to be loaded.
        public int MinPrice => product.GetMinPrice(ConfigManager.Config);

        public int MaxPrice => product.GetMaxPrice(ConfigManager.Config);

        /// <summary>The growing time in seconds at the player's research level.</summary>
        public float Duration => SubModule_Research.Instance.GetProductInfo(product.Id).Duration;

        /// <summary>The room left in the player's storage.</summary>
        public long FreeStorageAmount
        {
            get
            {
                // The player's entry for the product supplies both the storage level, which picks
                // the capacity row, and the stock. With a capacity of 500 at that level and 120 in
                // store, 380 is left; the result is not clamped at zero.
                var item = BackendCoreModule.Module.ActualUser.Products[product.Id];
                return ConfigManager.Config.OrderedStorage[product.Id][item.Level].Capacity - item.TotalAmount;
            }
        }

        public Color GetBiomeColor(bool highlighted) =>
            highlighted ? BiomeColors[product.Biome].Highlighted : BiomeColors[product.Biome].Normal;

        public Color GetBiomeFrameColor() => BiomeColors[product.Biome].Frame;
    }

    extension(DataBiome biome)
    {
        public Sprite? ProductIcon => Get(SpriteAtlasName.BiomeAtlas, $"Icon_Biome_{biome.Name}");

        // The biome's name is itself the translation key, with no prefix.
        public string TranslatedName => biome.Name.Translate();
    }

    extension(DataEvent blocker)
    {
        // This key has no underscore before the id: blocker 3 reads "EventName3".
        public string EventName => $"EventName{blocker.Id}".Translate();

        public Sprite? GardenHelperSprite => Get(SpriteAtlasName.GardenHelperAtlas, $"GardenHelper_{blocker.Id}");

        public Sprite? GardenHelperVideoSprite => Get(SpriteAtlasName.GardenHelperAtlas, $"GardenHelper_{blocker.Id}_all");
    }

    extension(DataDropTypes drop)
    {
        public Sprite? IconSprite => Get(SpriteAtlasName.ProductAtlas, drop.Icon);
    }
}
