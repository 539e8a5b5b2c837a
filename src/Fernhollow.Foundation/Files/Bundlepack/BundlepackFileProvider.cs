using System.IO.Compression;
using Fernhollow.Foundation.Files.Flat;
using Fernhollow.Foundation.Files.Tar;

namespace Fernhollow.Foundation.Files.Bundlepack;

/// <summary>Serves the assets of a package (a gzipped tar archive with one folder an asset) under their project paths.</summary>
public sealed class BundlepackFileProvider : NoDirectoryFileProvider
{
    private const int LongestPath = 4096;

    private readonly Dictionary<string, BundlepackFile> _files = new(FilepathComparer.Instance);

    public BundlepackFileProvider(IDirectory archive)
    {
        foreach (var folder in archive.Directories)
        {
            AddAsset(folder);
        }
    }

    public override bool IsReadOnly => true;

    public static BundlepackFileProvider Load(Stream stream, bool leaveOpen)
    {
        var archive = TarFileProvider.Load(new GZipStream(stream, CompressionMode.Decompress, leaveOpen), leaveOpen: false);
        return new BundlepackFileProvider(archive.RootDirectory);
    }

    public override IFile GetFile(string path) => _files.TryGetValue(path, out var file) ? file : new MissingFile(this, path);

    public override void Dispose()
    {
    }

    private void AddAsset(IDirectory folder)
    {
        var (pathname, asset, meta) = (folder.GetFile("pathname"), folder.GetFile("asset"), folder.GetFile("asset.meta"));
        if (!pathname.Exists || !asset.Exists || !meta.Exists)
        {
            Log.Warning($"Found incomplete entry in bundlepack file with GUID:{folder.GetName()}");
            return;
        }

        // Each segment becomes a directory that makes its parents first, so an endless path would overflow the stack.
        if (pathname.Length > LongestPath)
        {
            throw new PathTooLongException($"The path of the asset {folder.GetName()} is too long.");
        }

        using var reader = new StreamReader(pathname.OpenRead());
        var path = reader.ReadToEnd();
        Add(path, asset);
        Add(path + ".meta", meta);
    }

    private void Add(string path, IFile entry) => _files.Add(path, new BundlepackFile(this, path, entry));
}
