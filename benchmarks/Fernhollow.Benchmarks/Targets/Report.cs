/*
 * Runs the chosen groups of targets and prints a table row for each Result as soon as it is
 * yielded. The groups are lazy sequences joined by SelectMany, so one group is enumerated to its
 * end, clean-up included, before the next begins.
 */
namespace Fernhollow.Benchmarks.Targets;

/// <summary>One target: what was measured, and the figure that must not pass the limit.</summary>
internal sealed record Result(string What, string Measured, double Figure, double Limit, string Unit)
{
    public static Result Ratio(string what, double milliseconds, double yardstick, double limit) =>
        new(what, $"{milliseconds:0.###} ms against {yardstick:0.###} ms", milliseconds / yardstick, limit, "×");

    /// <summary>
    /// The limit itself still counts as met, which lets a limit of 0 work. The comparison uses the
    /// unrounded figure: 1.151 against 1.15 prints as 1.15 and is missed.
    /// </summary>
    public override string ToString() =>
        $"| {What} | {Measured} | {Figure:0.##} {Unit} | {Limit} {Unit} | {(Figure <= Limit ? "met" : "MISSED")} |";
}

/// <summary>Measures the project's targets and prints them as a table.</summary>
internal static class Report
{
    private const string LoadFile = "/proc/loadavg";

    /// <summary>
    /// Groups run in this order, whatever the order of the chosen names.
    /// </summary>
    private static readonly (string Name, Func<IEnumerable<Result>> Measure)[] s_groups =
    [
        ("engine", HeadlessTargets.Engine), ("server", HeadlessTargets.Server), ("list", HeadlessTargets.List),
        ("bystander", BystanderTargets.Measure), ("race", RaceTargets.Measure), ("town", TownTargets.Measure),
        ("park", ParkTargets.Measure), ("choir", HeadlessTargets.Choir),
        ("crowd", CrowdTargets.Measure), ("garden", HeadlessTargets.Garden), ("start", WindowTargets.Start), ("window", WindowTargets.Running),
        ("rounds", WindowTargets.GoingRound),
    ];

    public static void Print(string[] chosen)
    {
        Console.WriteLine("| what | measured | figure | at most | |\n|---|---|---|---|---|");
        // With no names given every group runs. A name that matches no group is passed over
        // silently.
        foreach (var result in s_groups.Where(group => chosen is [] || chosen.Contains(group.Name)).SelectMany(group => group.Measure()))
        {
            Console.WriteLine(result);
        }

        // The first field is the load average of the last minute. Where the system has no such
        // file, the load is given as unknown.
        var load = File.Exists(LoadFile) ? File.ReadAllText(LoadFile).Split(' ')[0] : "unknown";
        Console.WriteLine($"\n{Environment.ProcessorCount} cores, load {load}.");
    }
}
