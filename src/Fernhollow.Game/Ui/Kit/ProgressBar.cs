namespace Fernhollow.Game.Ui.Kit;

/// <summary>A rounded bar that fills from the left, perhaps with a text on it. It takes its column's width.</summary>
public class ProgressBar : Node
{
    private const float Rim = 6;

    private static readonly Plate s_previewFilling = Plate.Chip(Palette.Gold, 0);

    private Plate _filling = Plate.Chip(Palette.Green, 0);

    public ProgressBar(float height = 60)
    {
        Label = Add(new Label(TextStyle.Caption).OneLine().Fill(new Insets(Gap.Small, 0)));
        this.High(height).AtLeast(3 * height).Stretch();
    }

    /// <summary>From 0 to 1.</summary>
    public float Value { get; set => Change(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); }

    /// <summary>How far a second filling shows behind the first: what the value is about to become.</summary>
    public float Preview { get; set => Change(ref field, Math.Clamp(value, 0, 1)); }

    public Shade Shade
    {
        set => Change(ref _filling, Plate.Chip(value, 0));
    }

    public Label Label { get; }

    /// <summary>Shows how much of a need is met: orange on the way, green when it is.</summary>
    public void Show(double have, double need)
    {
        Value = need > 0 ? (float)(have / need) : 1;
        Shade = have >= need ? Palette.Green : Palette.Orange;
    }

    protected override void Draw(Painter painter)
    {
        painter.DrawSprite(Plate.Track, Rect);
        DrawFilling(painter, s_previewFilling, Preview > Value ? Preview : 0);
        DrawFilling(painter, _filling, Value);
    }

    private void DrawFilling(Painter painter, Plate filling, float share)
    {
        if (share <= 0)
        {
            return;
        }

        // Two clipped draws of the whole filling, one for each round end, spare a new raster for every value.
        var full = Rect.Inflated(-Rim);
        var length = Math.Max(full.Height, full.Width * share);
        using (painter.Clip(full with { Size = full.Size with { X = length / 2 } }))
        {
            painter.DrawSprite(filling, full);
        }

        using (painter.Clip(new Rect(full.Min + new Vector2(length / 2, 0), full.Size with { X = length / 2 + Rim })))
        {
            painter.DrawSprite(filling, full with { Min = full.Min - new Vector2(full.Width - length, 0) });
        }
    }
}
