/*
 * Keeps the lists of children from which a flat provider's tree is built. Constructing a directory
 * links it into its parent, and files link themselves in through Register. Deleting clears Exists
 * but leaves the entries listed, so Create can bring the same object back.
 */
using System.Diagnostics;
using Fernhollow.Foundation.Files.Debugging;

namespace Fernhollow.Foundation.Files.Flat;

/// <summary>A directory of flat storage: it lists every entry that was ever asked for in it, whether that exists or not.</summary>
[DebuggerTypeProxy(typeof(DirectoryDebuggerProxy))]
public class NoDirectoryDirectory : IDirectory
{
    private readonly List<IDirectory> _directories = [];
    private readonly List<IFile> _files = [];

    public NoDirectoryDirectory(NoDirectoryFileProvider host, string path)
    {
        Host = host;
        Path = path;
        if (path is not ("" or FilepathUtility.Root))
        {
            // This lookup builds missing ancestors: "/a/b" first asks for "/a", which asks for the
            // root, where the recursion stops.
            var parent = host.GetDirectoryInternal(FilepathUtility.Parent(path));
            parent._directories.Add(this);
            ContainingDirectory = parent;
        }
    }

    public IFileProvider Host { get; }

    public IDirectory? ContainingDirectory { get; }

    public string Path { get; }

    public bool Exists { get; protected set; }

    public IEnumerable<IDirectory> Directories => _directories;

    public IEnumerable<IFile> Files => _files;

    public void Create()
    {
        // Ancestors come first, so creating a directory also revives deleted ones above it.
        ContainingDirectory?.Create();
        Exists = true;
    }

    public void Delete() => Delete(recursive: false);

    public virtual void Delete(bool recursive)
    {
        // Listed entries count here even if they do not exist; the call then returns without
        // deleting or throwing.
        if (!recursive && _files.Count + _directories.Count > 0)
        {
            return;
        }

        _files.ForEach(file => file.Delete());
        _directories.ForEach(directory => directory.Delete(recursive: true));
        Exists = false;
    }

    internal void Register(IFile file) => _files.Add(file);
}
