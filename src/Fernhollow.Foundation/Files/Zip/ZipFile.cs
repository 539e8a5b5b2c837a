using System.IO.Compression;
using Fernhollow.Foundation.Files.Flat;

namespace Fernhollow.Foundation.Files.Zip;

/// <summary>An entry of a zip archive in update mode.</summary>
internal sealed class ZipFile : NoDirectoryFile
{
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

        var stream = _lastStream = Entry().Open();
        if (mode == AccessMode.WriteTruncate)
        {
            stream.SetLength(0);
        }
        else if (mode == AccessMode.WriteAppend)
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
