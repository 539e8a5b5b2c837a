/*
 * Splits names textually and opens files by access mode. The Open methods check CanRead or
 * CanWrite first, so a refused file throws ArgumentException before its own Open is reached.
 */
namespace Fernhollow.Foundation.Files;

/// <summary>The parts of a file's name, and opening and copying files.</summary>
public static class FileExtensions
{
    extension(IFile file)
    {
        public string GetFilename() => FilepathUtility.LastSegment(file.Path);

        // Gives only the last extension, with its dot: "a.tar.gz" yields ".gz", and the name
        // without it is "a.tar".
        public string GetExtensions() => Path.GetExtension(file.GetFilename());

        public string GetFilenameWithoutExtensions() => Path.GetFileNameWithoutExtension(file.GetFilename());

        public Stream OpenRead() => Readable(file).Open(AccessMode.Read);

        public Stream OpenWriteTruncate() => Writeable(file).Open(AccessMode.WriteTruncate);

        public Stream OpenWriteAppend() => Writeable(file).Open(AccessMode.WriteAppend);

        public Stream OpenReadWrite() => Writeable(Readable(file)).Open(AccessMode.ReadWrite);

        public void CopyTo(IFile destination)
        {
            // The source is opened first: if that throws, the destination has not yet been
            // truncated.
            using var input = file.OpenRead();
            using var output = destination.OpenWriteTruncate();
            input.CopyTo(output);
        }
    }

    private static IFile Readable(IFile file) => file.CanRead ? file : throw new ArgumentException("File is not readable", nameof(file));

    private static IFile Writeable(IFile file) => file.CanWrite ? file : throw new ArgumentException("File is not writeable", nameof(file));
}
