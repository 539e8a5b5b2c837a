using System.IO.Compression;
using Fernhollow.Foundation.Files.Flat;

namespace Fernhollow.Foundation.Files.Zip;

/// <summary>Serves the entries of a zip archive as files; changes are written out only when the provider is disposed.</summary>
public sealed class ZipFileProvider : NoDirectoryFileProvider
{
    private readonly Dictionary<string, ZipFile> _files = new(FilepathComparer.Instance);
    private WorkingCopy? _workingCopy;

    private ZipFileProvider(ZipArchive archive) => Archive = archive;

    public ZipArchive Archive { get; }

    public override bool IsReadOnly => false;

    /// <summary>Opens or creates an archive on the device. An interrupted save leaves the old archive or the new one.</summary>
    public static ZipFileProvider FromPath(string path)
    {
        var workingCopy = new WorkingCopy(path);
        try
        {
            return new(new ZipArchive(workingCopy.Contents, ZipArchiveMode.Update, leaveOpen: true)) { _workingCopy = workingCopy };
        }
        catch
        {
            workingCopy.Dispose();
            throw;
        }
    }

    public static ZipFileProvider FromFile(IFile zipFile)
    {
        var stream = zipFile.Open(AccessMode.ReadWrite);
        try
        {
            return new(new ZipArchive(stream, ZipArchiveMode.Update));
        }
        catch
        {
            stream.Dispose();
            throw;
        }
    }

    public static ZipFileProvider FromArchive(ZipArchive archive) => new(archive);

    public override IFile GetFile(string path)
    {
        var canonical = FilepathUtility.Canonicalize(path);
        return _files.TryGetValue(canonical, out var file) ? file : _files[canonical] = new ZipFile(this, canonical[1..]);
    }

    public override void Dispose()
    {
        using var workingCopy = _workingCopy;
        _workingCopy = null;
        Archive.Dispose();
        workingCopy?.Commit();
    }

    protected override NoDirectoryDirectory CreateDirectory(string path) => new ZipDirectory(this, path);
}
