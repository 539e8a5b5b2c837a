namespace Fernhollow.Desktop;

/// <summary>Runs the game's first frames, unseen, on a thread of their own while the main thread opens the window.</summary>
/// <remarks>Until <see cref="TakeOver"/> no other thread may touch the host, and the game gets no input and is not drawn.</remarks>
internal sealed class HeadStart : IDisposable
{
    private static readonly TimeSpan s_frameTime = TimeSpan.FromMilliseconds(1);

    private readonly ManualResetEventSlim _isOver = new();
    private readonly Task<GameHost> _running;

    /// <param name="start">Makes the host and starts the game in it.</param>
    public HeadStart(Func<GameHost> start) => _running = Background.Run(() => Run(start()));

    /// <summary>Waits for the frame under way, and makes the host the calling thread's.</summary>
    public GameHost TakeOver()
    {
        _isOver.Set();
        var host = _running.GetAwaiter().GetResult();
        host.MoveToThisThread();
        return host;
    }

    /// <summary>Ends the host too, whether or not it was taken over.</summary>
    public void Dispose()
    {
        // A failed start is for TakeOver to report.
        _isOver.Set();
        Task.WaitAny(_running);
        if (_running.IsCompletedSuccessfully)
        {
            TakeOver().Dispose();
        }

        _isOver.Dispose();
    }

    private GameHost Run(GameHost host)
    {
        do
        {
            host.Tick();
        }
        while (!_isOver.Wait(s_frameTime));

        return host;
    }
}
