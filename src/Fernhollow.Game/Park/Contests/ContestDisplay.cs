/*
 * Derives names of pictures, translation keys and the countdown from a contest's or fair's data,
 * as extension properties that are worked out anew at each reading.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The texts and pictures of contests and fairs.</summary>
public static class ContestDisplay
{
    extension(DataParkContest contest)
    {
        public Sprite? Emblem => Art.Get($"ContestNotificationAtlas/icon_event_{contest.ContestType}");

        public string Description => $"contest_description_{contest.Theme}".Translate();

        // The cast cuts off fractions: 90.7 seconds count as 90, and 0.9 as 0, which already reads
        // as over.
        public string Countdown => (int)(contest.End - FernDateTime.UtcNow).TotalSeconds is >= 1 and var seconds
            ? $"{"Contest_Timer".Translate()} {TimeHelper.GetTimeString(TimeType.DHMS, seconds)}"
            : "Contest_Over".Translate();
    }

    extension(DataFairHouse fair)
    {
        // Invariant lower case keeps the picture's name the same in every culture.
        public Sprite? Emblem => Art.Get($"ContestNotificationAtlas/icon_fair_{fair.Type.ToString().ToLowerInvariant()}");

        public string TranslatedName => $"Fair_{fair.Type}".Translate();

        public string Description => $"contest_description_{fair.Type}".Translate();
    }
}
