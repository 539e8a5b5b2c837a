namespace Fernhollow.Foundation.Files.Flat;

/// <summary>A file that a read-only archive does not hold, but lists all the same.</summary>
public sealed class MissingNoDirectoryFile(NoDirectoryFileProvider host, string path) : NoDirectoryFile(host, path)
{
    public override bool Exists => false;

    public override long Length => 0;

    public override bool CanRead => false;

    public override bool CanWrite => false;

    public override Stream Open(AccessMode mode) => throw new InvalidOperationException("Cannot open non existent to bundlepack file");

    public override void Create() => throw new InvalidOperationException("Cannot create new bundlepack file");

    public override void Delete()
    {
    }
}
