/*
 * Loads tar archives and a package through their providers and checks contents, metadata and the
 * message of each refusal. Open supplies fixtures either as a plain MemoryStream or as a Trickle,
 * which cannot seek and returns a few bytes at a time, so readers have to loop until a block is
 * full and skip data by reading it. The package tests add the step from a GUID folder to the
 * project path written inside it.
 */
using Fernhollow.Engine.Device;
using Fernhollow.Foundation.Files;
using Fernhollow.Foundation.Files.Bundlepack;
using Fernhollow.Foundation.Files.Memory;
using Fernhollow.Foundation.Files.Tar;

namespace Fernhollow.Foundation.Tests.Files;

/// <summary>The fixtures were made by the system's tar.</summary>
public class TarTests
{
    [Theory]
    [InlineData("gnu.tar", true)]
    [InlineData("ustar.tar", true)]
    [InlineData("gnu.tar", false)]
    public void An_archive_is_read_whole_however_little_each_read_gives(string name, bool seekable)
    {
        var files = TarFileProvider.Load(Open(name, seekable), leaveOpen: false);

        Assert.Equal("hello", files.GetFile("docs/a.txt").ReadText());
        // 512 bytes fill exactly one tar block, so no padding follows and the next header starts
        // at once.
        Assert.Equal(new string('b', 512), files.GetFile("/block.bin").ReadText());
        // An entry without data still exists, unlike the absent name below.
        Assert.True(files.GetFile("none") is { Exists: true, Length: 0 });
        Assert.Equal("empty", files.GetDirectory("docs").Directories.Single().GetName());
        Assert.False(files.GetFile("absent").Exists);
        // Files from an archive can be read but neither appended to nor deleted.
        Assert.Throws<InvalidOperationException>(() => files.GetFile("none").Open(AccessMode.WriteAppend));
        Assert.Throws<InvalidOperationException>(files.GetFile("none").Delete);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Unread_data_is_skipped_and_a_passed_entry_is_stale(bool seekable)
    {
        using var entries = new TarEntryIterator(Open("ustar.tar", seekable), leaveOpen: false);
        entries.MoveNext();
        var first = entries.Current;
        Assert.Equal(("block.bin", 512, 1700000000ul, "gardener", 1000u), (first.Name, first.Size, first.Mtime, first.Uname, first.Uid));

        List<string> rest = [];
        // None of the 512 bytes of block.bin were read, so MoveNext has to pass over them to reach
        // the next header.
        while (entries.MoveNext())
        {
            rest.Add(entries.Current.Name);
        }

        Assert.Equal(["docs/", "docs/a.txt", "docs/empty/", "none"], rest);
        // An entry's data is tied to the iterator's position, so asking for it after a move must
        // throw rather than return another entry's bytes.
        Assert.Equal("Cannot read tar entry after iterator moved", Assert.Throws<InvalidOperationException>(() => first.Data).Message);
    }

    /// <summary>
    /// The offsets are fields of the ustar header: 257 magic, 263 version, 124 the size in octal.
    /// The digit 9 is not octal. Written over the leading digits, 177 makes the size about 2 GB,
    /// which still fits an int, while twelve sevens give 2^36 - 1, which does not. Both must end in
    /// the same refusal.
    /// </summary>
    [Theory]
    [InlineData("symlink.tar", 0, "", "Encountered unsupported tar entry type 'SYMTYPE'")]
    [InlineData("climbing.tar", 0, "", "Path attempted to backtrack out of root directory")]
    [InlineData("ustar.tar", 257, "x", "Entry header was corrupted (wrong magic)")]
    [InlineData("ustar.tar", 263, "1", "Entry header was corrupted (wrong version)")]
    [InlineData("ustar.tar", 124, "9", "Found invalid char in octal string")]
    [InlineData("ustar.tar", 124, "177", "Failed to read the full entry size from the stream")]
    [InlineData("ustar.tar", 124, "777777777777", "Failed to read the full entry size from the stream")]
    public void A_hostile_or_damaged_archive_is_refused(string name, int offset, string damage, string message)
    {
        var bytes = Fixture.Bytes(name);
        System.Text.Encoding.ASCII.GetBytes(damage).CopyTo(bytes, offset);

        Assert.Equal(message, Assert.ThrowsAny<Exception>(() => TarFileProvider.Load(new MemoryStream(bytes), leaveOpen: false)).Message);
    }

    [Fact]
    public void A_package_serves_complete_assets_under_their_project_paths()
    {
        List<string> log = [];
        void Record(LogEntry entry) => log.Add(entry.Message);
        using var stream = Open("package.tgz", seekable: false);

        // Log.Written is a static event, so the handler is attached for the load only.
        Log.Written += Record;
        var files = BundlepackFileProvider.Load(stream, leaveOpen: true);
        Log.Written -= Record;

        // The asset and its .meta file are listed side by side under the path the package gives,
        // the asset first.
        Assert.Equal(["rose", "red"], files.GetDirectory("Art").Files.Select(file => file.ReadText()));
        Assert.Equal("red", files.GetFile("/Art/rose.txt.meta").ReadText());
        // An incomplete entry is logged and left out, and the rest of the package still loads.
        Assert.Equal(["Found incomplete entry in bundlepack file with GUID:bbb"], log);
        Assert.True(stream.CanRead);
    }

    [Fact]
    public void A_package_with_an_endless_path_is_refused()
    {
        // The folder holds all three files of a complete entry, so only the path can be the reason
        // for the refusal.
        var folder = new MemoryFileProvider().GetDirectory("aaa");
        folder.GetFile("asset").Create();
        folder.GetFile("asset.meta").Create();
        // 100,000 letters and 99,999 slashes make a path of 199,999 characters.
        folder.GetFile("pathname").WriteText(string.Join('/', Enumerable.Repeat('a', 100_000)));

        Assert.Throws<PathTooLongException>(() => new BundlepackFileProvider(folder.Host.RootDirectory));
    }

    private static MemoryStream Open(string name, bool seekable) => seekable ? new(Fixture.Bytes(name)) : new Trickle(Fixture.Bytes(name));

    private sealed class Trickle(byte[] bytes) : MemoryStream(bytes)
    {
        public override bool CanSeek => false;

        /// <summary>
        /// Returns at most 7 bytes, so a 512-byte header takes at least 74 reads. MemoryStream
        /// sends a derived class's span reads through this overload too, so they are limited as
        /// well.
        /// </summary>
        public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, Math.Min(count, 7));
    }
}
