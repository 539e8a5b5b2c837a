namespace Fernhollow.Game.Ui.Kit;

/// <summary>The particle effects that mark something good.</summary>
public static class Sparkles
{
    /// <summary>A puff in every direction, as when something lands.</summary>
    public static ParticleEffect Burst => new(KitArt.Sparkle) { Burst = 8, Scale = (0.3f, 0.6f), EndScale = 0.2f, Spin = (-180, 180) };

    /// <summary>A slow twinkle over a prize.</summary>
    public static ParticleEffect Glitter => Burst with { Burst = 3, PerSecond = 5, Duration = 1.5f, Speed = (10, 50) };

    /// <summary>What a flying thing leaves behind.</summary>
    public static ParticleEffect Trail =>
        Burst with { Burst = 0, PerSecond = 24, Life = (0.25f, 0.45f), Speed = (10, 60), LeftBehind = true };
}
