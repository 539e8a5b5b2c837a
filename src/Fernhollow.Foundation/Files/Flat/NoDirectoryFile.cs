/*
 * Holds what the files of flat providers share: host, path and containing directory.
 */
using System.Diagnostics;
using Fernhollow.Foundation.Files.Debugging;

namespace Fernhollow.Foundation.Files.Flat;

/// <summary>A file of flat storage, which lists itself in the directory that its path names.</summary>
[DebuggerTypeProxy(typeof(FileDebuggerProxy))]
public abstract class NoDirectoryFile : IFile
{
    /// <summary>
    /// Registers without looking for duplicates, so a second object for the same path is listed
    /// beside the first. The path is kept as given, but the parent is found canonically:
    /// "a/./b.txt" lands in "/a", which is created if it was not yet known.
    /// </summary>
    protected NoDirectoryFile(NoDirectoryFileProvider host, string path)
    {
        Host = host;
        Path = path;
        var directory = host.GetDirectoryInternal(FilepathUtility.Parent(path));
        directory.Register(this);
        ContainingDirectory = directory;
    }

    public IFileProvider Host { get; }

    public IDirectory ContainingDirectory { get; }

    public string Path { get; }

    public abstract bool Exists { get; }

    public abstract long Length { get; }

    public abstract bool CanRead { get; }

    public abstract bool CanWrite { get; }

    public abstract Stream Open(AccessMode mode);

    public abstract void Create();

    public abstract void Delete();
}
