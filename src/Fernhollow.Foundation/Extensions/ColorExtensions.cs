namespace Fernhollow.Foundation.Extensions;

/// <summary>One-channel changes, saturation and hexadecimal forms of colours.</summary>
public static class ColorExtensions
{
    private static readonly Vector3 s_perceivedWeights = new(0.299f, 0.587f, 0.114f);

    extension(Color color)
    {
        public Color SetR(float r) => color with { R = r };
        public Color SetG(float g) => color with { G = g };
        public Color SetB(float b) => color with { B = b };
        public Color SetA(float a) => color with { A = a };

        /// <summary>An opaque colour between the grey of the same brightness (0) and this one (1), or beyond.</summary>
        public Color ChangeSaturation(float change)
        {
            var rgb = new Vector3(color.R, color.G, color.B);
            var grey = new Vector3(MathF.Sqrt(Vector3.Dot(rgb * rgb, s_perceivedWeights)));
            var result = Vector3.Lerp(grey, rgb, change);
            return new Color(result.X, result.Y, result.Z);
        }

        public string Hex() => color.ToHtml()[1..].ToUpperInvariant();

        public string HexRGBA() => $"{color.Hex()}{color.ToSkia().Alpha:X2}";
    }
}
