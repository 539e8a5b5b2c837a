/*
 * Wraps the children of a directory in proxies of their own, sorted by name, whenever the debugger
 * reads a list, so the tree unfolds one level at a time.
 */
namespace Fernhollow.Foundation.Files.Debugging;

/// <summary>Shows a directory in the debugger.</summary>
internal sealed class DirectoryDebuggerProxy(IDirectory directory)
{
    public string Path => directory.Path;

    public bool Exists => directory.Exists;

    public DirectoryDebuggerProxy[] Directories =>
        [.. directory.Directories.OrderBy(child => child.GetName()).Select(child => new DirectoryDebuggerProxy(child))];

    public FileDebuggerProxy[] Files =>
        [.. directory.Files.OrderBy(file => file.GetFilename()).Select(file => new FileDebuggerProxy(file))];
}
