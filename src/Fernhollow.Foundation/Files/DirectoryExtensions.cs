/*
 * Finds entries by joining names onto a directory's path and asking its host, and copies through
 * streams, so source and destination may belong to different providers. CopyRecursivelyTo runs
 * CopyTree, which copies the files of one level and calls CopyRecursivelyTo again for each child.
 * Each level pools its failures and reports them only at its end, where the level above catches
 * them in turn.
 */
using Fernhollow.Foundation.Exceptions;

namespace Fernhollow.Foundation.Files;

/// <summary>Finding entries in a directory, and copying directories between any two providers.</summary>
public static class DirectoryExtensions
{
    extension(IDirectory directory)
    {
        public string GetName() => FilepathUtility.LastSegment(directory.Path);

        // A filename that starts with "/" replaces the directory: in "/a", "b.txt" gives
        // "/a/b.txt", but "/b.txt" stays "/b.txt".
        public IFile GetFile(string filename) => directory.Host.GetFile(FilepathUtility.Join(directory.Path, filename));

        public IDirectory GetDirectory(string name) => directory.Host.GetDirectory(FilepathUtility.Join(directory.Path, name));

        /// <summary>Copies every file that can be copied, and then reports those that could not.</summary>
        public void CopyOnlyFilesTo(IDirectory destination)
        {
            if (!directory.Exists)
            {
                return;
            }

            destination.Create();
            var failures = new ExceptionPool("Exceptions occured while copying files");
            // Flat storage also lists files that were only asked for, hence the filter. The list
            // is taken first because copying may add entries to the storage being listed.
            foreach (var file in directory.Files.Where(file => file.Exists).ToList())
            {
                Attempt(ref failures, () => file.CopyTo(destination.GetFile(file.GetFilename())));
            }

            failures.MaybeThrowException();
        }

        /// <summary>Copies the whole tree as far as it can, and then reports what failed.</summary>
        public void CopyRecursivelyTo(IDirectory destination)
        {
            if (!directory.Exists)
            {
                return;
            }

            var failures = new ExceptionPool("Exceptions occured while copying a directory");
            Attempt(ref failures, () => CopyTree(directory, destination));
            failures.MaybeThrowException();
        }
    }

    private static void CopyTree(IDirectory source, IDirectory destination)
    {
        destination.Create();
        var failures = new ExceptionPool();
        // Failed files must not keep the child directories from being copied.
        Attempt(ref failures, () => source.CopyOnlyFilesTo(destination));
        foreach (var child in source.Directories.ToList())
        {
            Attempt(ref failures, () => child.CopyRecursivelyTo(destination.GetDirectory(child.GetName())));
        }

        failures.MaybeThrowException();
    }

    /// <summary>
    /// Turns an exception of one step into an entry of the pool, so that the caller's next step
    /// still runs.
    /// </summary>
    private static void Attempt(ref ExceptionPool failures, Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            failures.Add(exception);
        }
    }
}
