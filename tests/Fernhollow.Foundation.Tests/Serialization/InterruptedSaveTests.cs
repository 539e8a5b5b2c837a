/*
 * Puts four ways of saving through the same interruption test. Open supplies a path, a save and a
 * load for the chosen kind, so the test body knows nothing of the format. The test takes the bytes
 * of a finished "new" save, goes back to "old", and then plants drafts of growing length beside
 * the file; loading must keep giving "old" until a save runs to its end.
 */
using Fernhollow.Engine.Device;
using Fernhollow.Foundation.Caching;
using Fernhollow.Foundation.Files.Zip;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Tests.Files;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Serialization;

/// <summary>A save that is cut off leaves its draft at some length, and must not have touched the file itself.</summary>
public sealed class InterruptedSaveTests : IDisposable
{
    private readonly TestHost _host = new();

    public enum Kind { SaveGame, Settings, DownloadCache, Archive }

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(Kind.SaveGame)]
    [InlineData(Kind.Settings)]
    [InlineData(Kind.DownloadCache)]
    [InlineData(Kind.Archive)]
    public void A_save_interrupted_at_any_point_leaves_the_old_or_the_new_file(Kind kind)
    {
        var (path, save, load) = Open(kind);
        // All four kinds write their draft under this name; a kind with another name would pass
        // the loop below without being tested.
        var draft = path + ".new";
        save("new");
        var complete = File.ReadAllBytes(path);
        save("old");

        // Before the first byte: a folder in the draft's place stops the save there.
        Directory.CreateDirectory(draft);
        _host.AllowErrors("write to cache");
        // Whether the save throws or logs its failure differs by kind and does not matter here, so
        // the exception is dropped and only the loaded text counts.
        Record.Exception(() => save("new"));
        Directory.Delete(draft);
        Assert.Equal("old", load());

        // The upper bound is included: even a draft that is complete but has not replaced the file
        // must be ignored.
        for (var written = 0; written <= complete.Length; written++)
        {
            File.WriteAllBytes(draft, complete[..written]);
            Assert.Equal("old", load());
        }

        // The leftover is longer than the next save, so a draft that was overwritten without being
        // cut would carry the tail into the file.
        File.WriteAllBytes(draft, [.. complete, .. "what a longer save left"u8]);
        save("new");
        Assert.Equal("new", load());
        Assert.False(File.Exists(draft));
    }

    private (string Path, Action<string> Save, Func<string?> Load) Open(Kind kind)
    {
        var path = Path.Combine(Application.DataFolder, "file");
        var games = new StandardSaveDataProcessor();
        var downloads = _host.Add(new TextureCache());
        // Settings are opened anew for each call, so that the text comes from disk and not from
        // memory.
        return kind switch
        {
            Kind.SaveGame => ($"{Application.DataFolder}/savegame/key.json", SaveGame, () => games.LoadSaveData("key", false)),
            Kind.Settings => (path, text => new StoredSettings(path).Set("key", text), () => new StoredSettings(path).GetString("key")),
            Kind.DownloadCache => (downloads.GetCachedFile("key"), SaveDownload, () => File.ReadAllText(downloads.GetCachedFile("key"))),
            _ => (path, SaveArchive, LoadArchive),
        };

        void SaveGame(string text)
        {
            games.WriteSaveData("key", text, false);
            // The test reads the file directly after the save, so the write must be finished on
            // return.
            games.Flush();
        }

        void SaveDownload(string text) => downloads.AddToCache("key", System.Text.Encoding.UTF8.GetBytes(text), null, overwrite: true);

        void SaveArchive(string text)
        {
            using var files = ZipFileProvider.FromPath(path);
            files.GetFile("key").WriteText(text);
        }

        string LoadArchive()
        {
            // Reads from a copy in memory, so loading holds no handle on the path that the next
            // save replaces.
            using var files = ZipFileProvider.FromArchive(new(new MemoryStream(File.ReadAllBytes(path))));
            return files.GetFile("key").ReadText();
        }
    }
}
