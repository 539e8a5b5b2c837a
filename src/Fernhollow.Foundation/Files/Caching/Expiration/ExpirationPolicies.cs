using Fernhollow.Foundation.Helpers;

namespace Fernhollow.Foundation.Files.Caching.Expiration;

/// <summary>Expires a set time after it was made.</summary>
internal sealed record TtlCacheExpiration(UnixTimestamp Expiration) : DeadlineExpiration(Expiration);

/// <summary>Expires at a set point in time.</summary>
internal sealed record FixedTimeCacheExpiration(UnixTimestamp Expiration) : DeadlineExpiration(Expiration);

/// <summary>Keeps the absolute second, so that a stored policy has the same deadline after a restart.</summary>
internal abstract record DeadlineExpiration(UnixTimestamp Expiration) : ICacheExpiration
{
    public bool IsExpired() => (Time.UtcNow - DateTime.UnixEpoch).Ticks > (Int128)Expiration.Value * TimeSpan.TicksPerSecond;
}

internal sealed record NeverExpireCacheExpiration : ICacheExpiration
{
    public bool IsExpired() => false;
}

internal sealed record AlwaysExpireCacheExpiration : ICacheExpiration
{
    public bool IsExpired() => true;
}
