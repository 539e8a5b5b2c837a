namespace Fernhollow.Foundation.Files;

/// <summary>The checks that a provider makes before it opens, creates or deletes an entry.</summary>
public static class Assertions
{
    public static void FileOpen(IFile self, AccessMode mode)
    {
        if (mode is AccessMode.Read or AccessMode.ReadWrite && !self.CanRead)
        {
            throw new InvalidOperationException("Attempted to create read stream from file that cannot read");
        }

        if (mode is AccessMode.WriteTruncate or AccessMode.WriteAppend or AccessMode.ReadWrite && !self.CanWrite)
        {
            throw new InvalidOperationException("Attempted to create write stream from file that cannot write");
        }
    }

    public static void EntryCreate(IFileSystemEntry self)
    {
        if (!self.Exists && self.Host.IsReadOnly)
        {
            throw new InvalidOperationException("Attempted to create an entry within a host that's readonly");
        }
    }

    public static void EntryDelete(IFileSystemEntry self)
    {
        if (self.Exists && self.Host.IsReadOnly)
        {
            throw new InvalidOperationException("Attempted to delete an entry within a host that's readonly");
        }
    }
}
