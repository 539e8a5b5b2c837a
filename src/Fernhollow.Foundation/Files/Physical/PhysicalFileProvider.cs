using System.Diagnostics;
using Fernhollow.Foundation.Files.Debugging;

namespace Fernhollow.Foundation.Files.Physical;

/// <summary>Maps the virtual tree onto one directory of the device, which no path can leave.</summary>
[DebuggerTypeProxy(typeof(FileProviderDebuggerProxy))]
public sealed class PhysicalFileProvider(string rootPath) : IFileProvider
{
    public string RootPath => rootPath;

    public bool IsReadOnly => false;

    public IDirectory RootDirectory => field ??= GetDirectory(FilepathUtility.Root);

    public IFile GetFile(string path)
    {
        ArgumentNullException.ThrowIfNull(path);
        return new PhysicalFile(this, FilepathUtility.Canonicalize(path));
    }

    public IDirectory GetDirectory(string path)
    {
        ArgumentException.ThrowIfNullOrEmpty(path);
        return new PhysicalDirectory(this, FilepathUtility.Canonicalize(path));
    }

    public void Dispose()
    {
    }

    // Join, unlike Combine, never lets a second part that looks rooted ("C:") replace the first.
    internal string DevicePath(string canonicalPath) => Path.Join(rootPath, canonicalPath.AsSpan(1));
}
