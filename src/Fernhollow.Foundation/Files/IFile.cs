namespace Fernhollow.Foundation.Files;

/// <summary>A file of a virtual file system.</summary>
public interface IFile : IFileSystemEntry
{
    new IDirectory ContainingDirectory { get; }

    IDirectory? IFileSystemEntry.ContainingDirectory => ContainingDirectory;

    long Length { get; }

    bool CanRead { get; }

    bool CanWrite { get; }

    /// <summary>Opens a stream that the caller owns and closes.</summary>
    Stream Open(AccessMode mode);
}
