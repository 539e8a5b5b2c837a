using System.Collections;

namespace Fernhollow.Foundation.Payment.Configuration;

/// <summary>Where the payment server is, and under which numbers it knows the game.</summary>
public sealed class PaymentConfiguration(int titleId, string url, int gameServerId, string serverCountry = "de")
    : IEnumerable<IConfigurationExtension>
{
    private readonly Dictionary<Type, IConfigurationExtension> _extensions = [];

    public PaymentConfiguration(PaymentConfiguration other) : this(other.TitleId, other.Url, other.GameServerId, other.ServerCountry)
    {
        _extensions = new(other._extensions);
        Salt = other.Salt;
    }

    public int TitleId => titleId;
    public string Url => url;
    public int GameServerId => gameServerId;
    public string ServerCountry => serverCountry;

    /// <summary>Shared with the payment server, which checks receipt requests with it.</summary>
    public string Salt { get; init; } = "";

    public void Add(IConfigurationExtension extension) => _extensions[extension.GetType()] = extension;

    public T? GetExtension<T>() where T : class, IConfigurationExtension => _extensions.GetValueOrDefault(typeof(T)) as T;

    public IEnumerator<IConfigurationExtension> GetEnumerator() => _extensions.Values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>Settings that only one kind of store needs.</summary>
public interface IConfigurationExtension;

/// <summary>The game's number in a desktop store.</summary>
public sealed record SteamConfiguration(uint AppId) : IConfigurationExtension;
