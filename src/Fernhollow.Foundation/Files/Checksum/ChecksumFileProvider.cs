/*
 * Adds a digest to files by wrapping the streams of another provider, while paths, existence and
 * deletion pass straight through. Each directory or file handed out is wrapped again with the same
 * host, so moving to parents or children never leaves the checked view. File.Open chooses the
 * checksum stream for the mode, using the algorithm and digest length that the constructor fixed.
 */
using System.Diagnostics;
using System.Security.Cryptography;
using Fernhollow.Foundation.Cryptography;
using Fernhollow.Foundation.Files.Debugging;

namespace Fernhollow.Foundation.Files.Checksum;

/// <summary>Wraps a provider so that every file ends in a digest of its contents, which reading verifies.</summary>
[DebuggerTypeProxy(typeof(FileProviderDebuggerProxy))]
public sealed class ChecksumFileProvider : IFileProvider
{
    private readonly IFileProvider _inner;
    private readonly string _algorithm;
    private readonly int _hashSize;

    public ChecksumFileProvider(IFileProvider inner, string algorithm)
    {
        // Created only to learn the digest length, such as 32 bytes for SHA256; an unknown
        // algorithm name fails here and not at the first file.
        using var hash = IncrementalHash.CreateHash(new HashAlgorithmName(algorithm));
        _inner = inner;
        _algorithm = algorithm;
        _hashSize = hash.HashLengthInBytes;
        RootDirectory = new Directory(this, inner.RootDirectory);
    }

    public bool IsReadOnly => _inner.IsReadOnly;

    public IDirectory RootDirectory { get; }

    public IFile GetFile(string path) => new File(this, _inner.GetFile(path));

    public IDirectory GetDirectory(string path) => new Directory(this, _inner.GetDirectory(path));

    /// <summary>
    /// The wrapped provider is owned by this one and must not be used after this call.
    /// </summary>
    public void Dispose() => _inner.Dispose();

    private sealed class Directory(ChecksumFileProvider host, IDirectory directory) : IDirectory
    {
        public IFileProvider Host => host;

        public IDirectory? ContainingDirectory => directory.ContainingDirectory is { } parent ? new Directory(host, parent) : null;

        public string Path => directory.Path;

        public bool Exists => directory.Exists;

        public IEnumerable<IDirectory> Directories => directory.Directories.Select(child => new Directory(host, child));

        public IEnumerable<IFile> Files => directory.Files.Select(file => new File(host, file));

        public void Create() => directory.Create();

        public void Delete() => directory.Delete();

        public void Delete(bool recursive) => directory.Delete(recursive);
    }

    private sealed class File(ChecksumFileProvider host, IFile file) : IFile
    {
        public IFileProvider Host => host;

        public IDirectory ContainingDirectory => new Directory(host, file.ContainingDirectory);

        public string Path => file.Path;

        public bool Exists => file.Exists;

        /// <summary>
        /// Callers see the payload without its digest: with SHA256, 100 bytes on disk give 68. A
        /// file that is still empty has no digest, and Max keeps its length at 0 instead of -32.
        /// </summary>
        public long Length => Math.Max(file.Length - host._hashSize, 0);

        public bool CanRead => file.CanRead;

        public bool CanWrite => file.CanWrite;

        public void Create() => file.Create();

        public void Delete() => file.Delete();

        public Stream Open(AccessMode mode) => mode switch
        {
            AccessMode.Read => ChecksumStream.Read(file.Open(mode), host._algorithm),
            AccessMode.WriteTruncate => ChecksumStream.Write(file.Open(mode), host._algorithm),
            AccessMode.WriteAppend => OpenAtEnd(),
            AccessMode.ReadWrite => throw new NotSupportedException("Cannot create read-write checksum stream"),
            _ => throw new ArgumentOutOfRangeException(nameof(mode), mode, null),
        };

        // One digest covers the whole payload, so what is there already has to pass through the hash again.
        private Stream OpenAtEnd()
        {
            using var payload = new MemoryStream();
            // An empty file has no digest to verify, so it is not opened for reading.
            if (file.Length > 0)
            {
                // The input closes at the end of this block, before the same file is opened for
                // writing. An error in reading or closing it is thrown while the old contents are
                // still untouched.
                using var input = Open(AccessMode.Read);
                input.CopyTo(payload);
            }

            // Appending rewrites the file: the old payload, held wholly in memory, goes first
            // through the new hash. The caller continues at its end and must close the stream.
            var output = Open(AccessMode.WriteTruncate);
            payload.WriteTo(output);
            return output;
        }
    }
}
