using System.Text.RegularExpressions;

namespace Fernhollow.Server.Testing.Runner;

/// <summary>What happens in a test, in words: above all what each call changes. It is the same in every run, so it can be kept.</summary>
public static partial class Story
{
    private static readonly List<string> s_ids = [], s_secrets = [];
    private static readonly HashSet<string> s_shown = [];
    private static List<string>? s_lines;

    /// <summary>Whether anybody listens.</summary>
    public static bool IsTold => s_lines is not null;

    /// <summary>Begins the story of the next test, which fills the list as it goes.</summary>
    public static List<string> Begin(bool isTold)
    {
        s_ids.Clear();
        s_secrets.Clear();
        s_shown.Clear();
        List<string> lines = [];
        s_lines = isTold ? lines : null;
        return lines;
    }

    public static void Tell(params IEnumerable<string> lines) => s_lines?.AddRange(lines.Select(Lasting));

    /// <summary>Tells what a picture shows that the test has not shown before.</summary>
    public static void Show(string name, IEnumerable<string> picture)
    {
        if (FirstTold(picture.Select(line => $"  {line}")) is [_, ..] news)
        {
            Tell(news.Prepend($"[{name}]"));
        }
    }

    private static List<string> FirstTold(params IEnumerable<string> lines) => [.. lines.Select(Lasting).Where(s_shown.Add)];

    /// <summary>Leaves out a text that chance writes anew in every run.</summary>
    private static void Conceal(string secret) => s_secrets.Add(secret);

    /// <summary>The line without what differs from run to run, and without the last part of a time, which animations change.</summary>
    private static string Lasting(string line)
    {
        s_secrets.ForEach(secret => line = line.Replace(secret, "(secret)", StringComparison.OrdinalIgnoreCase));
        return Countdown().Replace(Numbered(line), "$1").TrimEnd();
    }

    /// <summary>Has the ids numbered as they come.</summary>
    private static string Numbered(string line)
    {
        s_ids.AddRange(Id().Matches(line).Select(id => id.Value).Distinct().Except(s_ids));
        return Id().Replace(line, id => $"#{s_ids.IndexOf(id.Value) + 1}");
    }

    [GeneratedRegex("[0-9a-f]{24}")]
    private static partial Regex Id();

    [GeneratedRegex(@"(\d+[dhm]) \d+[hms]\b(?! \d)")]
    private static partial Regex Countdown();
}
