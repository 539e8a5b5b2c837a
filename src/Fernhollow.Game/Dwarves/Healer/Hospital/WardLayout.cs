using Fernhollow.Game.Core;

namespace Fernhollow.Game.Dwarves.Healer.Hospital;

/// <summary>Where things stand in the ward, measured from the middle of the window's lower edge.</summary>
/// <param name="Scale">The size of beds and dwarfs.</param>
/// <param name="FloorDepth">Where the wall begins.</param>
/// <param name="Line">The places of the waiting patients, first to last.</param>
/// <param name="Door">Where patients come into sight and leave it.</param>
public sealed record WardLayout(float Scale, float FloorDepth, Vector2[] Beds, Vector2[] Line, Vector2 Door, Vector2 HealerHome)
{
    private static readonly WardLayout s_landscape = new(
        1, 1080, Across(6, -1270, 508, 920), Across(5, -430, 370, 210), new(1380, 210), new(-1200, 300));

    private static readonly WardLayout s_portrait = new(
        0.68f, 1380, [.. Across(3, -355, 355, 1320), .. Across(3, -355, 355, 980)], Across(5, -424, 212, 170), new(434, 170),
        new(-330, 660));

    public static WardLayout Current => GameSettings.Current.Landscape ? s_landscape : s_portrait;

    /// <summary>Where the healer stands to look after a bed, and where its patient gets up.</summary>
    public Vector2 Beside(int bedId) => Beds[bedId - 1] + (Scale * new Vector2(170, -230));

    private static Vector2[] Across(int count, float first, float step, float y)
    {
        var places = new Vector2[count];
        for (var i = 0; i < count; i++)
        {
            places[i] = new Vector2(first + (i * step), y);
        }

        return places;
    }
}
