using System.Runtime.InteropServices;
using SkiaSharp;

namespace Fernhollow.Engine.Drawing.Frames;

/// <summary>The marks of one frame, from back to front.</summary>
internal sealed class MarkList
{
    private readonly List<Mark> _marks = [];
    private readonly Stack<(SKRectI Limit, bool IsShaped, int Begin)> _outer = [];
    private readonly List<IDisposable> _owned = [];
    private SKRectI _limit;

    public ReadOnlySpan<Mark> All => CollectionsMarshal.AsSpan(_marks);

    /// <summary>The pixels that the window and the open clips leave.</summary>
    public Rect Visible => new(new Vector2(_limit.Left, _limit.Top), new Vector2(_limit.Width, _limit.Height));

    /// <summary>Whether a clip or a layer is open, so that even an opaque mark may not hide what lies behind it.</summary>
    public bool IsNested => _outer.Count > 0;

    /// <summary>Whether more is open than upright rectangular clips.</summary>
    public bool IsShaped { get; private set; }

    public void Restart(SKSizeI window)
    {
        _marks.Clear();
        _outer.Clear();
        IsShaped = false;
        _owned.ForEach(static owned => owned.Dispose());
        _owned.Clear();
        _limit = SKRectI.Create(window);
    }

    /// <summary>The visible whole pixels that a rectangle touches.</summary>
    public SKRectI Around(Rect pixels) => Limited(Vector2.Round(pixels.Min, MidpointRounding.ToNegativeInfinity),
        Vector2.Round(pixels.Max, MidpointRounding.ToPositiveInfinity));

    public void Add(in Mark mark)
    {
        if (mark.Bounds is { Width: > 0, Height: > 0 })
        {
            _marks.Add(mark);
        }
    }

    /// <summary>Notes that a rectangle is about to be painted opaquely.</summary>
    public void Cover(Rect pixels)
    {
        if (!IsNested)
        {
            Add(new Mark(MarkKind.Cover, Limited(Vector2.Round(pixels.Min, MidpointRounding.ToPositiveInfinity),
                Vector2.Round(pixels.Max, MidpointRounding.ToNegativeInfinity))));
        }
    }

    /// <summary>Adds a clip or a layer, which holds until <see cref="End"/>.</summary>
    public void Begin(in Mark mark)
    {
        _outer.Push((_limit, IsShaped, _marks.Count));
        Add(mark);
        _limit = mark.Bounds;
        IsShaped |= mark is not { Kind: MarkKind.Clip, Matrix: { M12: 0, M21: 0 } };
    }

    public void End()
    {
        var (limit, isShaped, begin) = _outer.Pop();
        if (begin < _marks.Count)
        {
            Add(new Mark(MarkKind.End, _marks[begin].Kind == MarkKind.Layer ? Tighten(begin) : _limit));
        }

        (_limit, IsShaped) = (limit, isShaped);
    }

    /// <summary>Keeps a source that was made for this frame until the next.</summary>
    public T Own<T>(T source) where T : IDisposable
    {
        _owned.Add(source);
        return source;
    }

    /// <summary>Shrinks a layer to the marks that it came to hold, since all of it is cleared and blended.</summary>
    private SKRectI Tighten(int layer)
    {
        var held = SKRectI.Empty;
        foreach (ref readonly var mark in All[(layer + 1)..])
        {
            held = held.IsEmpty ? mark.Bounds : SKRectI.Union(held, mark.Bounds);
        }

        if (held.IsEmpty)
        {
            _marks.RemoveAt(layer);
        }
        else
        {
            _marks[layer] = _marks[layer] with { Bounds = held, Area = held, Matrix = Matrix3x2.Identity };
        }

        return held;
    }

    private SKRectI Limited(Vector2 min, Vector2 max)
    {
        var limit = Visible;
        min = Vector2.MinNumber(Vector2.MaxNumber(min, limit.Min), limit.Max);
        max = Vector2.MinNumber(Vector2.MaxNumber(max, min), limit.Max);
        return new SKRectI((int)min.X, (int)min.Y, (int)max.X, (int)max.Y);
    }
}
