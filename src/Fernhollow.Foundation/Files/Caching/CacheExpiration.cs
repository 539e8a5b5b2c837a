using Fernhollow.Foundation.Files.Caching.Expiration;
using Fernhollow.Foundation.Helpers;

namespace Fernhollow.Foundation.Files.Caching;

/// <summary>Makes expiry policies; deadlines are kept in whole seconds.</summary>
public static class CacheExpiration
{
    public static ICacheExpiration AfterDelay(TimeSpan delay) => new TtlCacheExpiration(Deadline(Time.UtcNow + delay));

    /// <summary>Expires at the clock reading of <paramref name="time"/>, which is taken as UTC whatever its kind.</summary>
    public static ICacheExpiration AtTime(DateTime time) => new FixedTimeCacheExpiration(Deadline(time));

    public static ICacheExpiration NeverExpire() => new NeverExpireCacheExpiration();

    public static ICacheExpiration AlwaysExpire() => new AlwaysExpireCacheExpiration();

    private static UnixTimestamp Deadline(DateTime time) => (UnixTimestamp)(time < DateTime.UnixEpoch ? DateTime.UnixEpoch : time);
}
