/*
 * Lets one nullable buffer decide whether the file exists: Create or a writing Open makes it, and
 * Delete drops it. Each Open gives a stream with its own position over the same buffer.
 */
using System.Diagnostics.CodeAnalysis;
using Fernhollow.Foundation.Files.Flat;

namespace Fernhollow.Foundation.Files.Memory;

/// <summary>A file that is one growable buffer.</summary>
[SuppressMessage("Design", "CA1001", Justification = "A stream in memory holds nothing to release.")]
internal sealed class MemoryFile(MemoryFileProvider host, string path) : NoDirectoryFile(host, path)
{
    private MemoryStream? _data;

    public override bool Exists => _data is not null;

    public override long Length => _data?.Length ?? 0;

    public override bool CanRead => true;

    public override bool CanWrite => true;

    public override void Create() => Buffer();

    /// <summary>
    /// Streams already open keep the old buffer; a later Create starts a new one that they do not
    /// see.
    /// </summary>
    public override void Delete() => _data = null;

    public override Stream Open(AccessMode mode)
    {
        // Reading a missing file gives an empty stream and must not bring the file into being.
        if (mode == AccessMode.Read && !Exists)
        {
            return Stream.Null;
        }

        var data = Buffer();
        if (mode == AccessMode.WriteTruncate)
        {
            data.SetLength(0);
        }

        // With 5 bytes stored, appending starts at 5 and the other modes at 0.
        return new SharedBufferStream(data) { Position = mode == AccessMode.WriteAppend ? data.Length : 0 };
    }

    private MemoryStream Buffer()
    {
        if (_data is null)
        {
            ContainingDirectory.Create();
            _data = new MemoryStream();
        }

        return _data;
    }
}
