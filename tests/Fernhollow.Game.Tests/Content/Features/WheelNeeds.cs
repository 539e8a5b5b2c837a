/*
 * Asks for the sprites rank_1 to rank_3, whatever the data holds.
 */
namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The wheel's rosettes.</summary>
internal sealed class WheelNeeds : DataNeeds
{
    protected override IEnumerable<string> Sprites => Enumerable.Range(1, 3).Select(rank => $"WheelOfFortune/rank_{rank}");
}
