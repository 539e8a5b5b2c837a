namespace Fernhollow.Foundation.Files;

/// <summary>A place in a virtual file system, which may or may not exist.</summary>
public interface IFileSystemEntry
{
    IFileProvider Host { get; }

    /// <summary>The directory that holds the entry; null for the root.</summary>
    IDirectory? ContainingDirectory { get; }

    string Path { get; }

    bool Exists { get; }

    /// <summary>Makes the entry exist, together with the directories that contain it.</summary>
    void Create();

    void Delete();
}
