namespace Fernhollow.Desktop.Installation;

/// <summary>The folder of all that an installation stores, held by one running game at a time.</summary>
internal sealed class Profile(string folder, FileStream heldLock) : IDisposable
{
    public string Folder { get; } = folder;

    public static Profile Open(string folder)
    {
        folder = Path.GetFullPath(folder);
        var lockPath = Path.Combine(folder, "lock");
        try
        {
            Directory.CreateDirectory(folder);

            // The system lets go of the lock when the process ends, so a crash leaves no stale one.
            return new Profile(folder, new FileStream(lockPath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartException(IsHeld(lockPath)
                ? $"it is already running with the profile {folder}. Close it, or choose another with --profile."
                : Unusable(folder, error));
        }
    }

    /// <summary>Reads the profile. Another program may hold a file whose loss would cost the player the garden.</summary>
    public T Use<T>(Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartException(Unusable(Folder, error));
        }
    }

    public void Dispose() => heldLock.Dispose();

    // Whoever holds the file lets nobody read it. A drive that takes no changes does.
    private static bool IsHeld(string lockPath)
    {
        try
        {
            File.OpenRead(lockPath).Dispose();
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error is IOException && File.Exists(lockPath);
        }
    }

    private static string Unusable(string folder, Exception error) => $"the profile {folder} cannot be used. {error.Message}";
}
