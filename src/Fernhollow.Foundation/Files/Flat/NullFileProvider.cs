/*
 * Answers each path with a file that claims to be readable and writable, so the checks in
 * FileExtensions let it through, although it never exists. Directories still grow in the base
 * class as files are asked for.
 */
namespace Fernhollow.Foundation.Files.Flat;

/// <summary>A provider whose files never exist, read as empty and drop what is written.</summary>
public sealed class NullFileProvider : NoDirectoryFileProvider
{
    public static NullFileProvider Instance { get; } = new();

    public override bool IsReadOnly => false;

    public override IFile GetFile(string path) => new File(this, path);

    public override void Dispose()
    {
    }

    private sealed class File(NullFileProvider host, string path) : NoDirectoryFile(host, path)
    {
        public override bool Exists => false;

        public override long Length => 0;

        public override bool CanRead => true;

        public override bool CanWrite => true;

        /// <summary>
        /// Stream.Null ignores the mode and being closed, so one shared stream serves all callers.
        /// </summary>
        public override Stream Open(AccessMode mode) => Stream.Null;

        public override void Create() => Assertions.EntryCreate(this);

        public override void Delete() => Assertions.EntryDelete(this);
    }
}
