using System.Text.RegularExpressions;

namespace Fernhollow.Server.Tests.Runner;

/// <summary>What happens in a test, in words: above all what each call changes. It is the same in every run, so it can be kept.</summary>
public static partial class Story
{
    private static readonly List<string> s_ids = [], s_secrets = [];
    private static readonly HashSet<string> s_shown = [];
    private static List<string>? s_lines;
    private static List<string> s_last = [];
    private static int s_times;

    /// <summary>Whether anybody listens.</summary>
    public static bool IsTold => s_lines is not null;

    /// <summary>Begins the story of the next test, which fills the list as it goes.</summary>
    public static List<string> Begin(bool isTold)
    {
        s_ids.Clear();
        s_secrets.Clear();
        s_shown.Clear();
        s_last = [];
        List<string> lines = [];
        s_lines = isTold ? lines : null;
        return lines;
    }

    /// <summary>Tells something that happened. What happens again right after it is only counted.</summary>
    public static void Tell(params IEnumerable<string> lines)
    {
        List<string> entry = [.. lines.Select(Lasting)];
        s_times = entry is not [] && entry.SequenceEqual(s_last) ? s_times + 1 : 1;
        s_last = entry;
        if (s_times > 2)
        {
            s_lines?.RemoveAt(s_lines.Count - 1);
        }

        s_lines?.AddRange(s_times > 1 ? [$"  {s_times} times"] : entry);
    }

    /// <summary>Leaves out what has been told so far: the way in which all tests of a class begin.</summary>
    public static void SkipBeginning()
    {
        s_last = [];
        s_lines?.Clear();
    }

    /// <summary>Takes a picture as known, so that only what differs from it is told later.</summary>
    public static void Know(IEnumerable<string> picture) => FirstTold(Indented(picture));

    /// <summary>Tells what a picture shows that the test has not shown before.</summary>
    public static void Show(string name, IEnumerable<string> picture)
    {
        if (FirstTold(Indented(picture)) is [_, ..] news)
        {
            Tell(news.Prepend($"[{name}]"));
        }
    }

    private static IEnumerable<string> Indented(IEnumerable<string> picture) => picture.Select(line => $"  {line}");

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
