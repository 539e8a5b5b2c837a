using SkiaSharp;

namespace Fernhollow.Game.Garden.Stage;

/// <summary>The landscape that fills the canvas behind the bed: one picture for each biome, and a butterfly.</summary>
public sealed class GardenScenery : Image
{
    /// <summary>The height above the canvas's lower edge of the line on the path that customers walk along.</summary>
    public const float PathHeight = 1345;

    private const string HomeBiome = "Meadow";
    private const float FlightSeconds = 26, WingBeatSeconds = 0.16f;

    private static readonly Vector2[] s_flight = [new(-1150, 900), new(-1000, 1200), new(-1450, 1280), new(-1620, 1000), new(-1400, 700)];

    private readonly Image _butterfly = new Image(Art.Get("Scenery/butterfly")).At(Anchor.Bottom, s_flight[^1].X, s_flight[^1].Y);

    public GardenScenery() => Add(_butterfly);

    /// <param name="biomeName">A biome's name. Gardens with no landscape of their own lie in the first biome.</param>
    /// <param name="background">The colour behind the landscape.</param>
    public void Show(string biomeName, Color background)
    {
        var landscape = Art.Find($"Scenery/{biomeName}") ?? Art.Get($"Scenery/{HomeBiome}");
        if (landscape is not null && Sprite?.Name != landscape.Name)
        {
            Sprite = new Excerpt(landscape, background.WithAlpha(1));
            OpaqueWithin = 0;
        }
    }

    protected override void OnCreate()
    {
        _butterfly.MoveThrough(s_flight, FlightSeconds).Looping(backAndForth: false);
        _butterfly.ScaleTo(new Vector2(0.35f, 1), WingBeatSeconds, Ease.InOutSine).Looping();
    }

    /// <summary>A landscape is larger than most windows. This is its lower middle, so that only what shows is rasterised.</summary>
    private sealed class Excerpt(Sprite whole, Color background) : Sprite(whole.Name)
    {
        private const float Overlap = 12;

        public override Vector2 Size => whole.Size;

        public override bool Stretches => true;

        public override void Paint(SKCanvas canvas, Vector2 size)
        {
            canvas.Clear(background.ToSkia());

            // A very wide window gets mirror images at both sides. They reach under their neighbours, so that no seam shows.
            var step = Size.X - Overlap;
            var mirrors = (int)MathF.Ceiling((size.X - Size.X) / 2 / step);
            foreach (var place in Enumerable.Range(-mirrors, 2 * mirrors + 1).OrderByDescending(Math.Abs))
            {
                using var _ = new SKAutoCanvasRestore(canvas);
                canvas.Translate(size.X / 2 + place * step, 0);
                canvas.Scale(int.IsEvenInteger(place) ? 1 : -1, 1);
                canvas.Translate(-Size.X / 2, 0);
                PaintOne(canvas, above: size.Y - Size.Y);
            }
        }

        private void PaintOne(SKCanvas canvas, float above)
        {
            if (above > 0)
            {
                // A very tall window gets more sky: the landscape's topmost line, drawn out.
                using var _ = new SKAutoCanvasRestore(canvas);
                canvas.Scale(1, above + 1);
                whole.Paint(canvas, Size);
            }

            canvas.Translate(0, above);
            whole.Paint(canvas, Size);
        }
    }
}
