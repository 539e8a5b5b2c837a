using System.Text;
using Fernhollow.Foundation.Helpers;

namespace Fernhollow.Foundation.Serialization;

/// <summary>Keeps each save text in a file of the "savegame" folder, and copies of that folder in its sub-folders.</summary>
public sealed class StandardSaveDataProcessor : ISaveDataProcessor
{
    private const string Extension = ".json";
    private const string Backup = "_bak";

    private readonly Dictionary<string, byte[]> _buffer = [];
    private readonly string _folder = Path.Combine(Application.DataFolder, "savegame");

    private string Folder => Directory.CreateDirectory(_folder).FullName;

    public string? LoadSaveData(string key, bool isPlayerData)
    {
        var path = Entry(key + Extension);
        if (!File.Exists(path) && File.Exists(path + Backup))
        {
            File.Move(path + Backup, path);
        }

        return File.Exists(path) ? File.ReadAllText(path) : null;
    }

    public void WriteSaveData(string key, string content, bool isPlayerData) => _buffer[key] = Encoding.UTF8.GetBytes(content);

    public void Flush()
    {
        // What cannot be written now is tried again with the next save.
        foreach (var (key, content) in _buffer.ToList())
        {
            if (SpareFile.TryUse(() => AtomicFile.Write(Entry(key + Extension), content)))
            {
                _buffer.Remove(key);
            }
        }
    }

    public bool DeleteSaveData(string key)
    {
        var file = new FileInfo(Entry(key + Extension));
        var existed = file.Exists;
        file.Delete();
        return existed;
    }

    public bool DeleteAllData()
    {
        Array.ForEach(Directory.GetFiles(Folder, $"*{Extension}*"), File.Delete);
        return true;
    }

    /// <summary>Sets a copy of the files aside, for as long as a save replaces them. If that fails, the save goes on without.</summary>
    /// <remarks>Plain copies will do: for any better, each autosave would wait for the disk.</remarks>
    public void StoreBackup() => SpareFile.TryUse(() =>
    {
        DeleteBackup();
        var backup = Directory.CreateDirectory(Entry(Backup)).FullName;
        foreach (var file in Directory.GetFiles(Folder))
        {
            File.Copy(file, Path.Combine(backup, Path.GetFileName(file)), overwrite: true);
        }
    });

    /// <summary>Brings the copies back. A file without one stays: it may be all that there is.</summary>
    public void ReStoreBackup()
    {
        if (Directory.Exists(Entry(Backup)))
        {
            Replace(Entry(Backup), Folder);
        }
    }

    public void DeleteBackup()
    {
        if (Directory.Exists(Entry(Backup)))
        {
            SpareFile.TryUse(() => Array.ForEach(Directory.GetFiles(Entry(Backup)), File.Delete));
        }
    }

    public void SaveTo(string slotName) => Mirror(Folder, Directory.CreateDirectory(Entry(slotName)).FullName);

    public bool LoadFrom(string slotName)
    {
        var exists = Directory.Exists(Entry(slotName));
        if (exists)
        {
            Mirror(Entry(slotName), Folder);
        }

        return exists;
    }

    // Replacing first and deleting afterwards means that no file is missing at any moment.
    private static void Mirror(string source, string target)
    {
        Replace(source, target);
        foreach (var file in Directory.GetFiles(target).Where(file => !File.Exists(Path.Combine(source, Path.GetFileName(file)))))
        {
            File.Delete(file);
        }
    }

    private static void Replace(string source, string target)
    {
        foreach (var file in Directory.GetFiles(source))
        {
            AtomicFile.Write(Path.Combine(target, Path.GetFileName(file)), File.ReadAllBytes(file));
        }
    }

    private string Entry(string name) => name is "" or "." or ".." || name.AsSpan().ContainsAny('/', '\\', ':')
        ? throw new ArgumentException($"\"{name}\" is not a name inside the save folder.", nameof(name))
        : Path.Combine(Folder, name);
}
