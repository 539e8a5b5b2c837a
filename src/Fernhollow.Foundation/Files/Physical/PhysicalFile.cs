/*
 * Carries out each operation through a new FileInfo for the device path. Opening to read never
 * creates anything, while the other modes create the file and its directories as needed.
 */
using System.Diagnostics;
using Fernhollow.Foundation.Files.Debugging;

namespace Fernhollow.Foundation.Files.Physical;

/// <summary>A file on the device, which is asked afresh for every answer.</summary>
[DebuggerTypeProxy(typeof(FileDebuggerProxy))]
internal sealed class PhysicalFile(PhysicalFileProvider host, string path) : IFile
{
    public IFileProvider Host => host;

    public IDirectory ContainingDirectory => field ??= host.GetDirectory(FilepathUtility.Parent(path));

    public string Path => path;

    public bool Exists => Info.Exists;

    /// <summary>
    /// One FileInfo serves both the check and the length, so they come from the same look at the
    /// device.
    /// </summary>
    public long Length => Info is { Exists: true } info ? info.Length : 0;

    public bool CanRead => true;

    /// <summary>
    /// A missing file counts as writable, because opening it for writing creates it.
    /// </summary>
    public bool CanWrite => Info is not { Exists: true, IsReadOnly: true };

    // A FileInfo remembers its first answers, so none is kept.
    private FileInfo Info => new(host.DevicePath(path));

    /// <summary>
    /// Truncating means that Create also empties a file that already exists.
    /// </summary>
    public void Create() => Open(AccessMode.WriteTruncate).Dispose();

    public void Delete()
    {
        if (Exists)
        {
            Info.Delete();
        }
    }

    public Stream Open(AccessMode mode)
    {
        if (mode == AccessMode.Read)
        {
            return Exists ? Info.Open(FileMode.Open, FileAccess.Read, FileShare.None) : Stream.Null;
        }

        // The mode is resolved before any directory is made, so an unknown one throws without
        // touching the device.
        var (fileMode, access) = mode switch
        {
            AccessMode.WriteTruncate => (FileMode.Create, FileAccess.Write),
            AccessMode.WriteAppend => (FileMode.Append, FileAccess.Write),
            AccessMode.ReadWrite => (FileMode.OpenOrCreate, FileAccess.ReadWrite),
            _ => throw new ArgumentOutOfRangeException(nameof(mode), mode, null),
        };
        ContainingDirectory.Create();
        // FileShare.None keeps the file locked until the caller disposes the stream; opening it
        // again before that fails.
        return Info.Open(fileMode, access, FileShare.None);
    }
}
