/*
 * Changes a real archive file in a temporary folder through ZipFileProvider, then checks it with a
 * fresh provider, with System.IO.Compression or byte by byte. The provider saves when it is
 * disposed, so each test closes it before looking at the result. The constructor puts the fixture
 * in place for each test, and Dispose removes the folder.
 */
using System.Text;
using Fernhollow.Foundation.Files.Zip;

namespace Fernhollow.Foundation.Tests.Files;

public sealed class ZipTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("fernhollow-");

    public ZipTests() => File.WriteAllBytes(Archive, Fixture.Bytes("system.zip"));

    private string Archive => Path.Combine(_folder.FullName, "archive.zip");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void What_we_add_to_an_archive_is_read_by_others()
    {
        using (var files = ZipFileProvider.FromPath(Archive))
        {
            files.GetFile("/cache/value").WriteText(" garden");
        }

        using var archive = System.IO.Compression.ZipFile.OpenRead(Archive);
        // The first half comes from the fixture and the second from the new entry, so saving has
        // to keep what was already there.
        Assert.Equal("hello garden", TextOf("docs/a.txt") + TextOf("cache/value"));

        string TextOf(string entry) => new StreamReader(archive.GetEntry(entry)!.Open()).ReadToEnd();
    }

    [Fact]
    public void A_save_that_fails_leaves_the_old_archive()
    {
        var files = ZipFileProvider.FromPath(Archive);
        files.GetFile("docs/a.txt").WriteText("changed");
        // The save goes through archive.zip.new. A directory of that name makes it fail while the
        // old archive is still untouched.
        _folder.CreateSubdirectory("archive.zip.new");

        Assert.Throws<UnauthorizedAccessException>(files.Dispose);
        Assert.Equal(Fixture.Bytes("system.zip"), File.ReadAllBytes(Archive));
    }

    [Fact]
    public void Deleting_a_directory_reaches_entries_that_were_never_asked_for()
    {
        using (var files = ZipFileProvider.FromPath(Archive))
        {
            // The name docs2 begins with docs but lies outside that directory, so deletion must
            // compare whole path segments.
            files.GetFile("docs2").WriteText("neighbour");
            files.GetDirectory("docs").Delete(recursive: true);
        }

        using var reopened = ZipFileProvider.FromPath(Archive);
        Assert.Equal(["block.bin", "docs2", "none"], reopened.Archive.Entries.Select(entry => entry.FullName).Order());
        reopened.RootDirectory.Delete(recursive: true);
        Assert.Empty(reopened.Archive.Entries);
    }

    [Fact]
    public void A_truncated_archive_is_refused_and_released()
    {
        // A zip is indexed by a directory at its end, which the first 200 bytes lack.
        File.WriteAllBytes(Archive, Fixture.Bytes("system.zip")[..200]);
        Assert.Throws<InvalidDataException>(() => ZipFileProvider.FromPath(Archive));

        // Writing again relies on the refused provider having closed the file. An empty file then
        // counts as an archive without entries.
        File.WriteAllBytes(Archive, []);
        using var files = ZipFileProvider.FromPath(Archive);
        Assert.Empty(files.Archive.Entries);
    }

    /// <summary>
    /// Offsets count from the record's signature. In the central directory, byte 27 is the top byte
    /// of the unpacked size, so 0xFF turns 4 into more than 4 billion. A local header takes 30
    /// bytes and the name value 5, so byte 35 is the first packed one.
    /// </summary>
    [Theory]
    [InlineData("PK\u0001\u0002", 27)] // The size
    [InlineData("PK\u0003\u0004", 35)] // The packed bytes
    public void A_damaged_entry_is_refused_but_can_be_overwritten(string record, int offset)
    {
        // Starting without an archive leaves a single entry, so the first signature found belongs
        // to value.
        File.Delete(Archive);
        Open(files => files.GetFile("value").WriteText("rose"));
        var bytes = File.ReadAllBytes(Archive);
        bytes[bytes.AsSpan().IndexOf(Encoding.ASCII.GetBytes(record)) + offset] = 0xFF;
        File.WriteAllBytes(Archive, bytes);

        Open(files =>
        {
            Assert.Throws<InvalidDataException>(() => files.GetFile("value").ReadText());
            files.GetFile("value").WriteText("tulip");
        });
        Open(files => Assert.Equal("tulip", files.GetFile("value").ReadText()));
    }

    /// <summary>
    /// Disposing on return saves what the callback did, so the next call starts from the file on
    /// disk.
    /// </summary>
    private void Open(Action<ZipFileProvider> use)
    {
        using var files = ZipFileProvider.FromPath(Archive);
        use(files);
    }
}
