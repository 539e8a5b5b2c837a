/*
 * Holds a colour as four floats, which multiplying and blending work on channel by channel.
 * Nothing here clamps those results, so channels may leave 0 to 1 until Byte brings them back for
 * ToSkia and ToHtml. Parsing and Rgb go through SKColor, so what they give has steps of 1/255.
 */
using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>A colour with channels from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Gray = new(0.5f, 0.5f, 0.5f), Clear = new(0, 0, 0, 0);

    /// <summary>From a number written as 0xRRGGBB.</summary>
    public static Color Rgb(uint rgb) => From(new SKColor(0xff000000 | rgb));

    /// <summary>Reads "#rgb", "#rrggbb" or "#rrggbbaa". Bad text gives <see cref="Clear"/>.</summary>
    public static bool TryParse(string? html, out Color color)
    {
        color = Clear;
        // Skia reads eight digits with alpha first, so the last two move to the front: "11223380"
        // is parsed as "80112233".
        if (html is not ['#', .. var digits] || !SKColor.TryParse(digits.Length == 8 ? digits[6..] + digits[..6] : digits, out var parsed))
        {
            return false;
        }

        color = From(parsed);
        return true;
    }

    public static Color From(SKColor color) => new(color.Red / 255f, color.Green / 255f, color.Blue / 255f, color.Alpha / 255f);

    public static Color Lerp(Color from, Color to, float t) =>
        new(float.Lerp(from.R, to.R, t), float.Lerp(from.G, to.G, t), float.Lerp(from.B, to.B, t), float.Lerp(from.A, to.A, t));

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public Vector4 ToVector() => new(R, G, B, A);

    public SKColor ToSkia() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    /// <summary>As "#rrggbb", the form that rich text takes.</summary>
    public string ToHtml() => $"#{Byte(R):x2}{Byte(G):x2}{Byte(B):x2}";

    /// <summary>
    /// Adding a half makes the cast round to nearest: 0.5 gives 128, and 1 gives 255.5, cut to 255.
    /// </summary>
    private static byte Byte(float channel) => (byte)(Math.Clamp(channel, 0, 1) * 255 + 0.5f);
}
