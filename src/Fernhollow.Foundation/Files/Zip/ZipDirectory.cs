using Fernhollow.Foundation.Files.Flat;

namespace Fernhollow.Foundation.Files.Zip;

/// <summary>A directory of a zip archive, whose recursive deletion also reaches the entries that nobody has asked for.</summary>
internal sealed class ZipDirectory(ZipFileProvider host, string path) : NoDirectoryDirectory(host, path)
{
    public override void Delete(bool recursive)
    {
        base.Delete(recursive);
        if (recursive)
        {
            var prefix = FilepathUtility.Join(Path, "")[1..];
            var unlisted = host.Archive.Entries.Where(entry => entry.FullName.StartsWith(prefix, StringComparison.Ordinal)).ToList();
            unlisted.ForEach(entry => entry.Delete());
        }
    }
}
