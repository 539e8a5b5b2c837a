using Microsoft.Extensions.Time.Testing;

namespace Fernhollow.Testing;

/// <summary>A fake clock whose date can jump while the time that the engine counts goes on, as after sleep.</summary>
public sealed class DeviceClock(DateTimeOffset start) : FakeTimeProvider(start)
{
    private TimeSpan _jumped;

    /// <summary>Another computer's clock, which no jump moves.</summary>
    public TimeProvider Elsewhere => field ??= new OtherClock(this);

    public void Jump(TimeSpan time) => _jumped += time;

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + _jumped;

    public override long GetTimestamp() => base.GetUtcNow().Ticks;

    private sealed class OtherClock(DeviceClock device) : TimeProvider
    {
        public override long TimestampFrequency => device.TimestampFrequency;

        public override DateTimeOffset GetUtcNow() => new(device.GetTimestamp(), TimeSpan.Zero);

        public override long GetTimestamp() => device.GetTimestamp();
    }
}
