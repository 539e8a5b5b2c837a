using System.Buffers;
using System.Security.Cryptography;

namespace Fernhollow.Foundation.Cryptography;

/// <summary>Appends a digest to what is written through it, and checks and withholds that digest when reading it back.</summary>
public sealed class ChecksumStream : Stream
{
    private const int DrainStep = 4096;

    private readonly Stream _inner;
    private readonly IncrementalHash _hash;
    private readonly bool _writing;

    // The last bytes read from the inner stream: payload if more follows, the digest if not.
    private byte[]? _carry;
    private bool _ended;
    private bool _disposed;

    private ChecksumStream(Stream inner, string algorithm, bool writing)
    {
        _inner = inner;
        _hash = IncrementalHash.CreateHash(new HashAlgorithmName(algorithm.Replace("-", "").ToUpperInvariant()));
        _writing = writing;
    }

    public override bool CanRead => !_writing;

    public override bool CanWrite => _writing;

    public override bool CanSeek => false;

    public override long Length => _inner.Length - DigestLength;

    public override long Position { get => _inner.Position; set => throw new NotSupportedException(); }

    private int DigestLength => _hash.HashLengthInBytes;

    /// <summary>Wraps a stream for reading with the hash algorithm of that standard name, such as "SHA-256".</summary>
    public static ChecksumStream Read(Stream stream, string transform) => new(stream, transform, writing: false);

    /// <summary>Wraps a stream for writing; the digest is written on disposal.</summary>
    public static ChecksumStream Write(Stream stream, string transform) => new(stream, transform, writing: true);

    public override int Read(byte[] buffer, int offset, int count)
    {
        if (_writing)
        {
            throw new NotSupportedException();
        }

        ValidateBufferArguments(buffer, offset, count);
        if (_ended || count == 0)
        {
            return 0;
        }

        _carry ??= ReadFirstCarry();
        var work = ArrayPool<byte>.Shared.Rent(DigestLength + count);
        try
        {
            _carry.CopyTo(work, 0);
            // A decompressing stream returns short reads long before its end.
            var read = _inner.ReadAtLeast(work.AsSpan(DigestLength, count), count, throwOnEndOfStream: false);
            work.AsSpan(0, read).CopyTo(buffer.AsSpan(offset));
            work.AsSpan(read, DigestLength).CopyTo(_carry);
            _hash.AppendData(work, 0, read);
            _ended = read < count;
            if (_ended && !_hash.GetHashAndReset().AsSpan().SequenceEqual(_carry))
            {
                throw new CryptographicException("Hash mismatch");
            }

            return read;
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(work);
        }
    }

    public override void Write(byte[] buffer, int offset, int count)
    {
        if (!_writing)
        {
            throw new NotSupportedException();
        }

        _hash.AppendData(buffer, offset, count);
        _inner.Write(buffer, offset, count);
    }

    public override void Flush() => _inner.Flush();

    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

    public override void SetLength(long value) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        if (!disposing || _disposed)
        {
            return;
        }

        _disposed = true;
        using (_hash)
        using (_inner)
        {
            if (_writing)
            {
                _inner.Write(_hash.GetHashAndReset());
            }
            else
            {
                CopyTo(Null, DrainStep); // A reader that stopped early still learns that its data was damaged.
            }
        }
    }

    private byte[] ReadFirstCarry()
    {
        var carry = new byte[DigestLength];
        _ended = _inner.ReadAtLeast(carry, carry.Length, throwOnEndOfStream: false) < carry.Length;
        return _ended ? throw new CryptographicException("Stream did not contain a complete hash") : carry;
    }
}
