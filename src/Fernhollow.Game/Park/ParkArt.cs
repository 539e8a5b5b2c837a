/*
 * Names the park's shared sprites in one place. Nothing is kept here: each read asks SpriteService
 * again.
 */
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park;

/// <summary>The pictures that several of the park's views use.</summary>
public static class ParkArt
{
    public static Sprite Heart => SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, "icon_herz");

    public static Sprite Store => SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, "icon_lager");

    public static Sprite Land => SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, "Icon_grid");

    extension(DataParkWishingWellStorage level)
    {
        // Lets callers write level.Picture; the level's SkinName has to name a sprite in this
        // atlas.
        public Sprite Picture => SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, level.SkinName);
    }
}
