/*
 * Builds the field effects from two templates: Crumbs for bursts that fall under gravity, and
 * Twinkle for drifting glitter. The others copy one of them using `with`, so a value changed in a
 * template reaches each copy that doesn't override it. Each property builds its effect or looks up
 * its sprite anew on every read.
 */
namespace Fernhollow.Game.Garden.Fields;

/// <summary>The small pictures and particle effects of working the fields.</summary>
internal static class FieldArt
{
    /// <summary>
    /// Reaches Splash, Shower and HarvestBurst through Crumbs; the Twinkle family sets none.
    /// </summary>
    private static readonly Vector2 s_gravity = new(0, -1500);

    public static Sprite? Seeds => Get("seeds");
    public static Sprite? Boost => Get("boost");
    public static Sprite? Skip => Get("skip");
    public static Sprite? Full => Get("full");

    /// <summary>Earth that flies up.</summary>
    public static ParticleEffect Crumbs => new(Get("crumb"))
    {
        Burst = 7,
        Life = (0.35f, 0.5f),
        Speed = (260, 460),
        Direction = (35, 145),
        Spin = (-300, 300),
        Gravity = s_gravity,
    };

    /// <summary>
    /// Clears the spin inherited from Crumbs; life, speed, direction and gravity stay.
    /// </summary>
    public static ParticleEffect Splash => Crumbs with { Sprites = [Get("drop")], Burst = 9, Spin = default, Scale = (0.5f, 0.9f) };

    /// <summary>The shower from the watering can.</summary>
    public static ParticleEffect Shower => Splash with { Burst = 6, Speed = (120, 300), Direction = (200, 265), LeftBehind = true };

    public static ParticleEffect HarvestBurst => Crumbs with
    {
        Sprites = [Get("leaf"), Get("leaf"), KitArt.Sparkle],
        Burst = 10,
        Life = (0.45f, 0.7f),
        Speed = (380, 660),
        Scale = (0.4f, 0.8f),
    };

    /// <summary>The glitter over what is ripe.</summary>
    public static ParticleEffect Twinkle => new(KitArt.Sparkle)
    {
        PerSecond = 1.6f,
        Life = (0.8f, 1.3f),
        Speed = (15, 45),
        Direction = (70, 110),
        Spin = (-70, 70),
        Scale = (0.3f, 0.6f),
        EndScale = 0.3f,
    };

    public static ParticleEffect Glimmer => Twinkle with { PerSecond = 0.8f, Scale = (0.2f, 0.35f), Color = Palette.Gold.Top };

    /// <summary>
    /// Zero PerSecond ends Twinkle's steady 1.6, leaving a single burst of 6.
    /// </summary>
    public static ParticleEffect GrowthSpurt => Twinkle with { PerSecond = 0, Burst = 6, Speed = (120, 260), Color = Palette.Mint };

    /// <summary>The trace of a pointer that is held without a tool.</summary>
    public static ParticleEffect Trace => Twinkle with { PerSecond = 24, Life = (0.3f, 0.5f), Direction = (0, 360), LeftBehind = true };

    /// <summary>
    /// Names are relative to the Fields folder, so "drop" asks for "Fields/drop"; the result may be
    /// null.
    /// </summary>
    public static Sprite? Get(string name) => Art.Get($"Fields/{name}");
}
