using System.Text;

namespace Fernhollow.Foundation.Files.Tar;

/// <summary>The fields of one ustar or GNU header block.</summary>
internal sealed class TarHeader
{
    public TarHeader(ReadOnlySpan<byte> block)
    {
        Name = Text(block[..100]);
        Mode = (uint)Octal(block[100..108]);
        Uid = (uint)Octal(block[108..116]);
        Gid = (uint)Octal(block[116..124]);
        Size = Octal(block[124..136]);
        Mtime = (ulong)Octal(block[136..148]);
        Chksum = (uint)Octal(block[148..156]);
        Typeflag = (TarEntryType)block[156];
        Linkname = Text(block[157..257]);
        Uname = Text(block[265..297]);
        Gname = Text(block[297..329]);
        Devmajor = Text(block[329..337]);
        Devminor = Text(block[337..345]);
        Prefix = Text(block[345..500]);

        if (Encoding.Latin1.GetString(block[257..263]) is not ("ustar " or "ustar\0"))
        {
            throw new InvalidOperationException("Entry header was corrupted (wrong magic)");
        }

        if (Encoding.Latin1.GetString(block[263..265]) is not (" \0" or "00"))
        {
            throw new InvalidOperationException("Entry header was corrupted (wrong version)");
        }
    }

    public string Name { get; }
    public uint Mode { get; }
    public uint Uid { get; }
    public uint Gid { get; }
    public long Size { get; }
    public ulong Mtime { get; }
    public uint Chksum { get; }
    public TarEntryType Typeflag { get; }
    public string Linkname { get; }
    public string Uname { get; }
    public string Gname { get; }
    public string Devmajor { get; }
    public string Devminor { get; }
    public string Prefix { get; }

    private static string Text(ReadOnlySpan<byte> field)
    {
        while (field is [.., var last] && (last == 0 || char.IsWhiteSpace((char)last)))
        {
            field = field[..^1];
        }

        return Encoding.Latin1.GetString(field);
    }

    private static long Octal(ReadOnlySpan<byte> field) => Text(field).Aggregate(0L, (value, digit) =>
        digit is >= '0' and <= '7' ? (value * 8) + (digit - '0') : throw new FormatException("Found invalid char in octal string"));
}
