using Fernhollow.Foundation.Files.Flat;

namespace Fernhollow.Foundation.Files.Bundlepack;

/// <summary>An asset of a package, or its metadata, under its project path.</summary>
internal sealed class BundlepackFile(BundlepackFileProvider host, string path, IFile entry) : NoDirectoryFile(host, path)
{
    public override bool Exists => true;

    public override long Length => entry.Length;

    public override bool CanRead => true;

    public override bool CanWrite => false;

    public override Stream Open(AccessMode mode) => mode == AccessMode.Read ? entry.Open(mode) : throw CannotWrite();

    public override void Create()
    {
    }

    public override void Delete() => throw CannotWrite();

    private static InvalidOperationException CannotWrite() => new("Cannot write to bundlepack file");
}
