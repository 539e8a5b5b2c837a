using System.Runtime.InteropServices;
using SkiaSharp;

namespace Fernhollow.Engine.Drawing.Frames;

/// <summary>Finds where a frame differs from the one before.</summary>
/// <remarks>
/// The window is cut into cells, and each keeps a digest of the marks that show in it. So nodes need not report what they change,
/// and whatever appears, vanishes, moves or changes its order is found alike.
/// </remarks>
internal sealed class Damage
{
    private const int CellSide = 16;

    /// <summary>Going through the marks for one more patch costs about as much as repainting this many cells needlessly.</summary>
    private const int CellsWorthAPatch = 6;

    /// <summary>With more patches than this, one pass over them all is quicker.</summary>
    private const int MostPatches = 48;

    private readonly List<SKRectI> _patches = [];
    private readonly List<(SKRectI Cells, Seams Seams)> _indivisible = [];
    private Digest[] _cells = [], _lastCells = [];
    private SKSizeI _size;
    private int _columns, _rows;
    private bool _knowsLastFrame;

    /// <summary>Makes the next frame differ everywhere.</summary>
    public void Forget() => _knowsLastFrame = false;

    /// <summary>Rectangles, which may overlap, around every pixel that these marks paint otherwise than the last ones.</summary>
    public ReadOnlySpan<SKRectI> Find(ReadOnlySpan<Mark> marks, SKSizeI size)
    {
        if (size != _size)
        {
            _size = size;
            _columns = CellsUpTo(size.Width);
            _rows = CellsUpTo(size.Height);
            (_cells, _lastCells) = (new Digest[_columns * _rows], new Digest[_columns * _rows]);
            Forget();
        }

        (_cells, _lastCells) = (_lastCells, _cells);
        Array.Clear(_cells);
        _indivisible.Clear();
        foreach (ref readonly var mark in marks)
        {
            Enter(mark);
        }

        _patches.Clear();
        if (!_knowsLastFrame || !TryGatherPatches())
        {
            _patches.Clear();
            _patches.Add(new SKRectI(0, 0, _columns, _rows));
        }

        _knowsLastFrame = true;
        var patches = CollectionsMarshal.AsSpan(_patches);
        foreach (ref var patch in patches)
        {
            patch = new SKRectI(patch.Left * CellSide, patch.Top * CellSide,
                Math.Min(patch.Right * CellSide, size.Width), Math.Min(patch.Bottom * CellSide, size.Height));
        }

        return patches;
    }

    private static int CellsUpTo(int pixel) => (pixel + CellSide - 1) / CellSide;

    private static int AreaOf(SKRectI cells) => cells.Width * cells.Height;

    private Span<Digest> Row(int row, int from, int to) => _cells.AsSpan(row * _columns + from, Math.Max(0, to - from));

    private void Enter(in Mark mark)
    {
        var bounds = mark.Bounds;
        if (mark.Hides)
        {
            // What happens behind it does not count.
            for (var row = CellsUpTo(bounds.Top); row < bounds.Bottom / CellSide; row++)
            {
                Row(row, CellsUpTo(bounds.Left), bounds.Right / CellSide).Clear();
            }
        }

        var cells = new SKRectI(bounds.Left / CellSide, bounds.Top / CellSide, CellsUpTo(bounds.Right), CellsUpTo(bounds.Bottom));
        if (mark.Seams != Seams.Anywhere)
        {
            _indivisible.Add((cells, mark.Seams));
        }

        var digest = mark.Digest.Value;
        for (var row = cells.Top; row < cells.Bottom; row++)
        {
            foreach (ref var cell in Row(row, cells.Left, cells.Right))
            {
                cell = cell.With(digest);
            }
        }
    }

    private bool TryGatherPatches()
    {
        for (var row = 0; row < _rows && _patches.Count <= MostPatches; row++)
        {
            for (var column = 0; column < _columns; column++)
            {
                var start = column;
                while (column < _columns && _cells[row * _columns + column] != _lastCells[row * _columns + column])
                {
                    column++;
                }

                if (column > start)
                {
                    AddPatch(new SKRectI(start, row, column, row + 1));
                }
            }
        }

        return _patches.Count <= MostPatches;
    }

    private void AddPatch(SKRectI cells)
    {
        for (var i = _patches.Count - 1; i >= 0; i--)
        {
            var joined = SKRectI.Union(_patches[i], cells);
            if (AreaOf(joined) <= AreaOf(_patches[i]) + AreaOf(cells) + CellsWorthAPatch)
            {
                _patches.RemoveAt(i);
                AddPatch(joined);
                return;
            }
        }

        var widened = Widened(cells);
        if (widened == cells)
        {
            _patches.Add(cells);
        }
        else
        {
            AddPatch(widened);
        }
    }

    /// <summary>A patch with the rest of the marks that its edge must not cross.</summary>
    private SKRectI Widened(SKRectI patch)
    {
        foreach (var (cells, seams) in _indivisible)
        {
            if (cells.IntersectsWith(patch))
            {
                patch = SKRectI.Union(patch, seams == Seams.Nowhere ? cells : cells with { Top = patch.Top, Bottom = patch.Bottom });
            }
        }

        return patch;
    }
}
