/*
 * Joins a canonical virtual path to its place on the device. Children are found on the device by
 * name and then looked up through the host, so they carry virtual paths too.
 */
using System.Diagnostics;
using Fernhollow.Foundation.Files.Debugging;

namespace Fernhollow.Foundation.Files.Physical;

/// <summary>A directory on the device, which is asked afresh for every answer.</summary>
[DebuggerTypeProxy(typeof(DirectoryDebuggerProxy))]
internal sealed class PhysicalDirectory(PhysicalFileProvider host, string path) : IDirectory
{
    private readonly DirectoryInfo _info = new(host.DevicePath(path));

    public IFileProvider Host => host;

    public IDirectory? ContainingDirectory =>
        path == FilepathUtility.Root ? null : field ??= host.GetDirectory(FilepathUtility.Parent(path));

    public string Path => path;

    /// <summary>
    /// The static call asks the device each time, whereas DirectoryInfo.Exists would repeat its
    /// first answer.
    /// </summary>
    public bool Exists => Directory.Exists(_info.FullName);

    public IEnumerable<IDirectory> Directories
    {
        get
        {
            // Runs only while the caller enumerates, so a missing directory throws then and not
            // when the property is read.
            foreach (var child in _info.EnumerateDirectories())
            {
                yield return this.GetDirectory(child.Name);
            }
        }
    }

    public IEnumerable<IFile> Files
    {
        get
        {
            foreach (var child in _info.EnumerateFiles())
            {
                yield return this.GetFile(child.Name);
            }
        }
    }

    public void Create() => _info.Create();

    /// <summary>
    /// Throws if the directory still has contents; only the recursive overload removes those.
    /// </summary>
    public void Delete() => _info.Delete();

    public void Delete(bool recursive) => _info.Delete(recursive);
}
