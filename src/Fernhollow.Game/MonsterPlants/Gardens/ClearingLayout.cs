using Fernhollow.Game.Core;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>Where things stand in a monster or bee garden, measured from the middle of the window's lower edge before scaling.</summary>
/// <param name="Fields">From the back to the front. None lies behind the centre, where the largest plant would hide it.</param>
/// <param name="BeeTargets">Where the bees hover, from the centre.</param>
internal sealed record ClearingLayout(float Scale, Vector2 Centre, Vector2[] Fields, Vector2[] BeeTargets)
{
    /// <summary>How far from the centre the conductor and the beekeeper stand.</summary>
    public const float Flank = 380;

    private static readonly ClearingLayout s_wide = new(
        Scale: 1,
        Centre: new(0, 640),
        Fields: Mirrored(new(570, 990), new(900, 950), new(660, 620), new(990, 590), new(560, 250), new(190, 150)),
        BeeTargets: Mirrored(new(300, 400), new(160, 690), new(480, 730), new(800, 700)));

    private static readonly ClearingLayout s_tall = new(
        Scale: 0.62f,
        Centre: new(0, 1420),
        Fields:
        [
            .. Mirrored(new(690, 1430), new(680, 1090), new(340, 1070)), new(0, 1050),
            .. Mirrored(new(680, 750), new(340, 730)), new(0, 710),
        ],
        BeeTargets: Mirrored(new(370, 300), new(140, 540), new(690, 310), new(510, 540)));

    public static ClearingLayout Current => GameSettings.Current.Landscape ? s_wide : s_tall;

    private static Vector2[] Mirrored(params Vector2[] rightHalf) =>
        [.. rightHalf.SelectMany(place => (Vector2[])[place with { X = -place.X }, place])];
}
