using Fernhollow.Foundation.Helpers;

namespace Fernhollow.Foundation.Files.Zip;

/// <summary>A device file's bytes in memory; the file stays locked, and is replaced in one step on commit.</summary>
internal sealed class WorkingCopy : IDisposable
{
    private readonly FileStream _original;

    public WorkingCopy(string path)
    {
        var file = new FileInfo(path);
        file.Directory?.Create();
        _original = file.Open(FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        _original.CopyTo(Contents);
    }

    public MemoryStream Contents { get; } = new();

    public void Commit()
    {
        _original.Dispose();
        AtomicFile.Write(_original.Name, Contents.ToArray());
    }

    public void Dispose() => _original.Dispose();
}
