namespace Fernhollow.Foundation.Files;

/// <summary>Finds two entries equal when they are the same place in the same provider.</summary>
public sealed class FileSystemEntryComparer : IEqualityComparer<IFileSystemEntry?>
{
    public static FileSystemEntryComparer Instance { get; } = new();

    public bool Equals(IFileSystemEntry? x, IFileSystemEntry? y) =>
        ReferenceEquals(x, y)
        || (x is not null && y is not null && x.Host.Equals(y.Host) && FilepathComparer.Instance.Equals(x.Path, y.Path));

    public int GetHashCode(IFileSystemEntry? entry) =>
        entry is null ? 0 : HashCode.Combine(entry.Host, FilepathComparer.Instance.GetHashCode(entry.Path));
}
