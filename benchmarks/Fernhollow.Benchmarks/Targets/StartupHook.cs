using Fernhollow.Benchmarks.Targets;

/// <summary>The runtime calls this, by its name and outside any namespace, in a program started with DOTNET_STARTUP_HOOKS.</summary>
internal static class StartupHook
{
    public static void Initialize() => Probe.Install();
}
