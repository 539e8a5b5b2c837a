/*
 * Chooses by the first argument between the report on targets and the BenchmarkDotNet runner,
 * which gets the arguments unchanged.
 */
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.NoEmit;
using Fernhollow.Benchmarks.Targets;

namespace Fernhollow.Benchmarks;

internal static class Program
{
    private static void Main(string[] args)
    {
        // "targets a b" leaves a and b in chosen, and "targets" alone leaves it empty.
        if (args is ["targets", .. var chosen])
        {
            Report.Print(chosen);
            return;
        }

        // In process, because the benchmarks read the content folder beside this program.
        BenchmarkSwitcher
            .FromAssembly(typeof(Program).Assembly)
            .Run(args, DefaultConfig.Instance.AddJob(Job.Default.WithToolchain(InProcessNoEmitToolchain.Instance)));
    }
}
