namespace Fernhollow.Foundation.Files;

/// <summary>A directory of a virtual file system.</summary>
public interface IDirectory : IFileSystemEntry
{
    IEnumerable<IDirectory> Directories { get; }

    IEnumerable<IFile> Files { get; }

    void Delete(bool recursive);
}
