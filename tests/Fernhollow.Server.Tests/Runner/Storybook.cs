using System.Reflection;
using Xunit.Sdk;

namespace Fernhollow.Server.Tests.Runner;

/// <summary>Holds the story that a test tells against the one kept in the file beside its class.</summary>
/// <remarks>With STORIES=renew the file is written anew, and the difference is there to be read before it is committed.</remarks>
internal static class Storybook
{
    private const string Heading = "## ";
    private const int MostLinesShown = 30;

    public static readonly bool IsRenewed = Environment.GetEnvironmentVariable("STORIES") == "renew";

    /// <summary>The folder of the test project, which the build has noted.</summary>
    private static readonly string s_folder =
        typeof(Storybook).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(note => note.Key == "Folder").Value!;

    private static readonly string s_pictures = Path.Combine(s_folder, "Pictures");
    private static readonly Lock s_files = new();

    /// <summary>The small pictures that the tests of this process have asked for.</summary>
    public static HashSet<string> PicturesUsed { get; } = [];

    /// <summary>The file that keeps a small copy of a picture.</summary>
    public static string Picture(string name)
    {
        PicturesUsed.Add(name);
        return Path.Combine(s_pictures, name);
    }

    /// <summary>What happened otherwise than it is told, if anything did.</summary>
    public static string? Difference(IXunitTestCase journey, List<string> story)
    {
        var (file, title) = Place(journey);
        using var turn = s_files.EnterScope();
        var kept = Read(file);
        var told = kept.GetValueOrDefault(title, []);
        if (told.SequenceEqual(story))
        {
            return null;
        }

        if (IsRenewed)
        {
            kept[title] = story;
            Write(file, kept);
            return null;
        }

        var lines = Without(told, story).Select(line => $"- {line}").Concat(Without(story, told).Select(line => $"+ {line}"));
        return (told is []
                ? $"{file} tells nothing of this so far. If the test is new or this is meant, run it with STORIES=renew.\n"
                : $"This is not what {file} tells. If it is meant, run the test with STORIES=renew.\n")
            + string.Join('\n', lines.DefaultIfEmpty("The same lines come in another order.").Take(MostLinesShown));
    }

    /// <summary>Removes the stories of tests that are gone.</summary>
    /// <param name="journeys">All that there are.</param>
    public static void RemoveOtherStories(IEnumerable<IXunitTestCase> journeys)
    {
        var titles = journeys.Select(Place).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(s_folder, "*.txt", SearchOption.AllDirectories).Where(IsStory).ToList())
        {
            var stories = Read(file);
            var gone = stories.Keys.Where(title => !titles.Contains((file, title))).ToList();
            if (gone is not [])
            {
                gone.ForEach(title => stories.Remove(title));
                Write(file, stories);
            }
        }

        static bool IsStory(string file) => File.ReadLines(file).FirstOrDefault()?.StartsWith(Heading, StringComparison.Ordinal) == true;
    }

    /// <summary>Removes the small pictures that no test has asked for.</summary>
    public static void RemoveOtherPictures(HashSet<string> used)
    {
        foreach (var file in Directory.Exists(s_pictures) ? Directory.GetFiles(s_pictures) : [])
        {
            if (!used.Contains(Path.GetFileName(file)))
            {
                File.Delete(file);
            }
        }
    }

    private static (string File, string Title) Place(IXunitTestCase journey)
    {
        var type = journey.TestMethod.TestClass.Class.Name;
        var path = type[(typeof(Storybook).Assembly.GetName().Name!.Length + 1)..].Split('.');
        return (Path.Combine([s_folder, .. path]) + ".txt", journey.DisplayName[(type.Length + 1)..]);
    }

    /// <summary>The lines that the other list lacks, or has fewer times.</summary>
    private static List<string> Without(List<string> lines, List<string> others)
    {
        List<string> left = [.. lines];
        others.ForEach(line => left.Remove(line));
        return left;
    }

    private static SortedDictionary<string, List<string>> Read(string file)
    {
        var stories = new SortedDictionary<string, List<string>>(StringComparer.Ordinal);
        List<string> story = [];
        foreach (var line in File.Exists(file) ? File.ReadLines(file) : [])
        {
            if (line.StartsWith(Heading, StringComparison.Ordinal))
            {
                stories[line[Heading.Length..]] = story = [];
            }
            else
            {
                story.Add(line);
            }
        }

        return stories;
    }

    private static void Write(string file, SortedDictionary<string, List<string>> stories)
    {
        var lines = stories.Where(story => story.Value is not []).SelectMany(story => story.Value.Prepend(Heading + story.Key)).ToList();
        if (lines is [])
        {
            File.Delete(file);
        }
        else
        {
            File.WriteAllText(file, string.Join('\n', lines) + '\n');
        }
    }
}
