namespace Fernhollow.Foundation.Services.PlayerData;

/// <summary>Ends a subscription to a player value when disposed.</summary>
public sealed class NotifySubscriptionHandle<T>(INotifyPlayerDataProvider<T> provider, Action<T> callback) : IDisposable
    where T : IPlayerData
{
    private bool _disposed;

    public void Dispose()
    {
        if (_disposed)
        {
            return;
        }

        _disposed = true;
        provider.ValueChanged -= callback;
    }
}
