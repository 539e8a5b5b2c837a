using SkiaSharp;

namespace Fernhollow.Engine.Figures;

/// <summary>A look put together from several drawings, each of which fills some of a rig's slots, and the tints of those slots.</summary>
/// <remarks>Keep one for each look: its portrait is rasterised once for all who show it.</remarks>
public sealed class Outfit(string rig, IEnumerable<string> drawings, IReadOnlyDictionary<string, Color>? tints = null)
{
    private readonly Skin[] _parts = [.. drawings.Select(Skin.Get).OfType<Skin>()];

    public Rig? Rig { get; } = Rig.Get(rig);

    /// <summary>The dressed figure at rest, as an ordinary picture.</summary>
    public Sprite Portrait => field ??= new Still(this, rig);

    internal Attachment? Find(string slot, string key)
    {
        foreach (var part in _parts)
        {
            if (part.Find(slot, key) is { } piece)
            {
                return piece;
            }
        }

        return null;
    }

    internal Color TintOf(string slot) => tints?.GetValueOrDefault(slot, Color.White) ?? Color.White;

    private sealed class Still(Outfit outfit, string name) : Sprite(name)
    {
        public override Vector2 Size => Bounds.Size;

        protected internal override bool PaintsOnAnyThread => true;

        private Rect Bounds => outfit.Rig?.Bounds ?? new(default, Vector2.One);

        public override void Paint(SKCanvas canvas, Vector2 size)
        {
            using var _ = new SKAutoCanvasRestore(canvas);
            canvas.Scale(size.X / Size.X, size.Y / Size.Y);
            foreach (var slot in outfit.Rig?.Slots ?? [])
            {
                if (outfit.Find(slot.Name, Skin.RestKey) is { } piece)
                {
                    using var tint = SKColorFilter.CreateBlendMode(outfit.TintOf(slot.Name).ToSkia(), SKBlendMode.Modulate);
                    using var paint = new SKPaint { ColorFilter = tint };
                    canvas.SaveLayer(paint);
                    canvas.Translate(piece.Area.Min.X - Bounds.Min.X, Bounds.Max.Y - piece.Area.Max.Y);
                    piece.Sprite.Paint(canvas, piece.Area.Size);
                    canvas.Restore();
                }
            }
        }
    }
}
