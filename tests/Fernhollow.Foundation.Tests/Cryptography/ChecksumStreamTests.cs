/*
 * Tests a stream wrapper that appends a digest to what is written and verifies it on reading.
 * Stored builds the expected bytes independently: the ten of the payload, then their 32-byte
 * SHA-256 digest. The reading tests supply them in small pieces, damaged or cut short.
 */
using System.Security.Cryptography;
using Fernhollow.Foundation.Cryptography;

namespace Fernhollow.Foundation.Tests.Cryptography;

public class ChecksumStreamTests
{
    private static readonly byte[] s_payload = "ten bytes!"u8.ToArray();

    /// <summary>
    /// Builds a new array at each access, so a test can damage its own copy.
    /// </summary>
    private static byte[] Stored => [.. s_payload, .. SHA256.HashData(s_payload)];

    [Fact]
    public void The_digest_follows_the_payload_once()
    {
        var file = new MemoryStream();
        using (var writer = ChecksumStream.Write(file, "SHA-256"))
        {
            writer.Write(s_payload);
            // The using disposes the writer again, and the digest must still be written once.
            writer.Dispose();
        }
        Assert.Equal(Stored, file.ToArray());
    }

    [Fact]
    public void Short_inner_reads_are_not_the_end()
    {
        using var reader = ChecksumStream.Read(new Trickle(Stored), "SHA256");
        var buffer = new byte[16];
        // The inner stream gives at most three bytes at a time, yet reads of four are filled until
        // the ten payload bytes run out.
        Assert.Equal([4, 4, 2, 0], Enumerable.Range(0, 4).Select(i => reader.Read(buffer, i * 4, 4)).ToList());
        Assert.Equal(s_payload, buffer[..10]);
    }

    [Fact]
    public void Damage_is_found_even_by_a_reader_that_stops_early()
    {
        var damaged = Stored;
        damaged[9] ^= 1;
        var file = new MemoryStream(damaged);
        var reader = ChecksumStream.Read(file, "SHA256");
        // One byte is read and the damage is in the tenth, so Dispose has to check the rest, and
        // must close the file even though it throws.
        reader.ReadByte();
        Assert.Equal("Hash mismatch", Assert.Throws<CryptographicException>(reader.Dispose).Message);
        Assert.False(file.CanRead);

        using var truncated = ChecksumStream.Read(new MemoryStream(Stored[..31]), "SHA256");
        Assert.Equal("Stream did not contain a complete hash", Assert.Throws<CryptographicException>(() => truncated.ReadByte()).Message);
    }

    private sealed class Trickle(byte[] bytes) : MemoryStream(bytes)
    {
        public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, Math.Min(count, 3));
    }
}
