using Fernhollow.Foundation.Files.Flat;

namespace Fernhollow.Foundation.Files.Tar;

/// <summary>A regular file of a tar archive, held in memory.</summary>
internal sealed class TarFile(TarFileProvider host, string path, byte[] data) : NoDirectoryFile(host, path)
{
    public override bool Exists => true;

    public override long Length => data.Length;

    public override bool CanRead => true;

    public override bool CanWrite => false;

    public override Stream Open(AccessMode mode)
    {
        Assertions.FileOpen(this, mode);
        return new MemoryStream(data, writable: false);
    }

    public override void Create() => Assertions.EntryCreate(this);

    public override void Delete() => Assertions.EntryDelete(this);
}
