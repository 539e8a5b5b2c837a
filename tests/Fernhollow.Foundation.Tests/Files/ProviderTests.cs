/*
 * Runs one write, append, list and delete scenario over physical, in-memory, zip and checksum
 * providers, then covers path refusal, digest checking and recursive copying. xUnit builds a new
 * instance for each case, so each works in its own temporary folder, which Dispose removes with
 * its contents.
 */
using System.Security.Cryptography;
using Fernhollow.Foundation.Files;
using Fernhollow.Foundation.Files.Checksum;
using Fernhollow.Foundation.Files.Memory;
using Fernhollow.Foundation.Files.Physical;
using Fernhollow.Foundation.Files.Zip;

namespace Fernhollow.Foundation.Tests.Files;

public sealed class ProviderTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("fernhollow-");

    public void Dispose() => _folder.Delete(recursive: true);

    [Theory]
    [InlineData("physical")]
    [InlineData("memory")]
    [InlineData("zip")]
    [InlineData("checksum")]
    public void A_file_is_written_appended_listed_and_deleted(string kind)
    {
        using IFileProvider files = kind switch
        {
            "physical" => new PhysicalFileProvider(_folder.FullName),
            "memory" => new MemoryFileProvider(),
            "zip" => ZipFileProvider.FromFile(new MemoryFileProvider().GetFile("archive")),
            _ => new ChecksumFileProvider(new MemoryFileProvider(), "SHA1"),
        };
        var file = files.GetFile("a\\b.txt");
        // GetFile returns a handle without creating anything, and a missing file has length 0
        // instead of throwing.
        Assert.Equal((false, 0), (file.Exists, file.Length));

        file.WriteText("a longer text");
        // The shorter text must truncate the longer one. Four characters of rose and three of bud
        // give the length 7 below, which for the checksum provider leaves out the digest.
        file.WriteText("rose");
        file.WriteText("bud", AccessMode.WriteAppend);

        Assert.Equal((true, 7), (file.Exists, file.Length));
        Assert.Equal("rosebud", files.GetFile("/a/./b.txt").ReadText());
        // Single at both levels proves that the two spellings of the path made one directory and
        // one file.
        Assert.Equal(file, files.RootDirectory.Directories.Single().Files.Single(), FileSystemEntryComparer.Instance);
        Assert.Null(files.RootDirectory.ContainingDirectory);

        file.ContainingDirectory.Delete(recursive: true);
        Assert.False(file.Exists || file.ContainingDirectory.Exists);
    }

    /// <summary>
    /// The lookup itself throws, before anything is opened. For example, a/../../x goes one level
    /// down and two up, which passes the root.
    /// </summary>
    [Theory]
    [InlineData("//etc/x", "Path contained an empty path segment")]
    [InlineData("/a//", "Path contained an empty path segment")]
    [InlineData("a/../../x", "Path attempted to backtrack out of root directory")]
    [InlineData("..\\x", "Path attempted to backtrack out of root directory")]
    public void No_path_leaves_the_physical_root(string path, string message)
    {
        var files = new PhysicalFileProvider(_folder.FullName);

        Assert.Equal(message, Assert.Throws<ArgumentException>(() => files.GetFile(path)).Message);
        Assert.Equal(message, Assert.Throws<ArgumentException>(() => files.GetDirectory(path)).Message);
    }

    [Fact]
    public void A_checksummed_file_ends_in_its_digest_and_refuses_damage()
    {
        var inner = new MemoryFileProvider();
        var file = new ChecksumFileProvider(inner, "SHA1").GetFile("f");
        file.WriteText("abc");

        using var stored = new BinaryReader(inner.GetFile("f").OpenRead());
        // The 23 stored bytes are abc (616263) followed by its 20-byte SHA-1 digest. Asking for
        // 100 just reads to the end.
        Assert.Equal("616263A9993E364706816ABA3E25717850C26C9CD0D89D", Convert.ToHexString(stored.ReadBytes(100)));
        Assert.Throws<NotSupportedException>(file.OpenReadWrite);

        // ReadWrite keeps the old length, so only the first byte changes and the digest behind it
        // no longer matches.
        inner.GetFile("f").WriteText("x", AccessMode.ReadWrite);
        Assert.Equal("Hash mismatch", Assert.Throws<CryptographicException>(file.ReadText).Message);
        // Five bytes are fewer than the 20 of a SHA-1 digest, which is a different failure from a
        // mismatch.
        inner.GetFile("f").WriteText("short");
        Assert.Equal("Stream did not contain a complete hash", Assert.Throws<CryptographicException>(file.ReadText).Message);
    }

    [Fact]
    public void Copying_goes_on_past_a_failure_and_then_reports_it()
    {
        var source = new MemoryFileProvider();
        Array.ForEach(["1", "2", "3", "deep/4"], name => source.GetFile(name).WriteText(name));
        // A handle that was never written must not turn up in the copy; the target's file list
        // below would show it.
        source.GetFile("never written");
        // A directory named 2 blocks the file 2, while 1, 3 and deep/4 must still arrive.
        _folder.CreateSubdirectory("2");
        var target = new PhysicalFileProvider(_folder.FullName);

        var failure = Assert.ThrowsAny<Exception>(() => source.RootDirectory.CopyRecursivelyTo(target.RootDirectory));

        // The directory's exception wraps the one gathered for its files, so the cause is found
        // one level down.
        Assert.Equal("Exceptions occured while copying a directory", failure.Message);
        Assert.Equal("Exceptions occured while copying files", failure.InnerException?.Message);
        Assert.Equal(["1", "3"], target.RootDirectory.Files.Select(file => file.ReadText()).Order());
        Assert.Equal("deep/4", target.GetFile("deep/4").ReadText());
    }
}
