using System.Collections;

namespace Fernhollow.Foundation.Files.Tar;

/// <summary>Reads the entries of a tar archive one after another, also from a stream that cannot seek.</summary>
public sealed class TarEntryIterator(Stream stream, bool leaveOpen) : IEnumerator<TarEntry>
{
    private const int BeforeStart = -1;
    private const int Exhausted = -2;
    private const int BlockSize = 512;

    private readonly byte[] _block = new byte[BlockSize];
    private TarEntry _current = new();
    private long _nextHeaderPosition;

    /// <summary>How many bytes of the archive have been consumed.</summary>
    public long BytePosition { get; private set; }

    public int CurrentEntryIndex { get; private set; } = BeforeStart;

    public TarEntry Current => CurrentEntryIndex switch
    {
        BeforeStart => throw new InvalidOperationException("Cannot get Current before calling MoveNext"),
        Exhausted => throw new InvalidOperationException("Cannot get Current after MoveNext yielded false"),
        _ => _current,
    };

    object IEnumerator.Current => Current;

    public bool MoveNext()
    {
        if (CurrentEntryIndex == Exhausted || !ReadHeaderBlock())
        {
            CurrentEntryIndex = Exhausted;
            return false;
        }

        CurrentEntryIndex++;
        var header = new TarHeader(_block);
        _current = new TarEntry(this, header);
        _nextHeaderPosition = BytePosition + ((header.Size + BlockSize - 1) / BlockSize * BlockSize);
        return true;
    }

    public void Reset() => throw new NotSupportedException();

    public void Dispose()
    {
        if (!leaveOpen)
        {
            stream.Dispose();
        }
    }

    internal byte[] ReadData(long size)
    {
        // The buffer grows with what really arrives: a damaged header may claim gigabytes.
        using var data = new MemoryStream();
        return size <= Array.MaxLength && CopyTo(data, size)
            ? data.ToArray()
            : throw new IOException("Failed to read the full entry size from the stream");
    }

    private bool ReadHeaderBlock()
    {
        Skip(_nextHeaderPosition - BytePosition);

        // One block of zeros is passed over; the second in a row ends the archive.
        for (var block = 0; block < 2 && Fill(BlockSize); block++)
        {
            if (_block.AsSpan().ContainsAnyExcept((byte)0))
            {
                return true;
            }
        }

        return false;
    }

    private void Skip(long count)
    {
        if (stream.CanSeek)
        {
            stream.Seek(Math.Min(count, stream.Length - stream.Position), SeekOrigin.Current);
            BytePosition += count;
        }
        else
        {
            CopyTo(Stream.Null, count);
        }
    }

    private bool CopyTo(Stream destination, long count)
    {
        for (var left = count; left > 0; left -= BlockSize)
        {
            var piece = (int)Math.Min(left, BlockSize);
            if (!Fill(piece))
            {
                return false;
            }

            destination.Write(_block, 0, piece);
        }

        return true;
    }

    // A decompressing stream often gives less than was asked for, which is not yet its end.
    private bool Fill(int count)
    {
        var read = stream.ReadAtLeast(_block.AsSpan(0, count), count, throwOnEndOfStream: false);
        BytePosition += read;
        return read == count;
    }
}
