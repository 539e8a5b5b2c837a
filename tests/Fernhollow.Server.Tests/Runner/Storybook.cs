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
    public static readonly string Folder =
        typeof(Storybook).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(note => note.Key == "Folder").Value!;

    private static readonly Lock s_files = new();

    /// <summary>What happened otherwise than it is told, if anything did.</summary>
    public static string? Difference(IXunitTestCase journey, List<string> story)
    {
        var type = journey.TestMethod.TestClass.Class;
        var file = Path.Combine([Folder, .. type.Name[(typeof(Storybook).Assembly.GetName().Name!.Length + 1)..].Split('.')]) + ".txt";
        var title = journey.DisplayName[(type.Name.Length + 1)..];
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
            Write(file, kept, [.. type.GetMethods(includePrivateMethods: false).Select(method => method.Name)]);
            return null;
        }

        var lines = Without(told, story).Select(line => $"- {line}").Concat(Without(story, told).Select(line => $"+ {line}"));
        return $"This is not what {file} tells. If it is meant, run the test with STORIES=renew.\n"
            + string.Join('\n', lines.DefaultIfEmpty("The same lines come in another order.").Take(MostLinesShown));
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

    private static void Write(string file, SortedDictionary<string, List<string>> stories, HashSet<string> journeys)
    {
        var lines = stories
            .Where(story => story.Value is not [] && journeys.Contains(story.Key.Split('(')[0]))
            .SelectMany(story => story.Value.Prepend(Heading + story.Key))
            .ToList();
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
