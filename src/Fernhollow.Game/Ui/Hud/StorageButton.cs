using Fernhollow.Game.Garden.Kinds;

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

    /// <summary>Hides the bar of what has no storage.</summary>
    public void Show(ShownStock stock)
    {
        Icon.Sprite = stock.Icon;
        Bar.Active = stock.Fill is not null;
        Bar.Value = stock.Fill is { } share and > 0 ? Math.Max(share, LeastFill) : 0;
    }
}
