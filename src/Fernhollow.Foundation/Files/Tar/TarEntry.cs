/*
 * Exposes a header and its data while the iterator stands on that entry. The iterator makes one
 * per MoveNext; each header property and Data passes through AssertValid, which compares the
 * remembered index with the iterator's current one. Moving on, even past the last entry, therefore
 * invalidates it.
 */
namespace Fernhollow.Foundation.Files.Tar;

/// <summary>One entry of a tar archive, valid only until its iterator moves on.</summary>
public sealed class TarEntry
{
    private readonly TarEntryIterator? _iterator;
    private readonly TarHeader? _header;
    private readonly int _position;
    private byte[]? _data;

    /// <summary>Makes an entry of no archive, which is never valid.</summary>
    public TarEntry()
    {
    }

    internal TarEntry(TarEntryIterator iterator, TarHeader header)
    {
        _iterator = iterator;
        _header = header;
        // The iterator must have advanced its index before constructing the entry, or the entry
        // would be invalid from the start.
        _position = iterator.CurrentEntryIndex;
    }

    public string Name => Header.Name;
    public uint Mode => Header.Mode;
    public uint Uid => Header.Uid;
    public uint Gid => Header.Gid;
    public long Size => Header.Size;
    public ulong Mtime => Header.Mtime;
    public uint Chksum => Header.Chksum;
    public TarEntryType Typeflag => Header.Typeflag;
    public string Linkname => Header.Linkname;
    public string Uname => Header.Uname;
    public string Gname => Header.Gname;
    public string Devmajor => Header.Devmajor;
    public string Devminor => Header.Devminor;
    public string Prefix => Header.Prefix;

    /// <summary>The entry's bytes, read from the archive when first asked for.</summary>
    public byte[] Data
    {
        get
        {
            var (iterator, header) = AssertValid();
            // The bytes can be taken from the stream only once, so the array is kept and later
            // calls return the same one. For a size of 700, reading consumes 700 bytes and the
            // iterator later skips the remaining 324 of two blocks.
            return _data ??= iterator.ReadData(header.Size);
        }
    }

    /// <summary>
    /// Skips the validity check, so it still answers after the iterator moved, when Data throws
    /// even if loaded.
    /// </summary>
    public bool HasLoadedData => _data is not null;

    private TarHeader Header => AssertValid().Header;

    private (TarEntryIterator Iterator, TarHeader Header) AssertValid()
    {
        if (_iterator is null || _header is null)
        {
            throw new InvalidOperationException("Default constructed entry is not valid");
        }

        return _iterator.CurrentEntryIndex == _position
            ? (_iterator, _header)
            : throw new InvalidOperationException("Cannot read tar entry after iterator moved");
    }
}
