using System.IO.Compression;
using Fernhollow.Foundation.Files.Flat;

namespace Fernhollow.Foundation.Files.Zip;

/// <summary>An entry of a zip archive in update mode.</summary>
internal sealed class ZipFile : NoDirectoryFile
{
    // The most that deflating can shrink anything.
    private const long HighestCompression = 1032;

    private readonly ZipArchive _archive;
    private ZipArchiveEntry? _entry;
    private Stream? _lastStream;

    public ZipFile(ZipFileProvider host, string entryName)
        : base(host, entryName)
    {
        _archive = host.Archive;
        _entry = _archive.GetEntry(entryName);
        if (_entry is not null)
        {
            ContainingDirectory.Create();
        }
    }

    public override bool Exists => _entry is not null;

    public override long Length
    {
        get
        {
            // An entry that was ever opened no longer tells its length: only its stream does.
            if (_entry is null || _lastStream is null)
            {
                return _entry?.Length ?? 0;
            }

            if (_lastStream.CanRead)
            {
                return _lastStream.Length;
            }

            using var stream = _entry.Open();
            return stream.Length;
        }
    }

    public override bool CanRead => true;

    public override bool CanWrite => true;

    public override void Create() => Entry();

    public override void Delete()
    {
        _entry?.Delete();
        _entry = null;
        _lastStream = null;
    }

    public override Stream Open(AccessMode mode)
    {
        if (mode == AccessMode.Read && !Exists)
        {
            return Stream.Null;
        }

        if (mode == AccessMode.WriteTruncate)
        {
            // To open an entry is to unpack it, so a damaged one could never be overwritten.
            Delete();
        }

        var entry = Entry();
        if (_lastStream is null && entry.Length > entry.CompressedLength * HighestCompression)
        {
            // The archive would reserve that much memory, and lock the entry for good if it cannot.
            throw new InvalidDataException($"The size of '{Path}' is damaged.");
        }

        var stream = _lastStream = entry.Open();
        if (mode == AccessMode.WriteAppend)
        {
            stream.Seek(0, SeekOrigin.End);
        }

        return stream;
    }

    private ZipArchiveEntry Entry()
    {
        if (_entry is null)
        {
            ContainingDirectory.Create();
            _entry = _archive.CreateEntry(Path);
        }

        return _entry;
    }
}
