using Xunit.Runner.InProc.SystemConsole;

namespace Fernhollow.Server.Testing.Runner;

/// <summary>What a test project runs as a program: all its tests, or those that another process of it deals out.</summary>
public static class TestProgram
{
    internal const string WorkerOption = "--worker";

    public static async Task<int> Run(string[] args)
    {
        if (args is not [WorkerOption])
        {
            return await ConsoleRunner.Run(args);
        }

        await WorkerProcess.Work();
        return 0;
    }
}
