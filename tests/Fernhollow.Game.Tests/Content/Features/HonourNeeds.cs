/*
 * Builds texts for achievement groups, player trophies and badges, and sprites for the badges and
 * two rarities.
 */
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>Achievements, trophies and badges.</summary>
internal sealed class HonourNeeds : DataNeeds
{
    /// <summary>
    /// A trophy's description key lacks the Trophy prefix: a trophy T needs Trophy_Name_T and
    /// Description_T.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.AchievementGroups.Values
            .SelectMany(group => (string[])[$"Achievement_Name_{group.Key}", $"Achievement_Description_{group.Key}"]),
        .. Config.PlayerTrophies.Values.SelectMany(trophy => (string[])[$"Trophy_Name_{trophy.Name}", $"Description_{trophy.Name}"]),
        .. Enum.GetNames<BadgeType>().Select(kind => $"BadgeInfo_{kind}"),
    ];

    /// <summary>
    /// The rarity sprites are fixed names, so no row or member adds another.
    /// </summary>
    protected override IEnumerable<string> Sprites =>
    [
        .. Enum.GetNames<BadgeType>().Select(kind => $"HonoursAtlas/Badge_{kind}"),
        "MainElementsAtlas/rarity_bronze",
        "MainElementsAtlas/rarity_silver",
    ];
}
