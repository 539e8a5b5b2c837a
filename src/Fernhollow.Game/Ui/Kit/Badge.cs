using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Ui.Kit;

/// <summary>A small coloured mark on the upper right corner of its parent: "!", a count, "New".</summary>
public class Badge : Panel
{
    private const float Side = 72;

    public Badge(string text = "!", Shade? shade = null) : base(Kit.Plate.Chip(shade ?? Palette.Red))
    {
        Padding = new Insets(Gap.Small + 4, 0);
        Label = Add(new Label(TextStyle.Caption) { Text = text }.OneLine());
        this.IgnoreLayout().AtLeast(Side, Side).At(Anchor.TopRight, Anchor.Center, -Gap.Small, -Gap.Small);
    }

    public Label Label { get; }

    public void Show(string text = "!")
    {
        Label.Text = text;
        if (!Active)
        {
            Active = true;
            this.Punch(0.4f);
        }
    }

    /// <summary>Shows how many things wait, and hides when none do.</summary>
    public void ShowCount(int count)
    {
        if (count > 0)
        {
            Show($"{count}");
        }
        else
        {
            Active = false;
        }
    }
}

/// <summary>What a list shows while it has nothing to show.</summary>
public class EmptyMessage : Column
{
    public EmptyMessage(string? key = null)
    {
        (Spacing, Padding) = (Gap.Small, Gap.Large);
        Add(new Icon(IconSize.Large, KitArt.Sprout) { Alpha = 0.6f });
        Label = Add(new Label(TextStyle.Hint, key));
    }

    public Label Label { get; }
}

/// <summary>Sunbeams that turn slowly behind a prize, covering their parent.</summary>
public sealed class Sunbeams : Image
{
    private const float Speed = -0.15f;

    public Sunbeams(float overhang = 0) : base(KitArt.Rays) => this.Fill(-overhang).Add(new Rotator(Speed));
}
