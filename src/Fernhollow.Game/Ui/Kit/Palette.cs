/*
 * Holds the colours and distances that the kit's widgets draw and lay out with. Plates paint a
 * shade as a vertical gradient and look up their shared instances by its value, so equal shades
 * lead to the same plate.
 */
namespace Fernhollow.Game.Ui.Kit;

/// <summary>A two-stop gradient, lit from above.</summary>
public readonly record struct Shade(Color Top, Color Bottom)
{
    public Shade(uint top, uint bottom) : this(Color.Rgb(top), Color.Rgb(bottom)) { }

    /// <summary>
    /// Lets a plain colour stand where a gradient is expected, as Cream does for the face of a
    /// card; both stops are then equal.
    /// </summary>
    public static implicit operator Shade(Color flat) => new(flat, flat);

    /// <summary>
    /// Blends both stops by the same share, so 0.5 moves each halfway to the colour and the
    /// gradient survives, at half its contrast.
    /// </summary>
    public Shade Toward(Color color, float share) => new(Color.Lerp(Top, color, share), Color.Lerp(Bottom, color, share));
}

/// <summary>The game's colours.</summary>
public static class Palette
{
    /// <summary>
    /// Ink is also the default edge of plates and the outline of white text, so a change here
    /// reaches far beyond dark lettering.
    /// </summary>
    public static readonly Color Ink = Color.Rgb(0x4a2f1b), SoftInk = Color.Rgb(0x86633f), Line = Color.Rgb(0xd9bc82);

    /// <summary>For an amount that the player lacks, and one that they have.</summary>
    public static readonly Color Lacking = Color.Rgb(0xc9362c), Plenty = Color.Rgb(0x3f8a26);

    public static readonly Color Cream = Color.Rgb(0xfffdf4), Sand = Color.Rgb(0xecd6a2);
    public static readonly Color Bark = Color.Rgb(0x6b4a2e), Mint = Color.Rgb(0xd9efb0);

    public static readonly Color Link = Color.Rgb(0x2a6fa8);
    public static readonly Color Dimmer = Color.Rgb(0x1d1408).WithAlpha(0.55f);

    public static readonly Shade Paper = new(0xfff6dc, 0xf6e3b4), Wood = new(0xc98d4f, 0x9a6232), Grass = new(0xa6d75b, 0x74b843);
    /// <summary>
    /// The lower stops also serve alone as edges: Green's around selected cards, Gold's around
    /// special ones, Blue's around premium cards and the focused text field.
    /// </summary>
    public static readonly Shade Green = new(0x9ddc4b, 0x54a832), Gold = new(0xffe066, 0xf2a922), Blue = new(0x7fd4ff, 0x3590d9);
    public static readonly Shade Red = new(0xff7a66, 0xd63c32), Orange = new(0xffab4a, 0xec6f1a), Grey = new(0xd2cabb, 0x9d9484);
    public static readonly Shade Violet = new(0xd69bf5, 0x9450cf);
}

/// <summary>The distances between things, in canvas units.</summary>
public static class Gap
{
    /// <summary>
    /// Sums give the steps between, such as Medium + Tiny = 36 for an upright dialog's side margin.
    /// </summary>
    public const float Tiny = 8, Small = 16, Medium = 28, Large = 48, Huge = 80;
}
