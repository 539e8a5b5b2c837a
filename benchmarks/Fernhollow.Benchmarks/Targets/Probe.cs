using System.Runtime.Loader;
using System.Text.Json;
using Fernhollow.Engine.Device;
using Fernhollow.Engine.Scenes;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Garden;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>Sits in the scene of the unchanged program and tells a <see cref="WatchedProgram"/> what happens there.</summary>
internal sealed class Probe : Node
{
    public const string FirstFrame = "first frame", GardenLoaded = "garden loaded", Toured = "toured", Round = "round";
    public const string Minimised = "minimised", DrawnWhileMinimised = "drawn while minimised";

    /// <summary>Set to one of the following, it sends the game on a tour once it has loaded.</summary>
    public const string TourVariable = "MEASURE_TOUR";
    public const string AllScreens = "screens", Rounds = "rounds";

    private int _drawnWhileMinimised;

    public static void Install() => Log.Written += entry =>
    {
        // The program logs this once its first frame, the loading screen, is in the window.
        if (entry.Message.Contains(" draws with ", StringComparison.Ordinal))
        {
            Console.WriteLine(FirstFrame);
            GameHost.Current.Root.Add(new Probe { KeepAcrossScenes = true });
        }
        else if (entry.Type is LogType.Error or LogType.Exception)
        {
            Console.Error.WriteLine($"{entry.Message}\n{entry.StackTrace}");
        }
    };

    protected override void OnStart() => StartRoutine(Watch());

    protected override void OnApplicationQuit() => Console.WriteLine($"{DrawnWhileMinimised} {_drawnWhileMinimised}");

    private IEnumerator<Wait> Watch()
    {
        var host = GameHost.Current;
        yield return Wait.Until(() => GardenManager.Instance.AreFieldsInPlay);
        yield return Wait.Frame;
        Console.WriteLine(GardenLoaded);
        var choice = Environment.GetEnvironmentVariable(TourVariable);
        if (choice is not (AllScreens or Rounds))
        {
            yield break;
        }

        // The tour's stops come from the journeys, which lie beside this assembly and not beside the program.
        var folder = System.IO.Path.GetDirectoryName(typeof(Probe).Assembly.Location)!;
        AssemblyLoadContext.Default.Resolving += (context, name) =>
            System.IO.Path.Combine(folder, $"{name.Name}.dll") is var path && File.Exists(path)
                ? context.LoadFromAssemblyPath(path)
                : null;
        yield return Wait.Until(LoadingManager.Instance.GetIsFinishedLoading);
        if (choice is Rounds)
        {
            yield return Wait.For(ScreenTour.GoRound(round => Console.WriteLine($"{Round} {round}")));
        }

        yield return Wait.For(ScreenTour.Run(tour => Console.WriteLine($"{Toured} {JsonSerializer.Serialize(tour)}")));
        yield return Wait.Until(() => host.IsPaused);
        Console.WriteLine(Minimised);
        while (true)
        {
            // Only drawing clears the flag.
            host.NeedsDraw = true;
            yield return Wait.Frame;
            _drawnWhileMinimised += host.NeedsDraw ? 0 : 1;
        }
    }
}
