/*
 * Maps a card's grade to its face and glow, and supplies the back that all grades share.
 */
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>The pictures and colours of the four grades of card.</summary>
internal static class CardLook
{
    public static Sprite Back => SpriteService.GetSprite(SpriteAtlasName.PremiumAtlas, "Card_Back");

    /// <summary>
    /// Throws for a grade outside these four, so callers must pass a defined one; BoosterCard falls
    /// back to Common beforehand.
    /// </summary>
    public static Sprite Face(UpgradeCardType grade) => SpriteService.GetSprite(SpriteAtlasName.PremiumAtlas, grade switch
    {
        UpgradeCardType.Common => "content_bg_Gewoehnlich",
        UpgradeCardType.Bronze => "content_bg_Bronze",
        UpgradeCardType.Silver => "content_bg_Silber",
        UpgradeCardType.Gold => "content_bg_Gold",
        _ => throw new ArgumentOutOfRangeException(nameof(grade), grade, null),
    });

    /// <summary>
    /// Unlike Face, this accepts any value: Common and undefined grades both glow green.
    /// </summary>
    public static Color Glow(UpgradeCardType grade) => grade switch
    {
        UpgradeCardType.Bronze => Palette.Orange.Top,
        UpgradeCardType.Silver => Color.White,
        UpgradeCardType.Gold => Palette.Gold.Top,
        _ => Palette.Green.Top,
    };
}
