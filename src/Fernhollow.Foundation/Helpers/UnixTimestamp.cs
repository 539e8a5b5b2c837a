using System.Globalization;

namespace Fernhollow.Foundation.Helpers;

/// <summary>Whole seconds since 1970, read off the wall clock: a date-time's kind is ignored.</summary>
public readonly record struct UnixTimestamp(ulong Value) : IComparable<UnixTimestamp>, IComparable
{
    private static readonly DateTime Epoch = new(1970, 1, 1);

    public UnixTimestamp(long value) : this(unchecked((ulong)value))
    {
    }

    public static implicit operator UnixTimestamp(long seconds) => new(seconds);
    public static implicit operator UnixTimestamp(ulong seconds) => new(seconds);
    public static implicit operator UnixTimestamp(TimeSpan duration) => new(duration.Ticks / TimeSpan.TicksPerSecond);
    public static implicit operator UnixTimestamp(DateTime time) => time - Epoch;
    public static implicit operator UnixTimestamp(DateTimeOffset time) => time - new DateTimeOffset(Epoch);
    public static implicit operator TimeSpan(UnixTimestamp timestamp) => TimeSpan.FromSeconds(checked((long)timestamp.Value));
    public static implicit operator DateTime(UnixTimestamp timestamp) => Epoch.Add(timestamp);
    public static implicit operator DateTimeOffset(UnixTimestamp timestamp) => new((DateTime)timestamp);

    public static bool operator <(UnixTimestamp left, UnixTimestamp right) => left.Value < right.Value;
    public static bool operator >(UnixTimestamp left, UnixTimestamp right) => left.Value > right.Value;
    public static bool operator <=(UnixTimestamp left, UnixTimestamp right) => left.Value <= right.Value;
    public static bool operator >=(UnixTimestamp left, UnixTimestamp right) => left.Value >= right.Value;

    public int CompareTo(UnixTimestamp other) => Value.CompareTo(other.Value);

    public int CompareTo(object? obj) => obj switch
    {
        null => 1,
        UnixTimestamp other => CompareTo(other),
        _ => throw new ArgumentException("Object must be of type UnixTimestamp"),
    };

    public override int GetHashCode() => Value.GetHashCode();

    public override string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
