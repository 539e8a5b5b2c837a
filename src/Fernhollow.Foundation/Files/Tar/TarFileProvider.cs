using Fernhollow.Foundation.Files.Flat;

namespace Fernhollow.Foundation.Files.Tar;

/// <summary>Serves the regular files of a tar archive, read-only and from memory.</summary>
public sealed class TarFileProvider : NoDirectoryFileProvider
{
    private readonly Dictionary<string, TarFile> _files = new(FilepathComparer.Instance);

    public TarFileProvider(TarEntryIterator iterator)
    {
        while (iterator.MoveNext())
        {
            Add(iterator.Current);
        }
    }

    public override bool IsReadOnly => true;

    public static TarFileProvider Load(Stream stream, bool leaveOpen)
    {
        using var iterator = new TarEntryIterator(stream, leaveOpen);
        return new TarFileProvider(iterator);
    }

    public override IFile GetFile(string path) =>
        _files.TryGetValue(path, out var file) ? file : new MissingFile(this, FilepathUtility.Canonicalize(path));

    public override void Dispose()
    {
    }

    private void Add(TarEntry entry)
    {
        switch (entry.Typeflag)
        {
            case TarEntryType.REGTYPE or TarEntryType.AREGTYPE:
                _files.Add(entry.Name, new TarFile(this, entry.Name, entry.Data));
                break;
            case TarEntryType.DIRTYPE:
                GetDirectory(entry.Name).Create();
                break;
            default:
                throw new NotSupportedException($"Encountered unsupported tar entry type '{entry.Typeflag}'");
        }
    }
}
