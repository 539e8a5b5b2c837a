/*
 * Lends each user of a shared MemoryStream a separate position. Every read, write or seek first
 * moves the buffer to that position, since another stream may have moved it meanwhile; the two
 * steps are not atomic, so threads must not overlap. Closing this stream leaves the buffer open.
 */
namespace Fernhollow.Foundation.Files.Memory;

/// <summary>A position of its own in a buffer that other streams use too, and that outlives them all.</summary>
internal sealed class SharedBufferStream(MemoryStream data) : Stream
{
    public override bool CanRead => true;

    public override bool CanSeek => true;

    public override bool CanWrite => true;

    public override long Length => data.Length;

    public override long Position { get; set; }

    public override int Read(byte[] buffer, int offset, int count)
    {
        data.Position = Position;
        var read = data.Read(buffer, offset, count);
        Position += read;
        return read;
    }

    public override void Write(byte[] buffer, int offset, int count)
    {
        data.Position = Position;
        data.Write(buffer, offset, count);
        Position += count;
    }

    public override long Seek(long offset, SeekOrigin origin)
    {
        // Needed for SeekOrigin.Current, which counts from the buffer's position.
        data.Position = Position;
        Position = data.Seek(offset, origin);
        return Position;
    }

    public override void SetLength(long value)
    {
        data.SetLength(value);
        // Cutting to 3 bytes moves a position of 8 back to 3; other streams keep theirs.
        Position = Math.Min(Position, value);
    }

    public override void Flush()
    {
    }
}
