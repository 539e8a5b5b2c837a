/*
 * Reads or writes a whole IFile as one string; each call opens its own stream and disposes it, so
 * writes are flushed before returning.
 */
using Fernhollow.Foundation.Files;

namespace Fernhollow.Foundation.Tests.Files;

internal static class FileTestExtensions
{
    extension(IFile file)
    {
        public string ReadText()
        {
            using var reader = new StreamReader(file.OpenRead());
            return reader.ReadToEnd();
        }

        public void WriteText(string text, AccessMode mode = AccessMode.WriteTruncate)
        {
            using var writer = new StreamWriter(file.Open(mode));
            writer.Write(text);
        }
    }
}
