namespace Fernhollow.Foundation.Services.PlayerData;

/// <summary>A service that knows one fact about the player.</summary>
public interface IPlayerDataProvider<out T> : IService where T : IPlayerData
{
    T Value { get; }
}

/// <summary>A provider that also tells when its fact changes.</summary>
public interface INotifyPlayerDataProvider<out T> : IPlayerDataProvider<T> where T : IPlayerData
{
    event Action<T> ValueChanged;
}
