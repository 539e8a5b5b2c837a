/*
 * Compares canonical characters ordinally, so "a\b", "/a/./b" and "/a/b" are one dictionary key,
 * while "/A/b" is another. A path that cannot be canonicalized, such as "a//b", makes the
 * comparison or lookup throw.
 */
using static Fernhollow.Foundation.Files.FilepathUtility;

namespace Fernhollow.Foundation.Files;

/// <summary>Compares virtual paths by their canonical form.</summary>
public sealed class FilepathComparer : IEqualityComparer<string>
{
    public static FilepathComparer Instance { get; } = new();

    public bool Equals(string? x, string? y)
    {
        ArgumentNullException.ThrowIfNull(x);
        ArgumentNullException.ThrowIfNull(y);
        return CanonicalSpan(x, stackalloc char[StackBufferLength]).SequenceEqual(CanonicalSpan(y, stackalloc char[StackBufferLength]));
    }

    public int GetHashCode(string x)
    {
        ArgumentNullException.ThrowIfNull(x);
        return string.GetHashCode(CanonicalSpan(x, stackalloc char[StackBufferLength]));
    }
}
