/*
 * Checks that canonicalization and the path comparer agree on which spellings name one path, and
 * that a warmed-up lookup allocates nothing.
 */
using Fernhollow.Foundation.Files;

namespace Fernhollow.Foundation.Tests.Files;

public class FilepathTests
{
    [Theory]
    [InlineData("", "/")]
    [InlineData("/.", "/")]
    [InlineData("a\\b", "/a/b")]
    [InlineData("/a/b/", "/a/b")]
    [InlineData("/a/./b/../c", "/a/c")]
    [InlineData("/a/bb/./..", "/a")]
    [InlineData("/a/b/../..", "/")]
    [InlineData("/a/..b/c.json", "/a/..b/c.json")]
    public void Every_spelling_of_a_path_is_the_same_path(string path, string canonical)
    {
        Assert.Equal(canonical, FilepathUtility.Canonicalize(path));
        Assert.Contains(path, new HashSet<string>([canonical], FilepathComparer.Instance));
        // For a\b this compares /a/bX with /a/bx, so letter case must count.
        Assert.False(FilepathComparer.Instance.Equals(path + "X", canonical + "x"));
    }

    [Fact]
    public void Comparing_paths_allocates_nothing()
    {
        var paths = new HashSet<string>(["/a/b"], FilepathComparer.Instance);
        // The first lookup absorbs one-time costs, such as static set-up, before the measuring
        // starts.
        paths.Contains("a\\b");

        var before = GC.GetAllocatedBytesForCurrentThread();
        paths.Contains("a/./b/");
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
