/*
 * Represents an absent file as an object, so lookups need not return null: queries answer zero or
 * false, Open and Create throw, and Delete does nothing.
 */
namespace Fernhollow.Foundation.Files;

/// <summary>What a read-only archive answers for a path that it does not hold.</summary>
public sealed class MissingFile(IFileProvider host, string path) : IFile
{
    public IFileProvider Host => host;

    /// <summary>
    /// Looked up once, during construction, so a path that cannot be canonicalized already throws
    /// here.
    /// </summary>
    public IDirectory ContainingDirectory { get; } = host.GetDirectory(FilepathUtility.Parent(path));

    public string Path => path;

    public bool Exists => false;

    public long Length => 0;

    public bool CanRead => false;

    public bool CanWrite => false;

    public Stream Open(AccessMode mode) => throw new InvalidOperationException("Cannot open non existent file");

    public void Create() => throw new InvalidOperationException("Cannot create new bundlepack file");

    public void Delete()
    {
    }
}
