using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using SkiaSharp;

namespace Fernhollow.Engine.Drawing.Frames;

/// <summary>Filters a turned raster straight into the pixels of a software surface.</summary>
/// <remarks>
/// Skia has quick software paths for upright pictures only; its general one took half of a frame with figures in it. This is about
/// twice as quick, as it stays in whole numbers and passes over what is empty. Colours are premultiplied, with alpha in the fourth byte.
/// </remarks>
internal sealed class TurnedBlitter : IDisposable
{
    /// <summary>Places in the raster are fixed-point, so that a pixel comes out the same wherever its patch begins.</summary>
    private const int FractionBits = 32;

    private const int WeightBits = 8;

    /// <summary>Larger pictures, such as the beams behind a prize, are shared out among the cores.</summary>
    private const int PixelsForOneCore = 60_000;

    private const ushort FullWeight = 1 << WeightBits, HalfWeight = FullWeight / 2;

    private readonly SKPixmap _source = new(), _target = new();

    /// <returns>False if the pixels are out of reach or in another format.</returns>
    public bool TryPaint(SKCanvas canvas, Raster raster, in Mark mark)
    {
        if (canvas.Surface?.PeekPixels(_target) != true || !raster.Image.PeekPixels(_source) || _target.ColorType != _source.ColorType)
        {
            return false;
        }

        var placing = Matrix3x2.CreateScale(mark.Area.Width / raster.Width, mark.Area.Height / raster.Height);
        placing.Translation = new Vector2(mark.Area.Left, mark.Area.Top);
        if (Matrix3x2.Invert(placing * mark.Matrix, out var toTexels))
        {
            Paint(SKRectI.Intersect(SKRectI.Intersect(mark.Bounds, canvas.DeviceClipBounds), _target.Rect), toTexels, TintOf(mark.Color));
        }

        return true;
    }

    public void Dispose()
    {
        _source.Dispose();
        _target.Dispose();
    }

    private static long Fixed(float value) => (long)((double)value * (1L << FractionBits));

    // On its own, so that the loop has the registers to itself.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void PaintRow(Span<uint> row, Texels texels, long u, long v, long stepU, long stepV, Vector128<ushort> tint)
    {
        foreach (ref var pixel in row)
        {
            var (x, y) = ((int)(u >> FractionBits), (int)(v >> FractionBits));
            var (upper, lower) = texels.SquareAt(x, y);
            if ((upper | lower) != 0)
            {
                var pair = Mix(Channels(upper), Channels(lower), WeightOf(v));
                var color = Mix(pair, Vector128.Shuffle(pair.AsUInt64(), Vector128.Create(1UL, 0)).AsUInt16(), WeightOf(u));
                pixel = Over(Times(color, tint), pixel);
            }

            (u, v) = (u + stepU, v + stepV);
        }
    }

    private static ushort WeightOf(long place) => (byte)(place >> (FractionBits - WeightBits));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<ushort> Channels(ulong pixels) => Vector128.WidenLower(Vector128.CreateScalar(pixels).AsByte());

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<ushort> Mix(Vector128<ushort> from, Vector128<ushort> to, ushort weight) =>
        ((from << WeightBits) + (to - from) * weight + Vector128.Create(HalfWeight)) >> WeightBits;

    /// <summary>The rounded product of channels in which 255 stands for one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<ushort> Times(Vector128<ushort> a, Vector128<ushort> b)
    {
        var product = a * b + Vector128.Create(HalfWeight);
        return (product + (product >> WeightBits)) >> WeightBits;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Over(Vector128<ushort> color, uint pixel)
    {
        var alpha = Vector128.Shuffle(color, Vector128.Create((ushort)3));
        var sum = color + Times(Channels(pixel), Vector128.Create((ushort)byte.MaxValue) - alpha);
        return Vector128.Narrow(sum, sum).AsUInt32().ToScalar();
    }

    private Vector128<ushort> TintOf(SKColor color)
    {
        var (first, third) = _source.ColorType == SKColorType.Bgra8888 ? (color.Blue, color.Red) : (color.Red, color.Blue);
        return Times(Vector128.Create((ushort)first, color.Green, third, byte.MaxValue, 0, 0, 0, 0), Vector128.Create((ushort)color.Alpha));
    }

    private void Paint(SKRectI area, Matrix3x2 toTexels, Vector128<ushort> tint)
    {
        if (area.Width * area.Height > PixelsForOneCore)
        {
            PaintBands(area, toTexels, tint);
        }
        else if (!area.IsEmpty)
        {
            PaintBand(area, toTexels, tint);
        }
    }

    /// <remarks>Whoever has time takes the next band. The frame waits for those under way only, not for cores that are busy with rasters.</remarks>
    private void PaintBands(SKRectI area, Matrix3x2 toTexels, Vector128<ushort> tint)
    {
        var rows = Math.Max(1, PixelsForOneCore / area.Width);
        var bands = (area.Height + rows - 1) / rows;
        var (taken, done) = (0, 0);
        for (var helper = 1; helper < Math.Min(bands, Environment.ProcessorCount); helper++)
        {
            ThreadPool.UnsafeQueueUserWorkItem(_ => PaintNext(), null);
        }

        PaintNext();
        SpinWait.SpinUntil(() => Volatile.Read(ref done) == bands);

        void PaintNext()
        {
            while (Interlocked.Increment(ref taken) is var band && band <= bands)
            {
                var bottom = area.Top + band * rows;
                PaintBand(new SKRectI(area.Left, bottom - rows, area.Right, Math.Min(bottom, area.Bottom)), toTexels, tint);
                Interlocked.Increment(ref done);
            }
        }
    }

    private void PaintBand(SKRectI area, Matrix3x2 toTexels, Vector128<ushort> tint)
    {
        var texels = new Texels(_source);
        var pixels = MemoryMarshal.Cast<byte, uint>(_target.GetPixelSpan());
        var stride = _target.RowBytes / sizeof(uint);

        // From a pixel's centre to the upper left one of the four texels around it.
        var origin = Vector2.Transform(new Vector2(0.5f), toTexels) - new Vector2(0.5f);
        var (stepU, stepV) = (Fixed(toTexels.M11), Fixed(toTexels.M12));
        for (var y = area.Top; y < area.Bottom; y++)
        {
            var u = Fixed(origin.X) + y * Fixed(toTexels.M21) + area.Left * stepU;
            var v = Fixed(origin.Y) + y * Fixed(toTexels.M22) + area.Left * stepV;
            PaintRow(pixels.Slice(y * stride + area.Left, area.Width), texels, u, v, stepU, stepV, tint);
        }
    }

    /// <summary>A raster's pixels, with emptiness all around them.</summary>
    private readonly ref struct Texels(SKPixmap pixmap)
    {
        private readonly ReadOnlySpan<uint> _all = MemoryMarshal.Cast<byte, uint>(pixmap.GetPixelSpan());
        private readonly int _width = pixmap.Width, _height = pixmap.Height, _stride = pixmap.RowBytes / sizeof(uint);

        /// <summary>Two rows of two texels, the left one of each in the low half.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public (ulong Upper, ulong Lower) SquareAt(int x, int y)
        {
            if ((uint)x < (uint)(_width - 1) && (uint)y < (uint)(_height - 1))
            {
                return (PairAt(y * _stride + x), PairAt((y + 1) * _stride + x));
            }

            var isOutside = (uint)(x + 1) > (uint)_width || (uint)(y + 1) > (uint)_height;
            return isOutside ? default : (At(x, y) | (ulong)At(x + 1, y) << 32, At(x, y + 1) | (ulong)At(x + 1, y + 1) << 32);
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        private ulong PairAt(int index) => MemoryMarshal.Read<ulong>(MemoryMarshal.AsBytes(_all.Slice(index, 2)));

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        private uint At(int x, int y) => (uint)x < (uint)_width && (uint)y < (uint)_height ? _all[y * _stride + x] : 0;
    }
}
