namespace Fernhollow.Foundation.Files.Tar;

/// <summary>The type flag of a tar header, under the names that POSIX gives them.</summary>
public enum TarEntryType : byte
{
    AREGTYPE = 0,
    REGTYPE = (byte)'0',
    LNKTYPE = (byte)'1',
    SYMTYPE = (byte)'2',
    CHRTYPE = (byte)'3',
    BLKTYPE = (byte)'4',
    DIRTYPE = (byte)'5',
    FIFOTYPE = (byte)'6',
    CONTTYPE = (byte)'7',
}
