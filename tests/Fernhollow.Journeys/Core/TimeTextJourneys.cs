/*
 * Pins the exact text that TimeHelper writes for a duration in its various layouts, for whole and
 * fractional seconds, and the count of seconds until midnight UTC. The expected texts sit in two
 * tables because GetTimeString is called with an int in one and a float in the other. Spaces at
 * the end are part of the expected text.
 */
using Fernhollow.Game.Core.Timing;

namespace Fernhollow.Journeys.Core;

public sealed class TimeTextJourneys
{
    [Fact]
    public void Durations_are_written_in_every_layout()
    {
        using var game = Play.AfterTutorial();
        (TimeType Type, int Seconds, string Text)[] whole =
        [
            (TimeType.OnlyOne, 59, "59s"), (TimeType.OnlyOne, 60, "1m"), (TimeType.OnlyOne, 7199, "1h"),
            (TimeType.HMS, 0, ""), (TimeType.HMS, 3725, "1h 2m 5s"), (TimeType.HMS, 86460, "24h 1m "),
            (TimeType.DHMS, 90061, "1d 1h 1m 1s"), (TimeType.DHMS, 86400, "1d "),
            (TimeType.OnlyTwo, 0, "0s"), (TimeType.OnlyTwo, 3600, "1h 0m"), (TimeType.OnlyTwo, 86400, "1d 0h"),
            (TimeType.OnlyThree, 61, "1m 1s"), (TimeType.OnlyThree, 90061, "1d 1h 1m"),
            (TimeType.DHMSSmall, 60, "1<size=60>m</size> 0<size=60>s</size>"),
        ];
        (TimeType Type, float Seconds, string Text)[] fractional =
        [
            (TimeType.OnlyOne, 0.25f, "250ms"), (TimeType.OnlyOne, 90, "1.5m"), (TimeType.OnlyTwo, 1.5f, "1s 500ms"),
            (TimeType.OnlyThree, 61.5f, "1m 1s 500ms"), (TimeType.HMSMSfloat, 86401.5f, "24h 1s 500ms"),
            (TimeType.DHMSMSfloat, 86401.5f, "1d 1s 500ms"),
        ];

        // 90061 is 86400 + 3600 + 60 + 1, one of each unit. OnlyOne cuts whole seconds down, 7199
        // to 1h, while the float 90 keeps its fraction as 1.5m.
        Assert.All(whole, row => Assert.Equal(row.Text, TimeHelper.GetTimeString(row.Type, row.Seconds)));
        Assert.All(fractional, row => Assert.Equal(row.Text, TimeHelper.GetTimeString(row.Type, row.Seconds)));
        // A moment that has already passed reads as zero, not as a negative duration.
        Assert.Equal("0s", TimeHelper.GetTimeString(TimeType.OnlyOne, FernDateTime.UtcNow.AddHours(-1)));

        // Shifts the game's clock to 30 seconds before the next midnight, whatever the real time:
        // the offset is that target minus now.
        FernDateTime.Offset = Time.UtcNow.Date.AddDays(1).AddSeconds(-30) - Time.UtcNow;
        Assert.Equal(30, TimeHelper.GetTimeTillUTCMidnight);
    }
}
