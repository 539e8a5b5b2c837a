using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Config.Display;

/// <summary>The two ways in which a configuration row names a sprite.</summary>
internal static class ConfigSprites
{
    public static Sprite? Get(SpriteAtlasName atlas, string name) => SpriteService.GetSprite(atlas, name);

    public static Sprite? Icon(int iconId) => ConfigManager.Config.Icons[iconId].IconSprite;
}
