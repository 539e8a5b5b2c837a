namespace Fernhollow.Desktop;

/// <summary>Runs the long pieces of a start, each on a thread of its own: on few cores they would fill the thread pool.</summary>
internal static class Background
{
    public static Task Run(Action work) => Task.Factory.StartNew(work, TaskCreationOptions.LongRunning);

    public static Task<T> Run<T>(Func<T> work) => Task.Factory.StartNew(work, TaskCreationOptions.LongRunning);
}
