namespace Fernhollow.Foundation.Files;

/// <summary>A tree of virtual files over some storage, which disposing releases.</summary>
public interface IFileProvider : IDisposable
{
    bool IsReadOnly { get; }

    IDirectory RootDirectory { get; }

    /// <summary>Finds a file; one that is missing is answered too, and says that it does not exist.</summary>
    IFile GetFile(string path);

    IDirectory GetDirectory(string path);
}
