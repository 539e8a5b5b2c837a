/*
 * Recolours by turning RGB into HSV, changing channels there and turning back. ToHsv and ToRgb are
 * the two ends of that trip, and the hue and value changes run between them. MultiplyBrightness
 * stays in RGB and needs neither.
 */
namespace Fernhollow.Foundation.Ui.Images;

/// <summary>Hue, saturation and value, which are packed into a colour's three channels and count from 0 to 1.</summary>
public static class HsvExtensions
{
    extension(Color color)
    {
        public Color ToHsv()
        {
            var (r, g, b, a) = color;
            var value = Math.Max(r, Math.Max(g, b));
            var chroma = value - Math.Min(r, Math.Min(g, b));
            // With red largest the result can be negative: (1, 0, 0.5) gives -0.5 sixths, which
            // the wrap below turns into a hue of 0.917.
            var sixths = chroma == 0 ? 0 : value == r ? (g - b) / chroma : value == g ? (b - r) / chroma + 2 : (r - g) / chroma + 4;
            return new Color((sixths / 6 + 1) % 1, value == 0 ? 0 : chroma / value, value, a);
        }

        public Color ToRgb()
        {
            var (hue, saturation, value, alpha) = color;
            return new Color(Channel(5), Channel(3), Channel(1), alpha);

            float Channel(int phase)
            {
                // Hue 0 gives 5, 3 and 1 for red, green and blue, so only red clamps to 0 and
                // keeps the full value.
                var sixths = (phase + hue * 6) % 6;
                return value * (1 - saturation * Math.Clamp(Math.Min(sixths, 4 - sixths), 0, 1));
            }
        }

        // A grey has hue 0 and therefore comes out as pure red.
        public Color GetPureHue() => (color.ToHsv() with { G = 1, B = 1 }).ToRgb();

        public Color ChangeHV(float deltaHue, float valueMultiplier)
        {
            var hsv = color.DeNormalizeHSV(1, valueMultiplier);
            return (hsv with { R = (hsv.R + deltaHue + 1) % 1 }).ToRgb();
        }

        public Color MultiplyBrightness(float value) => color * new Color(value, value, value);

        /// <summary>The colour as HSV, with its saturation and value scaled.</summary>
        public Color DeNormalizeHSV(float sat, float br) => color.ToHsv() * new Color(1, sat, br);
    }
}
