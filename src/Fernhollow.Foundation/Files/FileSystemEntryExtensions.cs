namespace Fernhollow.Foundation.Files;

/// <summary>Names entries for logs and the debugger.</summary>
public static class FileSystemEntryExtensions
{
    public static string GetDebugName(this IFileSystemEntry entry) => $"{entry.Host.GetType().Name}:{entry.Path}";
}
