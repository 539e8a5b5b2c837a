using SkiaSharp;

namespace Fernhollow.Engine.Drawing.Frames;

/// <summary>What a <see cref="Mark"/> does.</summary>
internal enum MarkKind
{
    /// <summary>Copies an image, unscaled, onto whole pixels.</summary>
    Stamp,

    /// <summary>Filters an image into the area.</summary>
    Picture,

    /// <summary>A picture for the <see cref="TurnedBlitter"/>, which knows only rectangular clips, and no layers or grey.</summary>
    TurnedPicture,

    /// <summary>Keeps what its layer holds only where an image is opaque.</summary>
    Mask,

    /// <summary>Fills the area with a shader.</summary>
    Shade,

    Fill,
    Glyphs,

    /// <summary>Draws nothing, but promises that later marks paint its bounds opaquely.</summary>
    Cover,

    // Each of these holds until its End, which has the same bounds. The marks between them lie within those.
    Clip,
    ClipSector,
    Layer,
    End,
}

/// <summary>Where a patch's edge may cross a mark. Skia rounds some shapes a little differently when it is given only a part.</summary>
internal enum Seams { Anywhere, BetweenRows, Nowhere }

/// <summary>One step in painting a frame, with all that decides its pixels.</summary>
/// <param name="Bounds">It changes no pixel outside these.</param>
internal readonly record struct Mark(MarkKind Kind, SKRectI Bounds)
{
    /// <summary>From <see cref="Area"/> to pixels.</summary>
    public Matrix3x2 Matrix { get; init; }

    public SKRect Area { get; init; }

    public SKColor Color { get; init; }

    /// <summary>Whether an image or a shader loses its colours before it is tinted.</summary>
    public bool Gray { get; init; }

    /// <summary>The corner radius of a fill, the stroke width of glyphs, or the degrees that a sector sweeps.</summary>
    public float Extent { get; init; }

    /// <summary>The degrees after twelve o'clock at which a sector starts.</summary>
    public float Start { get; init; }

    /// <summary>The raster, shader or glyphs.</summary>
    public object? Source { get; init; }

    /// <summary>Stands for what the source shows, since the object itself may be made anew for each frame.</summary>
    public Digest SourceDigest { get; init; }

    public Seams Seams { get; init; }

    /// <summary>Whether it replaces every pixel within its bounds.</summary>
    public bool IsOpaque { get; init; }

    /// <summary>Whether earlier marks do not show within its bounds.</summary>
    public bool Hides => IsOpaque || Kind == MarkKind.Cover;

    public Digest Digest => SourceDigest.With((uint)Kind, (uint)Color).With(Gray ? 1u : 0).With(Extent, Start).With(Matrix)
        .With(Area.Left, Area.Top).With(Area.Right, Area.Bottom)
        .With((uint)Bounds.Left, (uint)Bounds.Top).With((uint)Bounds.Right, (uint)Bounds.Bottom);
}
