/*
 * Turns park decorations, park contests and garden contest crops into sprites and translated
 * names, using only the row's own fields.
 */
using Fernhollow.Model.Core;
using Fernhollow.Model.Park.Config;
using static Fernhollow.Game.Core.Config.Display.ConfigSprites;

namespace Fernhollow.Game.Core.Config.Display;

/// <summary>The names and pictures of decorations and contests.</summary>
public static class ParkDisplay
{
    extension(DataParkDecoration decoration)
    {
        // "Grass" is the one decoration whose sprite has another name, "base_grass"; its
        // translation key is still "Decoration_Grass".
        public Sprite? DecorationIcon => Get(SpriteAtlasName.Decoration, decoration.Name == "Grass" ? "base_grass" : decoration.Name);

        public string TranslatedName => $"Decoration_{decoration.Name}".Translate();
    }

    extension(DataParkContest contest)
    {
        public string TranslatedName => $"Contest_{contest.Theme}".Translate();

        public Sprite? IconSprite => Get(SpriteAtlasName.MainElementsAtlas, contest.PointsIcon);
    }

    extension(DataGardenContest crop)
    {
        public Sprite? ProductIcon => Get(SpriteAtlasName.ProductAtlas, $"Icon_{crop.ProductName}");
    }
}
