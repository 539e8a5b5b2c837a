namespace Fernhollow.Foundation.Files.Debugging;

/// <summary>Shows a provider in the debugger, as a tree and as one list of all its files.</summary>
internal sealed class FileProviderDebuggerProxy(IFileProvider provider)
{
    public DirectoryDebuggerProxy RootDirectory => new(provider.RootDirectory);

    public IFile[] Files => [.. SearchFileRecursive(provider.RootDirectory).OrderBy(file => file.Path, StringComparer.Ordinal)];

    private static IEnumerable<IFile> SearchFileRecursive(IDirectory directory) =>
        directory.Files.Concat(directory.Directories.SelectMany(SearchFileRecursive));
}
