/*
 * Holds two shader programs that repaint a sprite, and the keywords that switch their branches.
 * Both programs begin with the Shared text, whose helpers convert to HSV, place a point along the
 * gradient and finish the colour. MaterialCache picks the program and finds mode and depth
 * keywords by their position in the lists, so reordering a list changes what a material does.
 */
namespace Fernhollow.Foundation.Ui.Images;

/// <summary>The programs behind <see cref="AdvancedImage"/>, which supplies their uniforms.</summary>
internal static class RecolorShaders
{
    /// <summary>
    /// The Shared text tests this same name literally, so the two must change together.
    /// </summary>
    public const string ColorCorrection = "COLOR_CORRECTION";

    /// <summary>
    /// The 0.0001 floors keep greys and black from dividing by zero. In finish, contrast pivots on
    /// 0.5 and a Correction.z of 0.5 leaves it unchanged; brightness is added last. The colour is
    /// multiplied by alpha on the way out, which is why both programs first undo that on the
    /// source.
    /// </summary>
    private const string Shared = """
        uniform shader sprite;
        uniform float4 Main, MainGradient;
        uniform float4 Gradient;   // direction, where it starts along that, 1 / extent
        uniform float4 Correction; // brightness, saturation, contrast / 2

        float3 toHsv(float3 c) {
            float value = max(c.r, max(c.g, c.b));
            float chroma = value - min(c.r, min(c.g, c.b));
            float3 turn = (c.gbr - c.brg) / max(chroma, 0.0001) + float3(0, 2, 4);
            float sixths = value == c.r ? turn.x : value == c.g ? turn.y : turn.z;
            return float3(fract(sixths / 6), chroma / max(value, 0.0001), value);
        }

        float light(float3 c) { return dot(c, float3(0.3, 0.59, 0.11)); }

        float along(float2 p) { return length(float2(dot(p, Gradient.xy) - Gradient.z, Correction.y)) * Gradient.w; }

        half4 finish(float3 c, float alpha) {
            if (COLOR_CORRECTION) {
                c = (mix(float3(light(c)), c, Correction.y) - 0.5) * 2 * Correction.z + 0.5 + Correction.x;
            }
            return half4(saturate(c) * saturate(alpha), saturate(alpha));
        }

        """;

    /// <summary>In the order of the render modes.</summary>
    public static IReadOnlyList<string> BlendModes { get; } =
        ["_BLENDMODE_ALL", "_BLENDMODE_KEEPSATURATION", "_BLENDMODE_KEEPCOLORS", "_BLENDMODE_FLAT"];

    /// <summary>
    /// Indexed by the channel count less one, so 1 to 3 channels are valid. Must stay above Multi,
    /// as static initializers run in textual order and Multi's reads this list.
    /// </summary>
    public static IReadOnlyList<string> Depths { get; } = ["_DEPTHSHADING_NONE", "_DEPTHSHADING_SINGLE", "_DEPTHSHADING_DOUBLE"];

    /// <summary>
    /// Light between Range.x and Range.y becomes a level from 0 to 1, running from dark through mid
    /// to main. With a range of 0.2 to 0.8, a light of 0.35 gives level 0.25, halfway from dark to
    /// mid. Single depth takes the mean as mid, which makes the ramp straight. KEEPCOLORS repaints
    /// fully below a saturation of 0.1 and not at all above 0.4.
    /// </summary>
    public static Shader Multi { get; } = new("tolvan/UI/Color/MultiRecolor", Shared + """
        uniform float4 Dark, DarkGradient, Mid, MidGradient, Range;

        half4 main(float2 p) {
            float4 source = unpremul(sprite.eval(p));
            float3 hsv = toHsv(source.rgb);
            float t = along(p);
            float4 paint = mix(Main, MainGradient, t);
            float3 c = paint.rgb;
            if (!_DEPTHSHADING_NONE) {
                float level = saturate((light(source.rgb) - Range.x) / max(Range.y - Range.x, 0.0001));
                float3 dark = mix(Dark, DarkGradient, t).rgb;
                float3 mid = _DEPTHSHADING_DOUBLE ? mix(Mid, MidGradient, t).rgb : (dark + c) / 2;
                c = level < 0.5 ? mix(dark, mid, 2 * level) : mix(mid, c, 2 * level - 1);
            }
            if (_BLENDMODE_KEEPSATURATION) {
                float3 hue = saturate(abs(mod(toHsv(c).x * 6 + float3(0, 4, 2), 6) - 3) - 1);
                c = mix(float3(1), hue, hsv.y);
            }
            if (!_BLENDMODE_FLAT) { c *= hsv.z; }
            if (_BLENDMODE_KEEPCOLORS) { c = mix(c, source.rgb, smoothstep(0.1, 0.4, hsv.y)); }
            return finish(c, source.a * paint.a);
        }
        """, [.. BlendModes, .. Depths, ColorCorrection]);

    /// <summary>
    /// Hue is a circle, so its distance is taken the shorter way round and doubled to reach 1 at
    /// most: hues 0.95 and 0.05 are 0.2 apart. The weighted distances lower the match, and the
    /// boost then scales it before clamping. The paint takes the source's value, so shading
    /// survives.
    /// </summary>
    public static Shader Tint { get; } = new("tolvan/UI/Color/TintRecolor", Shared + """
        uniform float4 Selected;   // as HSV
        uniform float4 Strictness; // about hue, saturation and value; boost

        half4 main(float2 p) {
            float4 source = unpremul(sprite.eval(p));
            float3 hsv = toHsv(source.rgb);
            float3 away = abs(hsv - Selected.xyz);
            away.x = 2 * min(away.x, 1 - away.x);
            float match = saturate((1 - dot(away, Strictness.xyz)) * Strictness.w);
            float4 paint = mix(Main, MainGradient, along(p));
            return finish(mix(source.rgb, paint.rgb * hsv.z, match), source.a * paint.a);
        }
        """, ColorCorrection);
}
