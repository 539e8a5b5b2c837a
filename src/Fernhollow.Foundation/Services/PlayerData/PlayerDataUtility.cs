using System.Diagnostics.CodeAnalysis;

namespace Fernhollow.Foundation.Services.PlayerData;

/// <summary>Reads facts about the player from whichever registered service provides them.</summary>
public static class PlayerDataUtility
{
    public static T GetRequiredData<T>() where T : struct, IPlayerData =>
        TryGetData(out T value) ? value : throw new Exception($"Failed to find player data provider service for {typeof(T).Name}");

    public static bool TryGetData<T>(out T value) where T : struct, IPlayerData
    {
        var provider = ServiceManager.Find<IPlayerDataProvider<T>>();
        value = provider?.Value ?? default;
        return provider is not null;
    }

    /// <summary>Subscribes for as long as the provider lives.</summary>
    public static bool TrySubscribeNotification<T>(Action<T> callback, bool immediateInvoke) where T : struct, IPlayerData =>
        TrySubscribeNotification(callback, out _, immediateInvoke);

    public static bool TrySubscribeNotification<T>(
        Action<T> callback, [NotNullWhen(true)] out NotifySubscriptionHandle<T>? subscriptionHandle, bool immediateInvoke)
        where T : struct, IPlayerData
    {
        ArgumentNullException.ThrowIfNull(callback);
        subscriptionHandle = null;
        if (ServiceManager.Find<INotifyPlayerDataProvider<T>>() is not { } provider)
        {
            return false;
        }

        provider.ValueChanged += callback;
        if (immediateInvoke)
        {
            callback(provider.Value);
        }

        subscriptionHandle = new NotifySubscriptionHandle<T>(provider, callback);
        return true;
    }
}
