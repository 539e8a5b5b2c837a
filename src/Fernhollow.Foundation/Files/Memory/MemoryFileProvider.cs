/*
 * Caches one MemoryFile per canonical path, because constructing another would list it twice in
 * its directory. Disposing drops the contents but keeps the entries, which then report that they
 * do not exist.
 */
using Fernhollow.Foundation.Files.Flat;

namespace Fernhollow.Foundation.Files.Memory;

/// <summary>Keeps its files in memory until it is disposed.</summary>
public sealed class MemoryFileProvider : NoDirectoryFileProvider
{
    private readonly Dictionary<string, MemoryFile> _files = new(FilepathComparer.Instance);

    public override bool IsReadOnly => false;

    public override IFile GetFile(string path) => _files.TryGetValue(path, out var file) ? file : _files[path] = new MemoryFile(this, path);

    public override void Dispose()
    {
        foreach (var file in _files.Values)
        {
            file.Delete();
        }
    }
}
