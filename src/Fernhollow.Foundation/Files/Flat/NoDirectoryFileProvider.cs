using System.Diagnostics;
using Fernhollow.Foundation.Files.Debugging;

namespace Fernhollow.Foundation.Files.Flat;

/// <summary>Gives storage that knows only full file paths a directory tree, grown in memory from the paths that are asked for.</summary>
[DebuggerTypeProxy(typeof(FileProviderDebuggerProxy))]
public abstract class NoDirectoryFileProvider : IFileProvider
{
    private readonly Dictionary<string, NoDirectoryDirectory> _directories = new(FilepathComparer.Instance);

    public abstract bool IsReadOnly { get; }

    public IDirectory RootDirectory { get; }

    protected NoDirectoryFileProvider() => RootDirectory = GetDirectoryInternal(FilepathUtility.Root);

    public abstract IFile GetFile(string path);

    /// <summary>Finds a directory; the first request for one makes it exist.</summary>
    public IDirectory GetDirectory(string path) => GetDirectoryInternal(path);

    public abstract void Dispose();

    internal NoDirectoryDirectory GetDirectoryInternal(string path)
    {
        if (!_directories.TryGetValue(path, out var directory))
        {
            directory = CreateDirectory(FilepathUtility.Canonicalize(path));
            directory.Create();
            _directories.Add(directory.Path, directory);
        }

        return directory;
    }

    protected virtual NoDirectoryDirectory CreateDirectory(string path) => new(this, path);
}
