namespace Fernhollow.Game.Ui.Hud;

/// <summary>The button with the selected product and a bar of how full its storage is.</summary>
public sealed class StorageButton : HudButton
{
    private const float LeastFill = 0.1f, BarShare = 0.15f;

    public StorageButton(float side) : base(null, "Hud_Storage", side)
    {
        Bar = new ProgressBar(BarShare * side) { Shade = Palette.Gold }.IgnoreLayout().Wide(0.74f * side).At(Anchor.Top, Anchor.Center);
        this.With(Bar.With(BarSparkles), IconSparkles);
        Marker.BringToFront();
    }

    public ProgressBar Bar { get; }

    internal Particles IconSparkles { get; } = new Particles(Sparkles.Burst with { Burst = 3 }).IgnoreLayout();

    internal Particles BarSparkles { get; } = new Particles(Sparkles.Burst with { Burst = 1 }).Fill();

    /// <summary>A product whose storage is not measured.</summary>
    public void Show(Sprite? icon)
    {
        Icon.Sprite = icon;
        Bar.Active = false;
    }

    /// <param name="icon">The product's picture.</param>
    /// <param name="fill">The share of the capacity in use; null for an empty storage.</param>
    public void Show(Sprite? icon, float? fill)
    {
        Icon.Sprite = icon;
        Bar.Active = true;
        Bar.Value = fill is { } share ? Math.Max(share, LeastFill) : 0;
    }
}
