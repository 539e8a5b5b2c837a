namespace Fernhollow.Engine.Device;

/// <summary>Something to tell a player who is looking elsewhere, and when.</summary>
public sealed record LocalNotification(string Title, string Body, DateTime DeliveryTime);

/// <summary>Notifications that wait for their time. They go by the wall clock, since a paused game's own stands still.</summary>
public sealed class LocalNotifications : Component, IUpdate
{
    private readonly List<LocalNotification> _scheduled = [];
    private bool _isShowing;

    public IReadOnlyList<LocalNotification> Scheduled => _scheduled;

    private static IPlatform Platform => GameHost.Current.Options.Platform;

    public void Schedule(LocalNotification notification)
    {
        _scheduled.Add(notification);
        _scheduled.Sort(static (a, b) => a.DeliveryTime.CompareTo(b.DeliveryTime));
    }

    /// <summary>Drops what waits, and takes down what is shown.</summary>
    public void CancelAll()
    {
        _scheduled.Clear();
        if (_isShowing)
        {
            _isShowing = false;
            Platform.ShowNotification(null);
        }
    }

    protected override void OnCreate() => WhenDestroyed(CancelAll);

    void IUpdate.Update()
    {
        while (_scheduled is [var next, ..] && next.DeliveryTime <= Time.UtcNow)
        {
            _scheduled.RemoveAt(0);
            _isShowing = true;
            Platform.ShowNotification(next);
        }
    }
}
