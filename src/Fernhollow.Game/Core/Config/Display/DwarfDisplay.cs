/*
 * Gives herbs, boosters, medicines and dwarfs their translated names, sprites, prices and colours
 * as extension properties. Sprite names come from a row's name and most translation keys from its
 * id, so renaming a row changes its picture but not its text. Only the herb prices read the loaded
 * configuration.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves.Config;
using static Fernhollow.Game.Core.Config.Display.ConfigSprites;

namespace Fernhollow.Game.Core.Config.Display;

/// <summary>The names, pictures and colours of the dwarfs and of the healer's goods.</summary>
public static class DwarfDisplay
{
    private static readonly Color HerbNormal = Color.Rgb(0xc349ff);
    private static readonly Color HerbHighlighted = Color.Rgb(0xca60ff);
    private static readonly Color HerbFrame = Color.Rgb(0xd580ff);

    extension(DataHerbs herb)
    {
        public Sprite? ProductIcon => Get(SpriteAtlasName.ProductAtlas, $"Icon_{herb.Name}");

        public string TranslatedName => $"HerbName_{herb.Id}".Translate();

        public int MinPrice => herb.GetMinPrice(ConfigManager.Config);

        public int MaxPrice => herb.GetMaxPrice(ConfigManager.Config);

        // The herb itself has no part in the choice: all herbs share one pair of colours and one
        // frame.
        public Color GetColor(bool highlighted) => highlighted ? HerbHighlighted : HerbNormal;

        public Color GetFrameColor() => HerbFrame;
    }

    extension(DataHospitalBooster booster)
    {
        public Sprite? Icon => Get(SpriteAtlasName.DwarfHealer, $"Icon_{booster.Name}");
    }

    extension(DataMedicine medicine)
    {
        // The prefix is lower-case here, unlike the "Icon_" of herbs and boosters.
        public Sprite? Icon => Get(SpriteAtlasName.Medicine, $"icon_{medicine.Name}");

        public string TranslatedName => $"MedicineName_{medicine.Id}".Translate();
    }

    extension(DataDwarfs dwarf)
    {
        public string TranslatedName => $"SingingDwarfTitle_{dwarf.Id}".Translate();
    }
}
