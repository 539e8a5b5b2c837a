namespace Fernhollow.Foundation.Files;

/// <summary>Brings virtual paths into their canonical form: rooted, with forward slashes, and without "." or ".." segments.</summary>
public static class FilepathUtility
{
    internal const string Root = "/";

    /// <summary>A path of up to this many characters is canonicalized on the stack.</summary>
    internal const int StackBufferLength = 512;

    private const string Separators = "/\\";

    public static bool IsDirectorySeparator(char c) => c is '/' or '\\';

    /// <summary>A quick estimate. It overlooks empty segments, so it must not decide whether a path is safe.</summary>
    public static bool IsCanonical(string str)
    {
        ArgumentException.ThrowIfNullOrEmpty(str);
        return str[0] == '/' && (str.Length == 1 || str[^1] != '/') && !str.AsSpan().ContainsAny('.', '\\');
    }

    public static string Canonicalize(string str)
    {
        ArgumentNullException.ThrowIfNull(str);
        var canonical = CanonicalSpan(str, stackalloc char[StackBufferLength]);
        return canonical.SequenceEqual(str) ? str : new string(canonical);
    }

    /// <summary>Writes the canonical form into a buffer at least one character longer than the path, and answers its length.</summary>
    public static int Canonicalize(string str, Span<char> result)
    {
        ArgumentNullException.ThrowIfNull(str);
        ArgumentOutOfRangeException.ThrowIfLessThan(result.Length, str.Length + 1);

        var rest = str.AsSpan(str.Length > 0 && IsDirectorySeparator(str[0]) ? 1 : 0);
        var length = 0;
        while (!rest.IsEmpty)
        {
            var end = rest.IndexOfAny(Separators);
            length = Append(end < 0 ? rest : rest[..end], result, length);
            rest = end < 0 ? [] : rest[(end + 1)..];
        }

        result[0] = '/';
        return Math.Max(length, 1);
    }

    internal static ReadOnlySpan<char> CanonicalSpan(string path, Span<char> scratch)
    {
        var buffer = path.Length < scratch.Length ? scratch : new char[path.Length + 1];
        return buffer[..Canonicalize(path, buffer)];
    }

    /// <summary>The canonical path of the directory that holds the path; the root for the root itself.</summary>
    internal static string Parent(string path)
    {
        var canonical = Canonicalize(path);
        return canonical[..Math.Max(canonical.LastIndexOf('/'), 1)];
    }

    internal static string LastSegment(string path) => path[(path.AsSpan().LastIndexOfAny(Separators) + 1)..];

    internal static string Join(string directory, string name) =>
        name.StartsWith('/') ? name : directory.EndsWith('/') ? directory + name : $"{directory}/{name}";

    private static int Append(ReadOnlySpan<char> segment, Span<char> result, int length)
    {
        switch (segment)
        {
            case "":
                throw new ArgumentException("Path contained an empty path segment");
            case ".":
                return length;
            case "..":
                return length > 0
                    ? result[..length].LastIndexOf('/')
                    : throw new ArgumentException("Path attempted to backtrack out of root directory");
            default:
                result[length] = '/';
                segment.CopyTo(result[(length + 1)..]);
                return length + 1 + segment.Length;
        }
    }
}
